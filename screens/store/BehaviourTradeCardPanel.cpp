/*
 * Edits a trade of cards that is kept in m_trade, one chosen card at a time. Init() must run
 * first, since the other methods dereference that optional. The three buttons end in
 * changeCount(), while add() puts in a whole list; both redraw through UpdateUI() and then call
 * m_onChanged. SetCard() only redraws, as it leaves the trade itself untouched.
 */
#include "screens/store/BehaviourTradeCardPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "screens/store/CardPlay.h"
#include "ui/CardRow.h"
#include "ui/Colours.h"
#include "ui/IconTags.h"
#include "ui/RecordValues.h"

using namespace Loc::General;

void BehaviourTradeCardPanel::Init(bool isSelling, Action onChanged)
{
    // The lookup refers to the client's collection instead of copying it, so counts that arrive
    // later are seen as well. The collection has to outlive the panel.
    m_trade.emplace(isSelling, client.user.cardPoints,
                    [&held = client.cardCollection](Cards card) { return held.GetCardCount(card); });
    m_onChanged = std::move(onChanged);
    Label(root, "TxtHeading").setText(isSelling ? key_CashInCards() : key_BuyCards());
    Label(root, "TxtMessage")
        .setText(fill(key_CardTradePanelInfo(), {ui::GetRichTextCommodityString(Commodities::fakeCardpoints)}));
    m_undo.setText(key_Undo());
    m_all.setText(isSelling ? key_CashInAll() : key_Cancel());
    m_all.setHint(isSelling ? "" : key_CancelTradingThisCard());
    m_more.onPay([this] { changeCount(1); });
    m_undo.onClick([this] { changeCount(-1); });
    // When buying, the negated count empties this card's part of the trade: with 3 copies in it,
    // changeCount(-3) ends in remove(m_card, 3).
    m_all.onClick([this] {
        if (m_trade->isSelling) changeCount(m_trade->heldAfter(m_card));
        else changeCount(-m_trade->countOf(m_card));
    });
    UpdateUI();
}

void BehaviourTradeCardPanel::SetCard(Cards card)
{
    m_card = card == m_card ? Cards::None : card;
    UpdateUI();
}

void BehaviourTradeCardPanel::add(const std::vector<Cards>& cards)
{
    for (const Cards card : cards) m_trade->add(card);
    UpdateUI();
    m_onChanged();
}

void BehaviourTradeCardPanel::changeCount(int32_t difference)
{
    if (difference > 0) m_trade->add(m_card, difference);
    else m_trade->remove(m_card, -difference);
    UpdateUI();
    m_onChanged();
}

std::string BehaviourTradeCardPanel::explainLimit() const
{
    // The order matters. When selling, running out of copies is the only limit. When buying, a
    // price below 1 and the maximum are ruled out first, so that what remains can be blamed on
    // missing points.
    if (m_trade->canAdd(m_card)) return {};
    if (m_trade->isSelling) return Loc::ShopPanel::key_NoneLeft();
    if (m_trade->priceOf(m_card) < 1) return key_FindInCardPacks();
    if (m_trade->heldAfter(m_card) >= CardTrade::kMaxOfACard) return Loc::ShopPanel::key_NoMoreOfThisCard();
    return explainRefusal(ErrorCodes::ERROR_CODE__BUYCARDS__NOT_ENOUGH_POINTS);
}

void BehaviourTradeCardPanel::UpdateUI()
{
    // This is the balance after the whole trade, so the price further down is compared with what
    // is still unspent. With 500 points left, one more card for 600 is marked as too expensive.
    const int points = m_trade->cardPointsAfter();
    m_points.setText(FormatNumberToStringWithCommas(points));
    root.set("holdsInput", !m_trade->cards().empty());  // then a tap beside the panel doesn't close it
    const CardDefinitionData* card = getCardDefinition(m_card);
    // Without a definition there is nothing to describe, and the empty value clears the card. The
    // rest of the method relies on `card` not being null.
    if (!card) return root.set("card", QVariant());
    const CardRow row = cardRow(*card, m_trade->heldAfter(m_card), client.user.researches);
    root.set("card", ui::valuesOf(row));
    // The rank matters only for buying, so no warning is shown for cards to be cashed in. It is
    // put in red above the hint.
    const std::string lock = m_trade->isSelling ? "" : explainRequiredRank(client, *card);
    root.set("description", (lock.empty() ? "" : ui::inRed(lock) + "\n") + row.hint);

    const int price = m_trade->priceOf(m_card);
    const std::string reason = explainLimit();
    const bool isTooExpensive = !m_trade->isSelling && price > points;
    const std::string sign = m_trade->isSelling ? "+" : "";
    // A price below 1 means that the card isn't traded for points. The button then names the packs
    // instead of an action and shows no price.
    const bool isOnlyInPacks = price < 1;
    if (isOnlyInPacks) m_more.setText(key_FindInCardPacks());
    else m_more.setText(m_trade->isSelling ? key_CashIn() : key_Buy());
    m_more.setPrice(isOnlyInPacks ? "" : sign + FormatNumberToStringWithCommas(price),
                    ui::GetComIcon(Commodities::fakeCardpoints), isTooExpensive);
    m_more.setReason(reason);
    m_undo.enable(m_trade->countOf(m_card) > 0);
    m_all.enable(m_trade->isSelling ? m_trade->heldAfter(m_card) > 0 : m_trade->countOf(m_card) > 0);
}
