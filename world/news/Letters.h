#pragma once

#include "model/records/Messages.h"
#include "world/Brake.h"
#include "world/storage/Database.h"

/// Players' letters, and the chat of each city.
class Letters {
public:
    explicit Letters(Database& database);

    /// Stores a letter for its owner and sets its ID. A full box makes room: the sender's oldest letter there goes, or,
    /// without one, the oldest of all. So no sender can push out another's letters.
    void add(int64_t ownerID, MailItem& letter);
    /// Returns the latest letters after `mailID`, oldest first.
    std::vector<MailItem> listAbove(int64_t ownerID, int64_t mailID);
    /// Returns the latest letters, newest first.
    std::vector<MailItem> newest(int64_t ownerID, int count);
    void markRead(int64_t ownerID, int64_t mailID);
    void remove(int64_t ownerID, int64_t mailID);
    void removeAll(int64_t ownerID);

    void say(ChatEntry& entry);
    void removeLinesOf(int64_t userID);
    /// Returns the latest lines after `lastID`, oldest first.
    std::vector<ChatEntry> hear(int64_t shardID, int64_t lastID, int count);

    /// Return whether the player may write to these readers now, or say another line, and count it.
    bool mayWrite(int64_t senderID, const std::vector<int64_t>& readers);
    bool maySpeak(int64_t speakerID) { return m_speaking.allows(std::to_string(speakerID)); }

private:
    Database& m_database;
    Brake m_writing{640, std::chrono::hours(1)};      // readers: those of twenty letters of the largest size
    Brake m_writingToOne{20, std::chrono::hours(1)};  // by sender and reader
    Brake m_speaking{30, std::chrono::minutes(1)};
};
