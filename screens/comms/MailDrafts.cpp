#include "screens/comms/MailDrafts.h"

LetterDraft MailDrafts::find(int64_t userID, const LetterDraft& start) const
{
    for (const Letter& letter : m_letters)
        if (letter.userID == userID && letter.start == start) return letter.written;
    return start;
}

void MailDrafts::keep(int64_t userID, const LetterDraft& start, const LetterDraft& written)
{
    std::erase_if(m_letters, [&](const Letter& letter) { return letter.userID == userID && letter.start == start; });
    const bool isEmpty = written.title.empty() && written.body.empty();
    if (written != start && !isEmpty) m_letters.push_back({userID, start, written});
}

void MailDrafts::onSent(int64_t userID, const LetterDraft& start, const LetterDraft& sent)
{
    if (find(userID, start) == sent) keep(userID, start, start);  // removes it, as an unchanged draft
}
