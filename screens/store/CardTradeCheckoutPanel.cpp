#include "screens/store/CardTradeCheckoutPanel.h"

#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardTrade.h"
#include "loc/Numbers.h"
#include "loc/texts/General.h"
#include "ui/CardRow.h"
#include "ui/RecordValues.h"

using namespace Loc::General;

void CardTradeCheckoutPanel::Init(const CardTrade& trade, Action confirm, Action goBack)
{
    QVariantList cards;
    for (const auto& [card, count] : trade.entries())
        cards << ui::valuesOf(cardRow(*getCardDefinition(Cards(card)), count, client.user.researches));
    root.set("cards", cards);
    root.set("title", key_Checkout());
    root.set("pointsBefore", FormatNumberToStringWithCommas(client.user.cardPoints));
    root.set("pointsAfter", FormatNumberToStringWithCommas(trade.cardPointsAfter()));
    const Button btnConfirm(root, "btnConfirm");
    const Button btnGoBack(root, "btnGoBack");
    btnConfirm.setText(key_Confirm());
    btnConfirm.onClick(std::move(confirm));
    btnGoBack.setText(key_GoBack());
    btnGoBack.onClick(goBack);
    root.on("closed()", std::move(goBack));
}
