#pragma once

#include "model/records/ProgressCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/MailEnums.h"

#include <map>
#include <string>

class World;
struct Citizen;

/// So many barbarians fell in his battles.
void noteFallen(World& world, const Citizen& citizen, int64_t number);

/// Who stands where: the best first, equal ones in the order of their ids. Reckoned when somebody asks, once an hour at
/// most.
class Rankings {
public:
    explicit Rankings(World& world);

    /// Refuses what isn't ranked.
    ErrorCodes tell(LeaderboardTypes type, GetLeaderboard_ReturnData& reply);

private:
    struct Board {
        std::string text;  // as replies carry it
        DateTime next;
    };
    World& m_world;
    std::map<LeaderboardTypes, Board> m_boards;
};
