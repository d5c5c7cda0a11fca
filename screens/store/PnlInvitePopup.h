#pragma once

#include "model/records/AccountReplies.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// A friend has joined, a friend welcomes him, or his friends have earned him some aurei.
class PnlInvitePopup : public ui::Panel<"store/PnlInvitePopup"> {
public:
    using Panel::Panel;
    void Init(Action afterwards);

    void SetupPanelForYourFriendHasJoined(const std::vector<std::string>& names);
    void SetupPanelForInviterNameWelcomesYou(const std::string& name);
    /// One after the other.
    void SetupPanelForYouHaveFreeVavurod(std::vector<InviterShowClaimVavurodPopupData> claims);
    void SetupPanelForInviterReceivedVavurod(int amount);

private:
    void DisplayNextClaimVavurod();
    void claim(const InviterShowClaimVavurodPopupData& reward);

    Button m_button{content, "btnRectangle"};
    std::vector<InviterShowClaimVavurodPopupData> m_claims;  // still to come
};
