#pragma once

#include "base/Lifetime.h"
#include "model/records/Messages.h"

#include <cstdint>
#include <string>
#include <vector>

/// The draft of a letter.
struct LetterDraft {
    std::vector<std::string> recipients{};
    MailType kind = MailType::Normal;  // other types go to all members of an alliance or a house
    std::string title{};
    std::string body{};
    int64_t parentMailID = -1;
    bool isAddressed = false;  // the recipients are fixed, as for a letter from a profile
    bool operator==(const LetterDraft&) const = default;
};

/// Drafts that haven't been sent. They outlive the panel, so that a player can continue a letter, such as the answer to
/// another one.
class MailDrafts {
public:
    /// Returns the stored draft of the letter that began as `start`, or `start` itself.
    LetterDraft find(int64_t userID, const LetterDraft& start) const;
    /// Stores a draft. One that is empty or unchanged is removed instead.
    void keep(int64_t userID, const LetterDraft& start, const LetterDraft& written);
    /// Removes the draft of a letter that has been sent, unless the player has changed it since.
    void onSent(int64_t userID, const LetterDraft& start, const LetterDraft& sent);

    Lifetime lifetime;  // for answers, which may arrive after the page has been closed

private:
    struct Letter {
        int64_t userID;
        LetterDraft start;
        LetterDraft written;
    };
    std::vector<Letter> m_letters;
};
