#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/Messages.h"

#include <functional>
#include <map>

class ClientUserData;
class Deeds;
class ShardHandling;

/// What the citizens of the city say that is played, or that his legion has come from. Topic::Chat tells when there is
/// something new.
class CityChat : public ClientPart {
public:
    CityChat(ClientUserData& user, Deeds& deeds, ShardHandling& shards) : m_user(user), m_deeds(deeds), m_shards(shards)
    {
    }

    /// The oldest first; blocked players are left out.
    std::vector<ChatEntry> lines() const;
    /// Somebody has said something that he hasn't seen.
    bool hasUnread() const { return m_hasUnread; }
    void markRead();

    /// False where he has no home, or while his last words are on their way.
    bool say(const std::string& words, const Lifetime& owner, std::function<void(bool wasHeard)> then);

    /// What the server has told.
    void take(const std::vector<ChatEntry>& lines);
    /// Asks for new lines when the city's image tells of some.
    void update() override;
    void forget() override;

private:
    void leave();
    void listenFromAfar();
    void ask();

    ClientUserData& m_user;
    Deeds& m_deeds;
    ShardHandling& m_shards;
    std::vector<ChatEntry> m_lines;
    int64_t m_shardID = -1;
    int m_inImage = 0;                        // lines that the city's image counts
    int m_told = 0;                           // lines that he has heard of, from the image or from his own mouth
    int m_pending = 0;                        // of them, those that haven't been asked for
    int64_t m_nextTry = 0;                    // by the clock
    std::map<int64_t, DateTime> m_readUntil;  // by city: he reads at home what was said while he was on the map
    bool m_hasUnread = false;
    bool m_isAsking = false;
    bool m_isSaying = false;
    Lifetime m_lifetime;
};
