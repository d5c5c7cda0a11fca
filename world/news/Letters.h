#pragma once

#include "model/records/Messages.h"
#include "world/storage/Database.h"

/// What players write to each other: letters, and the talk of each city.
class Letters {
public:
    explicit Letters(Database& database);

    /// Keeps a copy for somebody, and gives it its number.
    void add(int64_t ownerID, MailItem& letter);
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

private:
    Database& m_database;
};
