/*
 * Sells one kind of card pack, taken from the catalogue entry given to Init. The stepper's amount
 * drives showCost, which works out price, button state and the lines for before and after. Paying
 * runs buy, which marks the button as sent until the answer is there and closes the panel if the
 * packs were bought.
 */
#include "screens/store/PurchasePacks.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "loc/CardTexts.h"
#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/Refusals.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "model/rules/Cards.h"
#include "screens/store/PacksOnSale.h"
#include "ui/IconNames.h"

using namespace Loc::ShopPanel;

void PurchasePacks::Init(const ZelcorCardPackCatalogueEntry& offered)
{
    m_offered = offered;
    const CardPacksEnum kind = GetCardPackEnumFromProfileSystemNameIdent(offered.name);
    Label(root, "txtHeading").setText(GetCardPackHeading(kind));
    Label(root, "txtSubHeading").setText(GetCardPackDescription(kind));
    Label(root, "txt1").setText(key_HowManyPacksToPurchase());
    Label(root, "txtEach").setText(fill(key_XPerPack(), {aureiText(offered.price)}));
    m_amount.set("clearText", Loc::General::key_Clear());
    m_amount.setRange(0, kMaxCardsAtOnce);  // the limit for packs, too
    m_amount.setAmount(1);
    m_amount.onMove([this](int) { showCost(); });
    m_buy.setText(Loc::General::key_Buy());
    m_buy.onPay([this] { buy(); });
    root.on("closed()", [this] { DestroyPanel(); });
    onChange({Topic::Cards, Topic::Account}, [this] {
        // Until the server has answered, the balances already contain the purchase, and the panel would add it again.
        if (!m_buy.isSent()) showCost();
    });
    showCost();
}

void PurchasePacks::showCost()
{
    // Widened to 64 bits before the multiplication, so that a high price times a large amount
    // doesn't overflow an int.
    const int64_t cost = int64_t{m_offered.price} * m_amount.amount();
    const bool isTooExpensive = cost > client.user.vavurod;
    m_buy.setPrice(cost, Commodities::fakeVavurod, isTooExpensive);
    m_buy.setReason(isTooExpensive ? explainRefusal(ErrorCodes::ERROR_CODE__BUYCARDPACK__NOT_ENOUGH_VAVUROD) : "");
    // The stepper goes down to 0, and an empty purchase must not be sent. A price above the
    // balance doesn't disable the button here; it is passed on through setPrice and setReason.
    m_buy.enable(m_amount.amount() > 0);
    const int held = client.cardCollection.getNumCardPacks(m_offered.id);
    const QVariantMap pack = packOnSale(client.cardCollection, m_offered);
    root.set("pack", pack);
    // With 500 aurei, 4 packs held and 2 chosen at 150 each, the lines read 500 to 200 and 4 to 6.
    // If the balance is too low, its new value stays empty instead of becoming negative.
    m_change.setLines(
        {{.name = Loc::General::key_Vavurod(),
          .value = FormatNumberToStringWithCommas(client.user.vavurod),
          .sprite = ui::GetComIcon(Commodities::fakeVavurod),
          .next = isTooExpensive ? Text() : Text(FormatNumberToStringWithCommas(client.user.vavurod - cost)),
          .isBad = isTooExpensive},
         {.name = pack["name"].toString(),
          .value = FormatNumberToStringWithCommas(held),
          .sprite = pack["sprite"].toString(),
          .next = FormatNumberToStringWithCommas(held + m_amount.amount())}});
}

void PurchasePacks::buy()
{
    m_buy.setSent();
    buyPacks(canvas, lifetime, m_offered.id, m_amount.amount(), [this](bool isBought) {
        // Released after a failure too, so that the player can try again. This comes before
        // DestroyPanel, since the button belongs to the panel.
        m_buy.setSent(false);
        if (isBought) DestroyPanel();
    });
}
