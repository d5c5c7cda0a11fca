#pragma once

#include "model/records/Messages.h"
#include "model/rules/GameSettings.h"
#include "world/RateLimiter.h"
#include "world/storage/Database.h"

struct Citizen;

/// Players' letters, and the chat of each city.
class Letters {
public:
    explicit Letters(Database& database);

    /// Stores a letter in its owner's box, and sets the letter's ID. If the box is full, the sender's oldest letter in
    /// it is deleted. Only if there is none, the oldest letter of all is deleted.
    void add(int64_t ownerID, MailItem& letter);
    /// Delivers a letter to one of its readers. Only a letter to a group lists the others, not one to an alliance or
    /// house.
    void deliver(Citizen& reader, MailItem letter);
    /// Returns the letters after `mailID`, oldest first.
    std::vector<MailItem> listAfter(int64_t ownerID, int64_t mailID);
    /// Returns the latest letters, newest first.
    std::vector<MailItem> newest(int64_t ownerID, int count);
    void markRead(int64_t ownerID, int64_t mailID);
    void remove(int64_t ownerID, int64_t mailID);
    void removeAll(int64_t ownerID);
    void changeOwner(int64_t formerID, int64_t newID);

    void addChatLine(ChatEntry& entry);
    void removeChatOf(int64_t userID);
    /// Returns the latest lines after `lastID`, oldest first.
    std::vector<ChatEntry> listChat(int64_t shardID, int64_t lastID, int count);

    /// Return whether the player may write now, to these readers or in the chat. If so, count the letter or line
    /// towards the limits below.
    bool countLetterIfAllowed(int64_t senderID, const std::vector<int64_t>& readers);
    bool countChatLineIfAllowed(int64_t speakerID) { return m_chatLimit.tryUse(std::to_string(speakerID)); }

private:
    Database& m_database;
    RateLimiter m_letterLimit{20 * GameSettings::MAX_GROUP_MAIL_RECIPIENTS, 1h};  // counts readers
    RateLimiter m_letterLimitOfPair{20, 1h};                                      // by sender and reader
    RateLimiter m_chatLimit{30, 1min};
};
