#include "world/homes/Absence.h"

#include "world/World.h"
#include "world/accounts/Erasures.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"

namespace {

constexpr int64_t millisecondsAway = int64_t{30} * 86'400 * 1'000;

bool isAway(World& island, const Citizen& newcomer)
{
    const City* city = island.cities.read(newcomer.cityData.front().thisShardID);
    const auto slot = city ? city->shard.getUserShardResources(newcomer.userID) : std::nullopt;
    return slot && city->shard.gameTick() - slot->SR5_LastActivityTime() > millisecondsAway;
}

}

void clearAbsentNewcomers(World& island)
{
    // After a pause of the whole world nobody was away for longer, but the cities learn it only afterwards.
    if (!island.plan.isIsland() || hasEmptyCity(island) || island.now() <= island.clock.calendar.runsSince) return;
    for (const int64_t userID : std::vector(island.citizens.ids())) {
        const Citizen* newcomer = island.citizens.read(userID);
        if (!newcomer || newcomer->accountID == 0 || !isAway(island, *newcomer)) continue;
        // His guide counts on the ground and the means of a first day: who hasn't finished begins anew.
        if (newcomer->tutorialState == TutorialStates::Completed) leaveCity(island, *island.citizens.find(userID), 0);
        else leaveWorld(island, newcomer->accountID);
    }
}
