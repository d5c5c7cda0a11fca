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

void askGuestToRegister(ui::UICanvasManager& canvas)
{
    if (!canvas.client.user.IsGuestAccount) return;
    const auto openForm = [&canvas] {
        canvas.to<ui::ways::Store>().OpenShop(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption);
    };
    ui::CreateQuestionPanel(
        canvas, {.heading = key_ProtectYourPurchase(),
                 .message = key_ProtectYourPurchaseMessage(),
                 .answers = {{.text = key_Register(), .action = openForm, .costsNothing = true}, {key_Close()}}});
}

}

void showRegistrationRewards(ui::UICanvasManager& canvas, bool wasGuest)
{
    ui::Reward reward;
    reward.advisor = AdvType::sntr;
    for (const auto& [kind, count] : getPacksForName(wasGuest)) reward.packs.push_back({kind, count});
    // Replaces the popup's default congratulations, since the player hasn't won anything.
    reward.closing = key_RegisterBelowCardsText();
    pnlReward::show(canvas, reward);
}

void showPurchase(ui::UICanvasManager& canvas, int32_t aurei)
{
    ui::Reward reward;
    reward.heading = key_PurchaseSuccessful();
    reward.closing = linkHere(key_VevovoPurchaseSuccessMessage(), "BugReport");
    reward.goods = {{Commodities::fakeVavurod, aurei}};
    reward.button = key_Ok();
    reward.onClosed = [&canvas] { askGuestToRegister(canvas); };
    canvas.audio.PlaySoundEffect(engine::SoundEffectTypes::VevovoPurchaseSuccessfulPanelPopup);
    pnlReward::show(canvas, reward);
}

void showFriendsNews(ui::UICanvasManager& canvas)
{
    askJoinedFriends(canvas.client, Lifetime::forever(), [&canvas](const std::vector<std::string>& names) {
        const auto offerAurei = [&canvas] { canvas.to<ui::ways::Store>().OpenYouHaveFreeVavurodPanel(); };
        canvas.to<ui::ways::Store>().OpenYourFriendHasJoinedPanel(names, offerAurei);
    });
}

void showInviterNews(ui::UICanvasManager& canvas)
{
    askInviter(canvas.client, Lifetime::forever(), [&canvas](const std::string& name) {
        canvas.to<ui::ways::Store>().OpenInviterNameWelcomesYouPanel(name);
    });
}
