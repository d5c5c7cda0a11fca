#pragma once

#include "base/Lifetime.h"
#include "model/records/Messages.h"

#include <cstdint>
#include <string>
#include <vector>

/// The draft of a letter.
struct LetterDraft {
    std::vector<std::string> recipients{};  // names of players; only for MailType::Normal
    MailType kind = MailType::Normal;       // the other types go to a whole alliance or house
    std::string title{};
    std::string body{};
    int64_t parentMailID = -1;        // the letter that is answered or forwarded; -1 = none
    bool hasFixedRecipients = false;  // the player can't change them, as in a letter from a profile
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

    Lifetime lifetime;  // for the server's replies, which may arrive after the form has been closed

private:
    struct Letter {
        int64_t userID;
        LetterDraft start;    // before the player's changes
        LetterDraft written;  // with them
    };
    std::vector<Letter> m_letters;
};
