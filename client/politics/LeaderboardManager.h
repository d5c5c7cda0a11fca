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

/// The world's rankings. Each is kept until the server has a new one. The ranking of cities by glory comes from the
/// empire's file instead.
class LeaderboardManager : public ClientPart {
public:
    struct LeaderboardDisplayEntry {
        int32_t position = 0;  // from 0
        std::string name;
        int64_t userID = 0;
        int32_t data = 0;        // the ranked value
        int32_t allianceID = 0;  // in the ranking of cities
    };
    struct Leaderboard {
        std::vector<LeaderboardDisplayEntry> entries;
        LeaderboardTypes leaderboardType{};
        DateTime updateDueTime;
    };

    explicit LeaderboardManager(Client& client) : m_client(client) {}

    /// Calls `show` with the known ranking at once, and again with the server's one if an update is due. If the server
    /// doesn't answer, the old ranking is shown again.
    void getLeaderboard(LeaderboardTypes type, const Lifetime& owner, std::function<void(const Leaderboard&)> show);

    void forget() override { m_leaderboards.clear(); }

private:
    Leaderboard decodeLeaderboard(const GetLeaderboard_ReturnData& reply) const;
    Leaderboard alphaGloryLeaderboard() const;  // of cities, by glory

    Client& m_client;
    std::map<LeaderboardTypes, Leaderboard> m_leaderboards;
    Lifetime m_lifetime;
};
