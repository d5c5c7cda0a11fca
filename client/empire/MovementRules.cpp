#include "client/empire/MovementRules.h"

#include "client/ClientContext.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/LocalizationManager.h"

#include <algorithm>

namespace {

constexpr int64_t betweenSacredSpaces = 4 * 3600;  // seconds

std::string clockText(int64_t seconds)
{
    const auto twoDigits = [](int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    return twoDigits(seconds / 3600) + " : " + twoDigits(seconds / 60 % 60) + " : " + twoDigits(seconds % 60);
}

}

std::string whyNotIntoSacredSpace(const ClientUserData& user, const EmpireVillages& empire, int64_t shardID)
{
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    const DateTime again = user.lastSacredSpaceExit.plusSeconds(betweenSacredSpaces);
    if (now < again)
        return LocalizationManager::GetTranslation("Error/key_SacredSpaceEntryFail_ReentryTimer") + " " +
               clockText((again.ticks - now.ticks) / DateTime::ticksPerSecond);
    const VillageMapData* space = empire.GetVillageMapDataFromShardID(shardID);
    if (!space || space->sacredSpacesSpaceAvailable()) return {};
    const bool isFinished = space->numPlayersCanExit > 15;
    return LocalizationManager::GetTranslation(isFinished ? "Error/key_SacredSpaceEntryFail_Finished"
                                                          : "Error/key_SacredSpaceEntryFail_NoSpace");
}

int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user)
{
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    return user.sacredSpaceExpiryDate <= now
               ? -1
               : int((user.sacredSpaceExpiryDate.ticks - now.ticks) / DateTime::ticksPerSecond);
}
