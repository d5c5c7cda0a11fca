#include "client/empire/MovementRules.h"

#include "client/ClientContext.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "loc/LocalizationManager.h"
#include "loc/Times.h"
#include "model/empire/SacredSpaces.h"

std::string whyNotIntoSacredSpace(const ClientUserData& user, const EmpireVillages& empire, int64_t shardID)
{
    const DateTime now = user.context.serverClock.getCurrentSystemTime();
    const DateTime again = nextSacredSpaceVisit(user);
    if (now < again)
        return LocalizationManager::GetTranslation("Error/key_SacredSpaceEntryFail_ReentryTimer") + " " +
               FormatTimeFromSeconds((again.ticks - now.ticks) / DateTime::ticksPerSecond,
                                     {.leadingZero = true, .numSignificantvalues = 3, .spaceAroundColons = true});
    const VillageMapData* space = empire.GetVillageMapDataFromShardID(shardID);
    if (!space || space->sacredSpacesSpaceAvailable()) return {};
    const bool isFinished = space->numPlayersCanExit() > 15;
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
