#pragma once

#include "base/Lifetime.h"
#include "base/Record.h"
#include "model/rules/MailEnums.h"
#include "model/rules/SenateEnums.h"

#include <QTimer>

#include <cstdint>
#include <string>
#include <vector>

class Settings;

inline const std::string kQuoteLine(45, '-');  // above the letter that is quoted in an answer

// clang-format off

/// The draft of a letter.
RECORD(LetterDraft, Record,
    (std::vector<std::string>, recipients),  // names of players; only for MailType::Normal
    (MailType, kind, MailType::Normal),      // the other types go to a whole alliance or house
    (int32_t, allianceID, -1),               // for a whole alliance or house: the writer's own alliance
    (SenateGods, house, SenateGods::none),   // for a whole house
    (std::string, title),
    (std::string, body),
    (int64_t, parentMailID, -1),  // the letter that is answered or forwarded; -1 = none
    (bool, hasFixedRecipients))   // the player can't change the recipients, as in a letter from a profile

RECORD(StoredDraft, Record,
    (std::string, writer),   // see ClientUserData::settingsKey()
    (LetterDraft, start),    // before the player's changes
    (LetterDraft, written))  // with the player's changes

RECORD(StoredDrafts, Record, (std::vector<StoredDraft>, letters))

// clang-format on

/// Letters that haven't been sent. They outlive the panel and the program, so that the player can continue them.
class MailDrafts {
public:
    MailDrafts();
    ~MailDrafts();
    /// Reads the stored drafts. Later changes are stored there, too.
    void storeIn(Settings& settings);

    /// Returns the stored draft of the letter that began as `start`, or `start` itself. `writer`: see settingsKey().
    LetterDraft find(const std::string& writer, const LetterDraft& start) const;
    /// Stores a draft. One that is unchanged, or has neither a text nor other recipients, is removed instead.
    void keep(const std::string& writer, const LetterDraft& start, const LetterDraft& written);
    /// Removes the draft of a letter that has been sent, unless the player has changed it since.
    void onSent(const std::string& writer, const LetterDraft& start, const LetterDraft& sent);

    Lifetime lifetime;  // for the server's replies, which may arrive after the form has been closed

private:
    void store() const;

    StoredDrafts m_drafts;
    Settings* m_settings = nullptr;
    QTimer m_pause;  // between a change and its storage, since the disk is too slow for each key
};
