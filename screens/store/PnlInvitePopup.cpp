/*
 * Fills one popup with different messages about invited friends, and leads the player through the
 * aurei he can claim. The two announcements set texts and are then finished. Claims form a loop:
 * the first is taken from the list and shown, a tap sends it, a granted one is confirmed, and the
 * next tap brings the following claim until the list is empty and the popup closes.
 */
#include "screens/store/PnlInvitePopup.h"

#include "base/Texts.h"
#include "client/Client.h"
#include "client/account/Invitations.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/texts/General.h"
#include "screens/store/PacksOnSale.h"

using namespace Loc::General;

void PnlInvitePopup::Init(Action afterwards)
{
    if (afterwards) onClose(std::move(afterwards));
}

void PnlInvitePopup::SetupPanelForYourFriendHasJoined(const std::vector<std::string>& names)
{
    std::string friends;
    // Names are players' own text and are shown beside markup, so they are escaped before they are
    // joined with commas.
    for (const std::string& name : names) addPart(friends, ", ", escaped(name));
    heading.setText(key_YourFriendHasJoined());
    root.set("message", key_WeWillMatchEachFriend());
    const std::string label = withColon(names.size() > 1 ? key_NewFriends() : key_NewFriend());
    root.set("bottomText", "<b>" + label + "</b> " + friends);
}

void PnlInvitePopup::SetupPanelForInviterNameWelcomesYou(const std::string& name)
{
    heading.setText(fill(key_InviterNameWelcomesYou(), {escaped(name)}));
    root.set("message", key_YourFriendWillReceiveTheSameAmount());
}

void PnlInvitePopup::SetupPanelForYouHaveFreeVavurod(std::vector<InviterShowClaimVavurodPopupData> claims)
{
    m_claims = std::move(claims);
    DisplayNextClaimVavurod();
}

void PnlInvitePopup::DisplayNextClaimVavurod()
{
    // Ends the loop, and also closes the popup at once if it was given no claims.
    if (m_claims.empty()) return FadeAwayAndDestroyPanel();
    // A copy, since the element is erased in the next step and the button's handler needs it
    // later.
    const InviterShowClaimVavurodPopupData next = m_claims.front();
    m_claims.erase(m_claims.begin());
    mainPanel.punch();
    heading.setText(key_YouHaveFREEVavurod());
    root.set("isClaimed", false);
    root.set("message", key_YouHaveFREEVavurodAvailableToClaim());
    root.set("bottomText", escaped(next.invitee_username));
    m_button.setText(key_ClaimVavurod());
    m_button.onClick([this, next] { claim(next); });
}

void PnlInvitePopup::claim(const InviterShowClaimVavurodPopupData& reward)
{
    // Stays marked as sent until the answer arrives, whether the claim is granted or refused.
    m_button.setSent();
    // The claim has already left m_claims, so after a refusal this popup goes on without offering
    // it again.
    claimFriendsAurei(client, reward.id, lifetime, [this, reward](bool isGranted) {
        m_button.setSent(false);
        if (isGranted) SetupPanelForInviterReceivedVavurod(reward.vavurod);
        else DisplayNextClaimVavurod();  // an error message has explained why
    });
}

void PnlInvitePopup::SetupPanelForInviterReceivedVavurod(int amount)
{
    mainPanel.punch();
    heading.setText(key_YouHaveFREEVavurod());
    root.set("isClaimed", true);
    root.set("message", key_YouHaveReceivedFREEVavurodFromYourFriends());
    root.set("bottomText", "");
    // The button itself now shows the amount received, and tapping it moves on to the next claim.
    m_button.setText(aureiText(amount));
    m_button.onClick([this] { DisplayNextClaimVavurod(); });
}
