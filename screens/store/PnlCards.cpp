/*
 * Shows the player's cards by category, filter and sorting, and lets him trade them in a panel
 * beside the same list. Whatever changes the query or the collection leads to findRows(), which
 * builds the rows anew, either for playing or, while a trade panel is open, for trading. There is
 * no separate flag for trading in this class: the presence of the trade panel decides, so it must
 * be opened or closed before the list is refreshed. The back button's action changes with the
 * view, and SetupViewCardsPanel() restores the one for the plain list.
 */
#include "screens/store/PnlCards.h"

#include "base/Settings.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/CardTexts.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/Tooltips.h"
#include "screens/store/BehaviourCardInformationPanel.h"
#include "screens/store/BehaviourTradeCardPanel.h"
#include "screens/store/CardPlay.h"
#include "screens/store/CardTradeCheckoutPanel.h"
#include "screens/store/PacksOnSale.h"
#include "screens/store/SubPnlCardsInPlay.h"
#include "ui/Descriptions.h"
#include "ui/HeldInput.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

#include <algorithm>

using namespace Loc::General;
namespace Tips = Loc::Tooltips;

namespace {

constexpr const char* kFilterSetting = "CommoditiesFilter";

// The look of a category's tab. The hint "Instants", for example, leads to the tooltip
// "CardsPanelInstantsButton".
struct Tab {
    const char* sprite;
    const char* hint;  // part of the names of the tooltips "CardsPanel…Button"
};
// In the order of CardCategories
constexpr Tab kTabs[] = {{"IcnCards", "ViewAll"},
                         {"IcnCargo", "Instants"},
                         {"IcnResourceSelect", "ForumStorage"},
                         {"IcnProductionCards", "ProductionBoost"},
                         {"IcnCoin", "DenariiPrestige"},
                         {"IcnResearch", "Research"},
                         {"IcnBuild", "Building"},
                         {"IcnCommandPoints", "CommandPoints"},
                         {"IcnMilitary", "Army"},
                         {"IcnTacticalPoints", "TacticalPoints"},
                         {"IcnTower", "Defence"},
                         {"IcnTrade", "Trading"},
                         {"IcnCity", "CityCenter"}};

}

// The stored filter has to be read before setUpButtons(), which marks it in the row of buttons.
// The list is filled at the end by open(), when its handlers are in place.
void PnlCards::Init(CardCategories category, Action goBack, Action onLeave)
{
    m_goBack = std::move(goBack);
    if (onLeave)
        onClose([this, onLeave = std::move(onLeave)] {
            // Going back also closes the panel, so this handler has to tell the two ways apart.
            if (!m_isGoingBack) onLeave();
        });
    // The setting is a plain number. If it names no filter, the query keeps its default.
    const auto stored = ui::CardFilterTypes(canvas.settings.number(kFilterSetting));
    // A group that another panel opens is shown whole.
    if (category == CardCategories::None && !nameOf(stored).empty()) m_query.filter = stored;
    setUpButtons();
    m_cards.setEmptyText(key_NoCardsHere());
    m_cards.onTap([this](const CardRow& row) {
        // The same tap has two meanings: during a trade it chooses the card for the trade panel,
        // otherwise it opens the card's information. The list is updated in place, so that the
        // mark moves to the chosen card without scrolling.
        if (auto* trade = tradePanel()) {
            trade->SetCard(Cards(row.id));
            updateCards();
        } else {
            canvas.open<BehaviourCardInformationPanel>(Cards(row.id));
        }
    });
    // The index can be cast because showCategories() lists the categories in the order of their
    // enum.
    root.onTapped("chosen(int)", [this](int index) { open(CardCategories(index)); });
    onChange({Topic::Cards, Topic::City, Topic::CityShown}, [this] {
        showCategories();
        updateCards();
    });
    SetupViewCardsPanel();
    open(category == CardCategories::None ? CardCategories::All : category);
}

void PnlCards::setUpButtons()
{
    const auto addHint = [this](const Item& item, const std::string& title, const std::string& body) {
        canvas.make("Hint", item.get()).set("text", ui::hint(title, body));
    };
    addHint(heading, Tips::key_CardsPanelTotalHeldTitle(), Tips::key_CardsPanelTotalHeldBody());
    addHint(m_sorting, Tips::key_CardsPanelSortersDropdownTitle(), Tips::key_CardsPanelSortersDropdownBody());
    m_filter.select(toInt(m_query.filter));
    // The index is cast to CardFilterTypes and also stored, so the options that open() sets must
    // stay in the order of that enum.
    m_filter.onTap([this](int index) {
        m_query.filter = ui::CardFilterTypes(index);
        canvas.settings.writeNumber(kFilterSetting, index);
        showNewList();
    });
    // In the order of CardsSortingTypes, as the chosen index is cast to it.
    m_sorting.setOptions({Text(key_DefaultCardsSorting()), Text(key_NumberHeldHighToLowCardsSorting()),
                          Text(key_NumberHeldLowToHighCardsSorting()), Text(key_RarityHighToLowCardsSorting()),
                          Text(key_RarityLowToHighCardsSorting())});
    m_sorting.onChoose([this](int index) {
        m_query.sorting = ui::CardsSortingTypes(index);
        showNewList();
    });
    m_onlyHeld.setText(Tips::key_CardsPanelViewCardsButtonTitle());
    m_onlyHeld.setHint(Tips::key_CardsPanelViewCardsButtonTitle(), Tips::key_CardsPanelViewCardsButtonBody());
    m_onlyHeld.setOn(true);
    m_onlyHeld.onToggle([this](bool isOn) {
        // Trading overwrites `onlyHeld` in the query; CloseTradePanel() then restores it from this
        // toggle.
        m_query.onlyHeld = isOn;
        showNewList();
    });
    m_cardsInPlay.setText(Tips::key_CardsPanelCardsInPlayButtonTitle());
    m_cardsInPlay.setHint(Tips::key_CardsPanelCardsInPlayButtonBody());
    m_cardsInPlay.onClick([this] { ShowCardsInPlayPanel(); });
    m_sellMode.setText(Tips::key_CardsPanelCashInButtonTitle());
    m_sellMode.setHint(Tips::key_CardsPanelCashInButtonBody());
    m_sellMode.onClick([this] { PressBuySellMode(/*isSelling=*/true); });
    m_buyMode.setText(Tips::key_CardsPanelBuyWithPointsButtonTitle());
    m_buyMode.setHint(Tips::key_CardsPanelBuyWithPointsButtonBody());
    m_buyMode.onClick([this] { PressBuySellMode(/*isSelling=*/false); });
    m_openCheckout.setText(key_Checkout());
    m_openCheckout.onClick([this] { OpenCheckout(); });
    m_shop.setText(Tips::key_CardsPanelGetMoreCardsButtonTitle());
    m_shop.setHint(Tips::key_CardsPanelGetMoreCardsButtonBody());
    m_shop.onClick([this] {
        // Has to be set before the panel fades, as the shop follows directly.
        openingOtherPanel = true;
        FadeAwayAndDestroyPanel();
        // A player with unopened packs probably wants to open them.
        using enum ui::ShopPanelSubPanels;
        const auto section = client.cardCollection.numUnopenedPacks() ? openCardPacks : storefront_DailyCardPacks;
        canvas.to<ui::ways::Store>().OpenShop(section);
    });
}

// Also serves as the first filling of the panel. The filter's buttons are hidden outside the
// commodity categories, but the choice stays in the query and applies again when such a category
// is opened.
void PnlCards::open(CardCategories category)
{
    m_query.category = category;
    root.set("category", toInt(category));
    m_category.setText(GetCategoryName(category));
    m_filter.show(IsCommodityCategory(category));
    if (IsCommodityCategory(category)) m_filter.setOptions({{key_All()}, {key_Extractors()}, {key_Goods()}});
    showCategories();
    showNewList();
}

// Refreshes the numbers around the list: the count in each tab, the total in the heading, and the
// bubbles for cards in play and unopened packs.
void PnlCards::showCategories()
{
    const CardCollection& held = client.cardCollection;
    const int numCards = held.totalCards();
    QVariantList categories;
    // The position in kTabs is the category's number. A new category therefore needs its tab at
    // the same position, or the names and counts would stand beside the wrong pictures.
    for (int i = 0; i < int(std::size(kTabs)); ++i)
        categories << QVariantMap{
            {"name", Text(GetCategoryName(CardCategories(i)))},
            {"sprite", Text(kTabs[i].sprite)},
            {"count", held.totalCards(CardCategories(i))},
            {"hint", Text(ui::tooltip(std::string("CardsPanel") + kTabs[i].hint + "Button", "Body"))}};
    root.setIfDifferent("categories", categories);
    // With 1250 cards the title is followed by the formatted number in brackets; with none, the
    // title stands alone.
    heading.setText(key_Cards() + (numCards > 0 ? " (" + FormatNumberToStringWithCommas(numCards) + ")" : ""));
    const int inPlay = SubPnlCardsInPlay::countOwn(client);
    m_cardsInPlay.setBubble(ui::bubbleText(inPlay));
    const int packs = held.numUnopenedPacks();
    m_shop.setBubble(ui::bubbleText(packs));
}

void PnlCards::showNewList() { m_cards.showAnew(findRows()); }

void PnlCards::updateCards() { m_cards.show(findRows()); }

std::vector<CardRow> PnlCards::findRows() const
{
    // Rows for trading have other counts, prices and reasons, so they are built separately.
    if (const BehaviourTradeCardPanel* trade = tradePanel()) return rowsToTrade(*trade);
    std::vector<CardRow> rows = cardRows(m_query, client.user.researches, client.cardCollection);
    for (CardRow& row : rows) row.reason = lockReason(canvas, *getCardDefinition(Cards(row.id)));
    return rows;
}

// The list stays in place underneath, and the back button now returns to it instead of leaving the
// panel.
void PnlCards::ShowCardsInPlayPanel()
{
    root.set("showsCardsInPlay", true);
    canvas.openIn<SubPnlCardsInPlay>(m_inPlay);
    SetBackButtonListener([this] { SetupViewCardsPanel(); });
}

// The way back to the plain list, from the cards in play as well as from a trade. It also sets the
// back button for the first time, in Init().
void PnlCards::SetupViewCardsPanel()
{
    canvas.closeIn(m_inPlay);
    root.set("showsCardsInPlay", false);
    // Without an action to go back to, the button is hidden, which also removes the one that a
    // subpanel needed.
    if (m_goBack) SetBackButtonListener([this] { returnToPreviousPanel(); });
    else ShouldShowBackButton(false);
}

void PnlCards::returnToPreviousPanel()
{
    // Must be set before the panel closes, since the handler from Init() reads it then.
    m_isGoingBack = true;
    DestroyPanel();
    m_goBack();
}

// ---- Trading cards

BehaviourTradeCardPanel* PnlCards::tradePanel() const { return canvas.find<BehaviourTradeCardPanel>(); }

// For selling, the list is narrowed to cards that the player holds; for buying, it also includes
// those he lacks, whatever the toggle says.
void PnlCards::PressBuySellMode(bool isSelling)
{
    m_query.onlyHeld = isSelling;
    root.set("isTrading", true);
    // The callback refreshes the counts in the list and lets the player check out once the trade
    // holds a card.
    canvas.openIn<BehaviourTradeCardPanel>(m_trade, isSelling, [this] {
        updateCards();
        const size_t count = tradePanel()->trade().cards().size();
        m_openCheckout.enable(count > 0);
        m_openCheckout.setBubble(ui::bubbleText(count));
    });
    // A new trade is empty, so checkout stays disabled until the callback above finds a card in
    // it.
    m_openCheckout.enable(false);
    m_openCheckout.setBubble({});
    SetBackButtonListener([this] { ui::leaveSafely(*this, [this] { CloseTradePanel(); }); });
    // Comes after the trade panel has opened; before that, findRows() would still return the rows
    // for playing.
    showNewList();
}

// The checkout goes first because it was opened for the trade that the trade panel holds. The list
// is refreshed last: while a trade panel can be found, findRows() would still return rows for
// trading.
void PnlCards::CloseTradePanel()
{
    canvas.closeIn(m_checkout);
    canvas.closeIn(m_trade);
    root.set("isTrading", false);
    m_query.onlyHeld = m_onlyHeld.isOn();
    SetupViewCardsPanel();
    showNewList();
}

/// Returns the rows of cards for trading. When buying, instant goods come last: they are many, and most are cheap.
std::vector<CardRow> PnlCards::rowsToTrade(const BehaviourTradeCardPanel& panel) const
{
    const CardTrade& trade = panel.trade();
    const bool isBuying = !trade.isSelling;
    std::vector<CardRow> rows = cardRows(m_query, client.user.researches, client.cardCollection);
    const bool isDefaultView =
        m_query.category == CardCategories::All && m_query.sorting == ui::CardsSortingTypes::Default;
    // The partition is stable, so both groups keep their order. If the player has chosen a sorting
    // or a category, his order is left alone.
    if (isBuying && isDefaultView)
        std::ranges::stable_partition(rows, [](const CardRow& row) {
            return getCardDefinition(Cards(row.id))->effectType != CardEffectType::Instant_Commodities;
        });
    for (CardRow& row : rows) {
        // A missing rank matters for buying alone; when selling, the row keeps its reason from
        // cardRows().
        if (isBuying) row.reason = explainRequiredRank(client, *getCardDefinition(Cards(row.id)));
        const int price = trade.priceOf(Cards(row.id));
        // The count comes from the trade instead of the collection, so the list follows what has
        // been put into the trade.
        row.count = trade.heldAfter(Cards(row.id));
        // A card with a count of 0 and a price of 40 becomes kForSale and gets the cost "40". With
        // a price of 0 it keeps the count 0 and shows no cost.
        if (isBuying && row.count < 1 && price > 0) row.count = kForSale;  // shown without a number
        if (isBuying && price > 0) row.cost = FormatNumberToStringWithCommas(price);
        row.isChosen = Cards(row.id) == panel.chosenCard();
    }
    return rows;
}

void PnlCards::OpenCheckout()
{
    // Closing the checkout leaves the trade panel and its cards as they were, so the player can go
    // on choosing.
    const auto close = [this] { canvas.closeIn(m_checkout); };
    canvas.openIn<CardTradeCheckoutPanel>(
        m_checkout, tradePanel()->trade(), [this] { confirmTrade(); }, close);
}

void PnlCards::confirmTrade()
{
    const CardTrade& trade = tradePanel()->trade();
    // The cards and the direction are copied out, because `trade` refers into the panel that
    // CloseTradePanel() closes. The request and a later refusal both need them.
    const std::vector<Cards> cards = trade.cards();
    const bool isSelling = trade.isSelling;
    CloseTradePanel();
    // The player can correct a trade that the server refuses.
    const auto onRefused = [this, cards, isSelling] {
        // The player may have begun another trade since, or opened the list of cards in play.
        if (tradePanel() || !m_view.isShown()) return;
        // Opens a new trade in the same direction and then puts the cards back. The order matters:
        // tradePanel() has to find the new panel.
        PressBuySellMode(isSelling);
        tradePanel()->add(cards);
    };
    // The answer is bound to this panel's lifetime because onRefused uses `this`.
    if (isSelling) client.cardCollection.SellCards(cards, lifetime, onRefused);
    else client.cardCollection.BuyCards(cards, lifetime, onRefused);
}

// The checkout alone counts as a popup here. False tells the caller that nothing was closed; an
// open trade panel is left to the back button.
bool PnlCards::ClosePopup()
{
    if (!canvas.find<CardTradeCheckoutPanel>()) return false;
    canvas.closeIn(m_checkout);
    return true;
}
