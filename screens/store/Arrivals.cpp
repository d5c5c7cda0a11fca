/*
 * Opens the popups for new accounts, purchases and invitations. Packs and aurei are shown at once
 * by pnlReward, while the names of friends and inviters are asked for first, and their panels open
 * from the callback. Those panels are reached through the store's ways on the canvas.
 */
#include "screens/store/Arrivals.h"

#include "client/Client.h"
#include "client/account/Invitations.h"
#include "client/player/ClientUserData.h"
#include "engine/AudioManager.h"
#include "loc/ErrorTexts.h"
#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "model/rules/Cards.h"
#include "screens/store/pnlReward.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

using namespace Loc::General;

namespace {

// Offers registration to a guest who has just bought something. The account is checked when the
// purchase popup closes, so a player who is no longer a guest by then isn't asked.
void askGuestToRegister(ui::UICanvasManager& canvas)
{
    if (!canvas.client.user.IsGuestAccount) return;
    const auto openForm = [&canvas] { canvas.to<ui::ways::Store>().OpenRegistrationForm(); };
    ui::CreateQuestionPanel(
        canvas, {.heading = key_ProtectYourPurchase(),
                 .message = key_ProtectYourPurchaseMessage(),
                 .answers = {{.text = key_Register(), .action = openForm, .costsNothing = true}, {key_Close()}}});
}

}

void showRegistrationRewards(ui::UICanvasManager& canvas, bool wasGuest)
{
    // `closing` replaces the popup's default congratulations, since the player hasn't won anything.
    ui::Reward reward{.advisor = AdvType::sntr, .closing = key_RegisterBelowCardsText()};
    // The packs depend on whether the account began as a guest, which the caller has to say.
    for (const auto& [kind, count] : getPacksForName(wasGuest)) reward.packs.push_back({kind, count});
    pnlReward::show(canvas, reward);
}

void showPurchase(ui::UICanvasManager& canvas, int32_t aurei)
{
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::VevovoPurchaseSuccessfulPanelPopup);
    // The question about registering waits in onClosed, so that it doesn't cover the confirmation.
    pnlReward::show(canvas, {.heading = key_PurchaseSuccessful(),
                             .closing = linkHere(key_VevovoPurchaseSuccessMessage(), "BugReport"),
                             .goods = {{Commodities::fakeVavurod, aurei}},
                             .button = key_Ok(),
                             .onClosed = [&canvas] { askGuestToRegister(canvas); }});
}

void showFriendsNews(ui::UICanvasManager& canvas)
{
    // The request belongs to no panel, hence the unlimited lifetime. The canvas is captured by
    // reference and has to outlive the answer.
    askJoinedFriends(canvas.client, Lifetime::forever(), [&canvas](const std::vector<std::string>& names) {
        // Only handed over here; it is up to the panel to call it.
        const auto offerAurei = [&canvas] { canvas.to<ui::ways::Store>().OpenYouHaveFreeVavurodPanel(); };
        canvas.to<ui::ways::Store>().OpenYourFriendHasJoinedPanel(names, offerAurei);
    });
}

void showInviterNews(ui::UICanvasManager& canvas)
{
    // Nothing opens until the name has arrived; as above, the canvas must still exist then.
    askInviter(canvas.client, Lifetime::forever(), [&canvas](const std::string& name) {
        canvas.to<ui::ways::Store>().OpenInviterNameWelcomesYouPanel(name);
    });
}
