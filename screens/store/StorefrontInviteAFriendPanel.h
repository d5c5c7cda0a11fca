#pragma once

#include "ui/BehaviourPanel.h"

/// The shop's bay with the player's link for inviting friends.
class StorefrontInviteAFriendPanel : public ui::Panel<"store/StorefrontInviteAFriendPanel"> {
public:
    using Panel::Panel;
    void Init();

private:
    Input m_link{root, "linkBox"};
    Button m_copy{root, "btnCopy"};
    Button m_manage{root, "btnManageInvites"};
};
