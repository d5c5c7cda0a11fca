#pragma once

#include "model/records/Messages.h"
#include "world/Brake.h"
#include "world/storage/Database.h"

/// What players write to each other: letters, and the talk of each city.
class Letters {
public:
    explicit Letters(Database& database);

    /// Keeps a copy for somebody, and gives it its number. Of very many letters the oldest go.
    void add(int64_t ownerID, MailItem& letter);
    /// The newest ones, the oldest of them first.
    std::vector<MailItem> listAbove(int64_t ownerID, int64_t mailID);
    /// The latest first.
    std::vector<MailItem> newest(int64_t ownerID, int count);
    void markRead(int64_t ownerID, int64_t mailID);
    void remove(int64_t ownerID, int64_t mailID);
    void removeAll(int64_t ownerID);

    void say(ChatEntry& entry);
    void removeLinesOf(int64_t userID);
    /// The newest lines after `lastID`, oldest first.
    std::vector<ChatEntry> hear(int64_t shardID, int64_t lastID, int count);

    /// Whether somebody may write to so many readers now, or say another line. It counts as done.
    bool mayWrite(int64_t senderID, size_t readers);
    bool maySpeak(int64_t speakerID) { return m_speaking.allows(std::to_string(speakerID)); }

private:
    Database& m_database;
    Brake m_writing{640, std::chrono::hours(1)};  // readers: twenty letters to as many as one takes
    Brake m_speaking{30, std::chrono::minutes(1)};
};
