/*
 * Fills the checkout list from a trade once, when the panel is set up, and only reads the trade.
 * The decision is left to the two callbacks.
 */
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
    // The count in each row is the number of copies traded, not the number held.
    for (const auto& [card, count] : trade.entries())
        cards << ui::valuesOf(cardRow(*getCardDefinition(Cards(card)), count, client.user.researches));
    root.set("cards", cards);
    root.set("title", key_Checkout());
    root.set("pointsBefore", FormatNumberToStringWithCommas(client.user.cardPoints));
    root.set("pointsAfter", FormatNumberToStringWithCommas(trade.cardPointsAfter()));
    const Button confirmButton(root, "btnConfirm");
    const Button backButton(root, "btnGoBack");
    confirmButton.setText(key_Confirm());
    confirmButton.onClick(std::move(confirm));
    backButton.setText(key_GoBack());
    // Copied here because it is needed again below, where closing the panel also counts as going
    // back. Moving it here would leave that handler empty.
    backButton.onClick(goBack);
    root.on("closed()", std::move(goBack));
}
