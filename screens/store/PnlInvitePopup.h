#pragma once

#include "model/records/AccountReplies.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// A popup about invitations: friends have joined, the inviter's welcome, or aurei that friends have earned for the
/// player.
class PnlInvitePopup : public ui::Panel<"store/PnlInvitePopup"> {
public:
    using Panel::Panel;
    /// `afterwards` is called when the popup closes.
    void Init(Action afterwards);

    void SetupPanelForYourFriendHasJoined(const std::vector<std::string>& names);
    void SetupPanelForInviterNameWelcomesYou(const std::string& name);
    /// Shows one claim after the other.
    void SetupPanelForYouHaveFreeVavurod(std::vector<InviterShowClaimVavurodPopupData> claims);
    /// Confirms that the player has received the aurei of a claim.
    void SetupPanelForInviterReceivedVavurod(int amount);

private:
    void DisplayNextClaimVavurod();
    void claim(const InviterShowClaimVavurodPopupData& reward);

    Button m_button{content, "btnRectangle"};
    std::vector<InviterShowClaimVavurodPopupData> m_claims;  // not yet shown
};
