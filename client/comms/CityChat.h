#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Messages.h"

#include <deque>
#include <functional>
#include <map>
#include <string>

class ClientUserData;
class Deeds;
class ShardHandling;

/// The chat of the displayed city, or of the city that the player has left for a town or sacred space. Topic::Chat
/// announces changes.
class CityChat : public ClientPart {
public:
    CityChat(ClientUserData& user, Deeds& deeds, ShardHandling& shards) : m_user(user), m_deeds(deeds), m_shards(shards)
    {
    }

    /// Oldest first, without blocked players.
    std::vector<ChatEntry> messages() const;
    /// Whether there are messages that the player hasn't seen.
    bool hasUnread() const { return m_hasUnread; }
    void markRead();

    /// Sends a message, after those that are still on their way. Returns false without a home city. If several
    /// messages can't be sent, `then` runs for the latest one first. The panel puts each refused text in front of what
    /// its field holds, so that the texts keep their order.
    bool send(const std::string& text, const Lifetime& owner, std::function<void(bool isSent)> then);
    bool isSending() const { return !m_outgoing.empty(); }

    /// Adds messages from the server.
    void take(const std::vector<ChatEntry>& messages);
    /// Requests new messages when the city's image counts more than before.
    void update() override;
    void forget() override;

private:
    struct Outgoing {
        std::string text;
        std::function<void(bool isSent)> then;
    };
    void sendNext();
    static void giveBack(const std::deque<Outgoing>& messages);
    void leave();
    void pollHomeChat();
    void requestMessages();

    ClientUserData& m_user;
    Deeds& m_deeds;
    ShardHandling& m_shards;
    std::vector<ChatEntry> m_messages;
    int64_t m_shardID = -1;  // the city whose chat this is; -1 = none
    int m_numInImage = 0;    // number of messages that the city's image counts
    int m_numKnown = 0;      // messages known to exist, from the image or sent by the player
    int m_pending = 0;       // the part of them that hasn't been requested
    int64_t m_nextTry = 0;   // in milliseconds of the clock
    // By city, so that messages written while the player was elsewhere count as unread.
    std::map<int64_t, DateTime> m_readUntil;
    bool m_hasUnread = false;
    bool m_isAsking = false;
    std::deque<Outgoing> m_outgoing;  // the first one is being sent
    Lifetime m_lifetime;
};
