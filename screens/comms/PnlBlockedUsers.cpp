/*
 * Lists the blocked players and unblocks the one who was tapped. A tap only remembers the name;
 * the button passes it to the mail, and a change of the mail fills the list again.
 */
#include "screens/comms/PnlBlockedUsers.h"

#include "client/Client.h"
#include "client/comms/PlayerMail.h"
#include "loc/Markup.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"

void PnlBlockedUsers::Init()
{
    Label(root, "txtBlockedHeader").setText(Loc::General::key_BlockedUsers());
    m_names.setEmptyText(Loc::Comms::key_NobodyBlocked());
    m_names.onTap([this](const BlockedRow& row) {
        m_selectedBlockedUser = row.id;
        m_names.choose(row.id);
        m_unblock.enable();
    });
    m_unblock.setText(Loc::General::key_Unblock());
    m_unblock.onClick([this] { client.mail.setContact(m_selectedBlockedUser, UserConnections::Mail_Blocked, false); });
    onChange({Topic::Mail}, [this] { fill(); });
    fill();
}

void PnlBlockedUsers::fill()
{
    std::vector<BlockedRow> rows;
    for (const std::string& name : client.mail.contacts(UserConnections::Mail_Blocked))
        rows.push_back({{}, name, escaped(name)});
    // The selection outlives a refill, so the button is judged anew: it goes off once the chosen
    // player is no longer blocked.
    m_unblock.enable(client.mail.isBlocked(m_selectedBlockedUser));
    m_names.show(std::move(rows));
}
