#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "client/Pause.h"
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

    /// Oldest first, without blocked players. The player's own messages are included as soon as they are sent.
    std::vector<ChatEntry> messages() const;
    /// Returns whether there are messages that the player hasn't seen, and wants to be told of.
    bool hasNews() const;
    void markRead();

    /// Sends a message once all earlier ones have arrived. Returns false for a blank text. Also returns false if the
    /// player has lost the city, and shows an error. If several messages fail, `then` runs for the latest one first:
    /// the panel puts each text back at the beginning of its field, so the texts keep their order.
    bool send(const std::string& text, const Lifetime& owner, std::function<void(bool isSent)> then);
    bool isSending() const { return !m_outgoing.empty(); }

    /// Adds messages from the server.
    void take(const std::vector<ChatEntry>& messages);
    /// Requests new messages when their number in the city's data has grown.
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
    void changed() const;
    void pollHomeChat();
    void askForMessages();

    ClientUserData& m_user;
    Deeds& m_deeds;
    ShardHandling& m_shards;
    std::vector<ChatEntry> m_messages;
    int64_t m_shardID = -1;  // the city whose chat this is; -1 = none
    int m_numInImage = 0;    // messages that the city's data counted at the last update
    int m_numKnown = 0;      // that number, plus the messages that the player has sent since
    int m_numToRequest = 0;  // known messages that haven't been requested yet
    Pause m_pause;           // since a failure, or since the last question from elsewhere
    // Date of the last message read, by city. Later messages are unread when the player returns to the city.
    std::map<int64_t, DateTime> m_readUntil;
    bool m_hasUnread = false;
    bool m_isAsking = false;
    std::deque<Outgoing> m_outgoing;  // the first one is being sent
    std::deque<std::string> m_sent;   // accepted by the server, but not among the requested messages yet
    Lifetime m_lifetime;
};
