#include "world/homes/Absence.h"

#include "world/World.h"
#include "world/accounts/Erasures.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"

void clearAbsentNewcomers(World& island)
{
    constexpr int64_t aMonth = 30 * 86'400;
    if (!island.plan.isIsland() || hasEmptyCity(island)) return;
    for (const int64_t userID : std::vector(island.citizens.ids())) {
        const Citizen* newcomer = island.citizens.read(userID);
        const bool livesHere = newcomer && newcomer->accountID != 0 && newcomer->cityData.front().thisShardID > 0;
        if (!livesHere || island.secondsAway(*newcomer) < aMonth) continue;
        // His guide counts on the ground and the means of a first day: who hasn't finished begins anew.
        if (newcomer->tutorialState == TutorialStates::Completed) {
            const int64_t shardID = newcomer->cityData.front().thisShardID;
            Citizen& learned = *island.citizens.find(userID);
            leaveCity(island, learned, 0);
            tellOfLoss(island, learned, shardID, CityLostReasons::Inactivity);
        } else {
            leaveWorld(island, newcomer->accountID);
        }
    }
}
