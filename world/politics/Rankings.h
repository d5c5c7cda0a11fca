#pragma once

#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/MailEnums.h"

#include <map>
#include <string>

class World;
struct Citizen;

/// Counts barbarians that a player has beaten, for the ranking.
void addBeatenBarbarians(World& world, const Citizen& citizen, int64_t number);

/// The rankings, best players first, equal ones by ID. They are made when a player asks, at most once an hour.
class Rankings {
public:
    explicit Rankings(World& world);

    /// Refuses types without a ranking.
    ErrorCodes fillIn(LeaderboardTypes type, GetLeaderboard_ReturnData& reply);

private:
    struct Board {
        std::string text;  // compressed, as the reply contains it
        DateTime nextUpdate;
    };
    World& m_world;
    std::map<LeaderboardTypes, Board> m_boards;
};
