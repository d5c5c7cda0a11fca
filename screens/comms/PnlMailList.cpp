/*
 * Shows the inbox or the sent letters, one page at a time. showTab() switches the list and notes
 * the choice in the frame, which gives it back to the next Init(). UpdateMail() then refreshes the
 * tabs, the pages and the rows, as it also does when the mail changes, while turning a page only
 * builds the rows again.
 */
#include "screens/comms/PnlMailList.h"

#include "client/Client.h"
#include "client/comms/PlayerMail.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "screens/comms/BehaviourPnlCommunications.h"

#include <algorithm>

using namespace Loc::General;
using ui::listDisplay;

namespace {

constexpr int kExcerptCharacters = 240;  // a row can't show more

/// Returns the beginning of a letter without line breaks.
std::string beginningOf(const std::string& body)
{
    // simplified() turns any run of spaces and line breaks into one space, so the result may be
    // shorter than the limit.
    return firstCharacters(body, kExcerptCharacters).simplified().toStdString();
}

}

void PnlMailList::Init(BehaviourPnlCommunications& frame)
{
    m_frame = &frame;
    m_compose.setText(key_Compose());
    m_compose.onClick([this] { m_frame->write({}); });
    m_pages.onTurn([this] { m_letters.showAnew(rowsInRange()); });
    m_letters.onTap([this](const MailRow& letter) { m_frame->read(letter.id); });
    onChange({Topic::Mail}, [this] {
        UpdateMail();
        if (client.mail.newMailAvailable) client.mail.updateUserMail();
    });
    showTab(frame.mailTab);
}

void PnlMailList::showTab(listDisplay display)
{
    m_display = display;
    m_frame->mailTab = display;
    // The new list may be shorter than the old one, so it starts at its first entry, and the old
    // rows are cleared before UpdateMail() brings the new ones.
    m_pages.setFirst(0);
    m_letters.showAnew({});
    UpdateMail();
    m_tabs.SetTabPressed(toInt(display));
}

void PnlMailList::UpdateMail()
{
    const auto inbox = client.mail.inbox();
    // Unread letters are counted in the inbox even while the sent ones are shown, since the bubble
    // is on the inbox tab.
    const auto numUnread =
        std::ranges::count_if(inbox, [](const MailItem* letter) { return !PlayerMail::isRead(*letter); });
    m_tabs.Setup({{.text = key_Inbox(),
                   .action = [this] { showTab(listDisplay::inbox); },
                   .sprite = "IcnMail",
                   .count = ui::bubbleText(int(numUnread))},
                  {.text = key_Sent(), .action = [this] { showTab(listDisplay::sent); }, .sprite = "IcnExport"}});
    const bool isInbox = m_display == listDisplay::inbox;
    // The pages must know the number of entries before the rows are built, since rowsInRange()
    // takes its range from them.
    m_pages.setEntries(int(isInbox ? inbox.size() : client.mail.sent().size()));
    m_letters.setEmptyText(isInbox ? Loc::Comms::key_NoMail() : Loc::Comms::key_NoSentMail());
    m_letters.setLoading(isInbox && inbox.empty() && client.mail.newMailAvailable);
    ShowMailListInRange();
}

void PnlMailList::ShowMailListInRange() { m_letters.show(rowsInRange()); }

std::vector<MailRow> PnlMailList::rowsInRange() const
{
    const bool isInbox = m_display == listDisplay::inbox;
    const auto letters = isInbox ? client.mail.inbox() : client.mail.sent();
    std::vector<MailRow> rows;
    // The last page may be only partly filled: with 23 letters and a range from 20 to 30, the loop
    // ends after index 22.
    const int end = std::min(m_pages.end(), int(letters.size()));
    for (int index = m_pages.first(); index < end; ++index) {
        const MailItem& letter = *letters[index];
        MailRow& row = rows.emplace_back();
        row.id = letter.mailID;
        row.name = escaped(isInbox ? letter.senderUserName : BehaviourPnlCommunications::recipientsOf(letter));
        row.date = FormatTimeAndDate(letter.dateSent) + " (UTC)";
        row.title = escaped(letter.title);
        // The text is cut before it is escaped; the other way round, the cut could split an
        // escaped sign.
        row.body = escaped(beginningOf(letter.body));
        // Sent letters count as read, so they never stand out as new.
        row.isRead = !isInbox || PlayerMail::isRead(letter);
    }
    return rows;
}
