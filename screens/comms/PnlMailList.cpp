#include "screens/comms/PnlMailList.h"

#include "client/Client.h"
#include "client/comms/PlayerMail.h"
#include "loc/Markup.h"
#include "loc/Times.h"
#include "loc/texts/Comms.h"
#include "loc/texts/General.h"
#include "model/rules/TextFilter.h"
#include "screens/comms/BehaviourPnlCommunications.h"
#include "ui/RecordValues.h"

#include <algorithm>

using namespace Loc::General;
using ui::listDisplay;

namespace {

// clang-format off

RECORD(MailRow, Record,
    (std::string, name),
    (std::string, date),
    (std::string, title),
    (std::string, body),
    (bool, isRead))

// clang-format on

constexpr int kExcerptCharacters = 240;  // a row can't show more

/// Returns the beginning of a letter without line breaks.
std::string beginningOf(const std::string& body)
{
    return ui::Text(firstCharacters(body, kExcerptCharacters)).simplified().toStdString();
}

}

void PnlMailList::Init(BehaviourPnlCommunications& frame)
{
    m_frame = &frame;
    m_compose.setText(key_Compose());
    m_compose.onClick([this] { m_frame->write({}); });
    m_pages.onTurn([this] { ShowMailListInRange(); });
    root.on("opened(int)", [this](int index) {
        const auto letters = m_display == listDisplay::inbox ? client.mail.inbox() : client.mail.sent();
        const auto letterIndex = size_t(m_pages.first() + index);
        if (letterIndex < letters.size()) m_frame->read(letters[letterIndex]->mailID);
    });
    onNews({Topic::Mail}, [this] { UpdateMail(); });
    showTab(frame.mailTab);
}

void PnlMailList::showTab(listDisplay display)
{
    m_display = display;
    m_frame->mailTab = display;
    m_pages.setFirst(0);
    UpdateMail();
    m_tabs.SetTabPressed(toInt(display));
}

void PnlMailList::UpdateMail()
{
    const auto inbox = client.mail.inbox();
    const auto numUnread =
        std::ranges::count_if(inbox, [](const MailItem* letter) { return !PlayerMail::isRead(*letter); });
    m_tabs.Setup({{.text = key_Inbox(),
                   .action = [this] { showTab(listDisplay::inbox); },
                   .sprite = "IcnMail",
                   .count = numUnread ? std::to_string(numUnread) : std::string()},
                  {.text = key_Sent(), .action = [this] { showTab(listDisplay::sent); }, .sprite = "IcnExport"}});
    m_pages.setEntries(int(m_display == listDisplay::inbox ? inbox.size() : client.mail.sent().size()));
    if (m_display == listDisplay::sent) root.set("emptyText", Loc::Comms::key_NoSentMail());
    else if (client.mail.newMailAvailable) root.set("emptyText", key_Loading());  // the mail is on its way
    else root.set("emptyText", Loc::Comms::key_NoMail());
    ShowMailListInRange();
}

void PnlMailList::ShowMailListInRange()
{
    const bool isInbox = m_display == listDisplay::inbox;
    const auto letters = isInbox ? client.mail.inbox() : client.mail.sent();
    QVariantList rows;
    const int end = std::min(m_pages.end(), int(letters.size()));
    for (int index = m_pages.first(); index < end; ++index) {
        const MailItem& letter = *letters[size_t(index)];
        MailRow row;
        row.name = withoutMarkup(isInbox ? letter.senderUserName : BehaviourPnlCommunications::recipientsOf(letter));
        row.date = FormatTimeAndDate(letter.dateSent) + " (UTC)";
        row.title = withoutMarkup(CensorString(letter.title));
        row.body = withoutMarkup(CensorString(beginningOf(letter.body)));
        row.isRead = !isInbox || PlayerMail::isRead(letter);
        rows << ui::valuesOf(row);
    }
    root.set("mails", rows);
}
