#include "screens/comms/MailDrafts.h"

#include "base/Settings.h"
#include "client/player/ClientUserData.h"

#include <chrono>

namespace {

/// Returns whether both began as the same letter. An answer is known by its parent, since its recipients may have been
/// renamed, and its title depends on the language.
bool areSame(const LetterDraft& start, const LetterDraft& other)
{
    if (start.parentMailID < 0) return start == other;
    return start.parentMailID == other.parentMailID && start.kind == other.kind &&
           start.recipients.size() == other.recipients.size();  // differs between answers and forwarded letters
}

}

MailDrafts::MailDrafts()
{
    m_pause.setSingleShot(true);
    m_pause.setInterval(1s);
    m_pause.callOnTimeout([this] { store(); });
}

MailDrafts::~MailDrafts()
{
    if (m_pause.isActive()) store();
}

void MailDrafts::storeIn(Settings& settings)
{
    m_settings = &settings;
    StoredDrafts stored;
    if (const auto text = settings.read(kMailDrafts); text && fromJson(*text, stored)) m_drafts = std::move(stored);
}

void MailDrafts::store() const
{
    if (!m_settings) return;
    if (m_drafts.letters.empty()) m_settings->remove(kMailDrafts);
    else m_settings->write(kMailDrafts, toJson(m_drafts));
}

LetterDraft MailDrafts::find(const std::string& writer, const LetterDraft& start) const
{
    for (const StoredDraft& letter : m_drafts.letters) {
        if (letter.writer != writer || !areSame(letter.start, start)) continue;
        LetterDraft written = letter.written;
        const bool areRecipientsUnchanged = written.recipients == letter.start.recipients;
        if (areRecipientsUnchanged) written.recipients = start.recipients;  // with their present names
        return written;
    }
    return start;
}

void MailDrafts::keep(const std::string& writer, const LetterDraft& start, const LetterDraft& written)
{
    std::erase_if(m_drafts.letters,
                  [&](const StoredDraft& letter) { return letter.writer == writer && areSame(letter.start, start); });
    const bool hasSameRecipients = written.recipients == start.recipients && written.kind == start.kind;
    const bool isEmpty = written.title.empty() && written.body.empty() && hasSameRecipients;
    if (written != start && !isEmpty) m_drafts.letters.push_back({{}, writer, start, written});
    if (!m_pause.isActive()) m_pause.start();
}

void MailDrafts::onSent(const std::string& writer, const LetterDraft& start, const LetterDraft& sent)
{
    if (find(writer, start) == sent) keep(writer, start, start);  // removes the draft: an unchanged one isn't stored
}
