#pragma once

#include "base/Record.h"
#include "model/records/AccountReplies.h"
#include "ui/BehaviourPanel.h"
#include "ui/Rows.h"

// clang-format off

RECORD(InvitationRow, Record,
    (int32_t, id),
    (std::string, name),
    (std::string, age),
    (std::string, status),
    (std::string, sprite))   // a cross to withdraw the invitation, or a chest for aurei that PnlInvitePopup offers

// clang-format on

/// The list of friends whom the player has invited.
class PnlManageInvites : public ui::Panel<"store/PnlManageInvites"> {
public:
    using Panel::Panel;
    void Init();
    void SetupRows(const std::vector<InvitedFriendsData>& invitations);

private:
    void loadInvitations();

    ui::Rows<InvitationRow> m_rows{content, "invitations/rows"};
};
