/*
 * Lists the friends whom the player has invited, with the age and state of each invitation, and
 * lets him withdraw one after a warning. The list is not edited locally: a removal is sent, and
 * its answer loads everything again through loadInvitations(), which hands the result to
 * SetupRows().
 */
#include "screens/store/PnlManageInvites.h"

#include "client/Client.h"
#include "client/account/Invitations.h"
#include "client/world/ServerClock.h"
#include "loc/Labels.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/General.h"
#include "loc/texts/ShopPanel.h"
#include "net/AccountAnswer.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"

using namespace Loc::General;

void PnlManageInvites::Init()
{
    heading.setText(key_ManageInvites());
    Label(content, "txtLeft")
        .setText(key_InvitedFriends() + " <size=75%>(" + key_YouCanHaveUpTo30Friends() + ")</size>");
    Label(content, "txt").setText(key_ManageInvitesBottomMessage());
    root.set("texts", QVariantMap{{"name", Text(key_Username())},
                                  {"age", Text(Loc::ShopPanel::key_Invited())},
                                  {"status", Text(key_Status())}});
    // Shown as loading until the first answer, so that the text for an empty list doesn't appear
    // too early.
    m_rows.setLoading();
    m_rows.onAct([this](const InvitationRow& row, const QString&) {
        // Copies the id, because the player answers the warning later and the rows may have been
        // replaced by then.
        const auto remove = [this, id = row.id] {
            // Loads the list again, even after a refusal: then it is outdated, as the friend has settled in or was
            // removed on another device.
            removeInvitedFriend(client, id, lifetime, [this](bool) { loadInvitations(); });
        };
        // The name can go into the text as it is, since SetupRows() has escaped it.
        ui::warnFirst(*this, fill(Loc::ShopPanel::key_RemoveInvitedFriend(), {row.name}), remove);
    });
    loadInvitations();
}

void PnlManageInvites::loadInvitations()
{
    askInvitedFriends(client, lifetime, [this](const std::vector<InvitedFriendsData>* friends) {
        // A null pointer means that no list came. The rows shown before then stay, and just the
        // sign of loading goes.
        if (friends) SetupRows(*friends);
        else m_rows.setLoading(false);
    });
}

void PnlManageInvites::SetupRows(const std::vector<InvitedFriendsData>& invitations)
{
    std::vector<InvitationRow> rows;
    for (const InvitedFriendsData& invitation : invitations) {
        const InviteState state = GetInviteState(invitation);
        InvitationRow& row = rows.emplace_back();
        row.id = invitation.id;
        row.name = escaped(invitation.invitee_username);
        // The time until a past moment is negative, so the sign is turned: an invitation made 90
        // seconds ago gives -90 and thus an age of 90.
        const int64_t seconds = -client.serverClock.secondsUntil(invitation.created_at);
        // This is 60 seconds. An age of 20 seconds is raised to one minute, and so is a negative
        // one, which can arise when the clocks differ slightly.
        constexpr int64_t kShortestAge = 1min / 1s;
        row.age = timeAgo(std::max(kShortestAge, seconds), kInSentence);
        row.status = state == InviteState::Pending ? key_Pending() : ui::inGreen(key_Completed());
        // A pending invitation that may not be deleted matches neither case and keeps an empty
        // sprite.
        if (state == InviteState::Pending && invitation.allow_delete) row.sprite = "IcnCancel";
        else if (state == InviteState::Completed) row.sprite = "vevovo_chest";
    }
    Label(content, "txtRight").setText(withColon(key_Total(), rows.size()));
    m_rows.setEmptyText(key_NoInvitedFriendsFound());
    m_rows.setLoading(false);
    m_rows.show(std::move(rows));
}
