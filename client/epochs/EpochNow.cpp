#include "client/epochs/EpochNow.h"

#include "client/empire/EmpireAlliances.h"
#include "client/player/ClientUserData.h"

#include <algorithm>

EpochNow readEpoch(const ClientUserData& user, const EmpireAlliances& alliances)
{
    const std::vector<House>& houses = alliances.getHouseData();
    const auto leading = std::ranges::max_element(houses, {}, &House::Points);  // the first of equals
    EpochNow now{user.CurrentEpoch()};
    if (leading != houses.end()) now.leader = SenateGods(leading - houses.begin());
    const auto& lastRound = alliances.getLatestGloryRoundInfo();
    if (user.isWorldEnded && lastRound) now.leader = SenateGods(lastRound->houseID);  // all points are 0 again
    if (user.gameSettingsData) {
        if (user.isWorldEnded) now.epoch = std::min(now.epoch, std::max(1, user.gameSettingsData->numEpochs));
        now.round = user.gameSettingsData->currentRound;
        now.isLastRound = now.epoch == user.gameSettingsData->numEpochs &&
                          user.GetNumGloryRoundsForCurrentEpoch() == alliances.mostRoundsWon() + 1;
    }
    return now;
}
