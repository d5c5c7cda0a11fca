/*
 * Takes the plots of newcomers who have been away for thirty days, once no city of the island is
 * empty. Those who have completed the guide lose only the city, while the others are removed and
 * added again as beginners. Both are then told of the loss.
 */
#include "world/homes/Absence.h"

#include "world/World.h"
#include "world/accounts/Erasures.h"
#include "world/homes/Homes.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"

namespace {

/// The guide counts on the ground and the means of a first day. He finds both when he comes back.
void beginAnew(World& island, const Citizen& pupil)
{
    // Copied first, because `pupil` refers to the record that leaveWorld() takes away.
    const std::string name = pupil.userName;
    const int64_t accountID = pupil.accountID;
    leaveWorld(island, accountID);
    addPlayerWithMeans(island, name, accountID);
}

}

void clearAbsentNewcomers(World& island)
{
    constexpr int64_t aMonth = 30 * 86'400;
    if (!island.plan.isIsland() || hasEmptyCity(island)) return;
    // Goes through a copy of the IDs, since the loop removes and adds citizens.
    for (const int64_t userID : std::vector(island.citizens.ids())) {
        const Citizen* newcomer = island.citizens.read(userID);
        const bool livesHere = newcomer && newcomer->accountID != 0 && newcomer->cityData.front().thisShardID > 0;
        if (!livesHere || island.secondsAway(*newcomer) < aMonth) continue;
        const int64_t accountID = newcomer->accountID;
        const int64_t shardID = newcomer->cityData.front().thisShardID;
        if (newcomer->tutorialState == TutorialStates::Completed) leaveCity(island, *island.citizens.find(userID), 0);
        else beginAnew(island, *newcomer);
        // beginAnew() makes a new record, so the player is looked up by the account, which stays
        // the same.
        tellOfLoss(island, *island.citizens.findByAccount(accountID), shardID, CityLostReasons::Inactivity);
    }
}
