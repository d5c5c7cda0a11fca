#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/account/Invitations.h"
#include "client/player/ClientUserData.h"
#include "client/store/CardCollection.h"
#include "screens/store/Arrivals.h"
#include "screens/store/BehaviourCardInformationPanel.h"
#include "screens/store/PnlCards.h"
#include "screens/store/PnlInvitePopup.h"
#include "screens/store/PnlManageInvites.h"
#include "screens/store/PnlOpenedCards.h"
#include "screens/store/PnlStorefront.h"
#include "screens/store/StorefrontRegisterPanel.h"
#include "screens/store/SubPnlCardStrip.h"
#include "screens/store/pnlReward.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

namespace {

void provideCards(ui::UICanvasManager& canvas, ui::ways::Store& ways)
{
    ways.OpenCardsPanel = [&canvas](CardCategories category, ui::Action goBack, ui::Action onLeave) {
        canvas.open<PnlCards>(category, std::move(goBack), std::move(onLeave));
    };
    ways.OpenCardInfoPanel = [&canvas](Cards card) { canvas.open<BehaviourCardInformationPanel>(card); };
    ways.ShowCardsIn = [&canvas](const ui::Item& container, const std::vector<Cards>& cards) {
        canvas.openIn<SubPnlCardStrip>(container, cards);
    };
    ways.ShowOpenedCardsWindow = [&canvas](const std::vector<Cards>& cards, int packID) {
        if (auto* panel = canvas.findOpen<PnlOpenedCards>()) panel->SetupGrid(cards, packID);
        else canvas.open<PnlOpenedCards>(cards, packID);
    };
    canvas.client.cardCollection.opened = [&](const std::vector<Cards>& cards, int32_t packID) {
        auto& session = canvas.client.session;
        // The player has found the packs for registering, so there is no further hint.
        session.isNewlyRegistered = false;
        session.hasUnlockedGuestReward = false;
        ways.ShowOpenedCardsWindow(cards, packID);
    };
    ways.OpenShopPanel = [&canvas](ui::ShopPanelSubPanels section, ui::Action goBack, ui::Action onLeave) {
        if (auto* shop = canvas.findOpen<PnlStorefront>()) shop->open(section);
        else canvas.open<PnlStorefront>(section, std::move(goBack), std::move(onLeave));
    };
    ways.OpenRegistrationForm = [&canvas, &ways] {
        ways.OpenShop(ui::ShopPanelSubPanels::storefront_RegisterAndCodeRedemption);
        if (const auto* bay = canvas.find<StorefrontRegisterPanel>()) bay->openForm();
    };
}

void provideInvitations(ui::UICanvasManager& canvas, ui::ways::Store& ways)
{
    ways.OpenManageInvitesPanel = [&canvas] { canvas.openOnce<PnlManageInvites>(); };
    ways.OpenYourFriendHasJoinedPanel = [&canvas](const std::vector<std::string>& names, ui::Action afterwards) {
        if (!names.empty() && !canvas.find<PnlInvitePopup>())
            canvas.open<PnlInvitePopup>(std::move(afterwards)).SetupPanelForYourFriendHasJoined(names);
        else if (afterwards) afterwards();
    };
    ways.OpenInviterNameWelcomesYouPanel = [&canvas](const std::string& name) {
        if (!name.empty()) canvas.open<PnlInvitePopup>(ui::Action()).SetupPanelForInviterNameWelcomesYou(name);
    };
    ways.OpenYouHaveFreeVavurodPanel = [&canvas] {
        askFriendsAurei(canvas.client, Lifetime::forever(),
                        [&canvas](const std::vector<InviterShowClaimVavurodPopupData>& claims) {
                            if (!claims.empty())
                                canvas.open<PnlInvitePopup>(ui::Action()).SetupPanelForYouHaveFreeVavurod(claims);
                        });
    };
    ways.TellAboutFriends = [&canvas] { showFriendsNews(canvas); };
    ways.TellAboutInviter = [&canvas] { showInviterNews(canvas); };
}

}

void register_store(ui::UICanvasManager& canvas)
{
    auto& ways = canvas.to<ui::ways::Store>();
    provideCards(canvas, ways);
    provideInvitations(canvas, ways);
    ways.OpenRewardPanel = [&canvas](const ui::Reward& reward) { pnlReward::show(canvas, reward); };
    ways.OpenAfterRegistrationRewardPanel = [&canvas](bool wasGuest) { showRegistrationRewards(canvas, wasGuest); };
    canvas.client.session.purchased = [&canvas](int32_t aurei) { showPurchase(canvas, aurei); };
}
