#pragma once

#include "model/records/Messages.h"

#include <cstdint>
#include <string>
#include <vector>

/// A letter that is being written.
struct LetterDraft {
    std::vector<std::string> recipients{};
    MailType kind = MailType::Normal;  // the others go to all of an alliance or a house
    std::string title{};
    std::string body{};
    int64_t parentMailID = -1;
    bool isAddressed = false;  // from somebody's profile: to that player, and nobody else
    bool operator==(const LetterDraft&) const = default;
};

/// What the player has written and not sent yet. It outlives the panel: the same letter, such as the answer to another
/// one, goes on where it was left.
class LettersBegun {
public:
    /// `start`: the letter before anything was written.
    LetterDraft find(int64_t userID, const LetterDraft& start) const;
    /// Nothing is kept of a letter that is as it began, or empty.
    void keep(int64_t userID, const LetterDraft& start, const LetterDraft& written);

private:
    struct Letter {
        int64_t userID;
        LetterDraft start, written;
    };
    std::vector<Letter> m_letters;
};
