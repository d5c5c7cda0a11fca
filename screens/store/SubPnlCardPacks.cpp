#include "screens/store/SubPnlCardPacks.h"

#include "base/Find.h"
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/CardTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "screens/store/PacksOnSale.h"
#include "ui/Dialogs.h"
#include "ui/IconTags.h"

using namespace Loc::ShopPanel;
using ui::Text;

void SubPnlCardPacks::Init(Action openPacks)
{
    m_buy.setText(Loc::General::key_Buy());
    m_buy.onClick([this] { BuyCardPack(); });
    m_open.setText(Loc::General::key_OpenCardPacks());
    m_open.onClick(std::move(openPacks));
    m_amount.setAmount(1);
    m_amount.onMove([this](int) { UpdateCardPacksPanel(); });
    root.onTapped("packTapped(int)", [this](int pack) { SwitchCardPack(pack); });
    onChange({Topic::Cards, Topic::Account}, [this] { CreateSideCardPacks(); });
    CreateSideCardPacks();
}

void SubPnlCardPacks::CreateSideCardPacks()
{
    root.setIfDifferent("packs", packsOnSale(client.cardCollection));
    const int held = client.cardCollection.numUnopenedPacks();
    m_open.enable(held > 0);
    m_open.setBubble(ui::bubbleText(held));
    const auto& catalogue = client.cardCollection.cardPackCatalogue();
    SwitchCardPack(std::max(0, indexIn(catalogue, m_chosen.id, &ZelcorCardPackCatalogueEntry::id)));
}

void SubPnlCardPacks::SwitchCardPack(int pack)
{
    const auto& catalogue = client.cardCollection.cardPackCatalogue();
    m_left.show(!catalogue.empty());
    if (size_t(pack) >= catalogue.size()) return;
    m_chosen = catalogue[pack];
    root.set("selectedPack", pack);
    const CardPacksEnum kind = GetCardPackEnumFromProfileSystemNameIdent(m_chosen.name);
    Label(m_left, "txtCardPackName").setText(GetCardPackHeading(kind));
    Label(m_left, "txtDescription")
        .setText(GetCardPackDescription(kind) + "\n" + fill(key_EachPackCosts(), {aureiText(m_chosen.price)}));
    UpdateCardPacksPanel();
}

void SubPnlCardPacks::UpdateCardPacksPanel()
{
    const int count = m_amount.amount();
    const bool isAffordable = client.cardCollection.CheckIfCanAfford(m_chosen.id, count);
    // These shades are agreed, unlike those of inGreen() and inRed().
    constexpr const char* kGreen = "00FF00";
    constexpr const char* kRed = "FF0000";
    const auto describeChange = [&](const char* sign, int64_t amount) {
        const std::string change = " (" + (sign + FormatNumberToStringWithCommas(amount)) + ")";
        return count ? HighlightText(change, isAffordable ? kGreen : kRed) : "";
    };
    const std::string aurei =
        FormatNumberToStringWithCommas(client.user.vavurod) + describeChange("-", int64_t{m_chosen.price} * count);
    const std::string packs =
        FormatNumberToStringWithCommas(client.cardCollection.getNumCardPacks(m_chosen.id)) + describeChange("+", count);
    Label(m_left, "txtPlayerInfo")
        .setText(fill(key_YouHaveXVavurod(), {aurei, ui::GetRichTextCommodityString(Commodities::fakeVavurod)}) + " " +
                 fill(key_andXOfThisPackType(), {packs}));
    m_buy.enable(isAffordable);
}

void SubPnlCardPacks::BuyCardPack()
{
    const int32_t packID = m_chosen.id;
    const int count = m_amount.amount();
    const std::string cost = aureiText(int64_t{m_chosen.price} * count);
    ui::CreateQuestionPanel(
        *this, {.heading = Loc::General::key_Confirmation(),
                .message = fill(key_ConfirmPurchaseOfCardPack(), {HighlightText(std::to_string(count)), cost}),
                .answers = ui::yesOrNo([this, packID, count] {
                    m_buy.setSent();
                    buyPacks(canvas, lifetime, packID, count, [this](bool) { m_buy.setSent(false); });
                })});
}
