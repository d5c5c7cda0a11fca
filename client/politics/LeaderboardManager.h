#pragma once

#include "base/Lifetime.h"
#include "client/ClientPart.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/MailEnums.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class Client;

/// The world's rankings. Each is kept until the server has a new one; that of the cities by glory stands in the files
/// of the world.
class LeaderboardManager : public ClientPart {
public:
    struct LeaderboardDisplayEntry {
        int32_t position = 0;  // from 0
        std::string name;
        int64_t userID = 0;
        int32_t data = 0;        // what counts
        int32_t allianceID = 0;  // of a city
    };
    struct Leaderboard {
        std::vector<LeaderboardDisplayEntry> entries;
        LeaderboardTypes leaderboardType{};
        DateTime updateDueTime;
    };

    explicit LeaderboardManager(Client& client) : m_client(client) {}

    /// `show` gets what is known at once, and what the server has when it is due; without an answer the old one again.
    void getLeaderboard(LeaderboardTypes type, const Lifetime& owner, std::function<void(const Leaderboard&)> show);

    void forget() override { m_leaderboards.clear(); }

private:
    Leaderboard decodeLeaderboard(const GetLeaderboard_ReturnData& reply) const;
    Leaderboard alphaGloryLeaderboard() const;

    Client& m_client;
    std::map<LeaderboardTypes, Leaderboard> m_leaderboards;
    Lifetime m_lifetime;
};
