#include "client/empire/MovementRules.h"

#include "client/ClientContext.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "loc/LocalizationManager.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/Cards.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <set>

using namespace ShardIdentifier;

namespace {

constexpr int64_t betweenSacredSpaces = 4 * 3600;  // seconds

bool holds(const std::vector<int64_t>& shards, int64_t shardID)
{
    return std::ranges::find(shards, shardID) != shards.end();
}

/// What belongs to some cities, without the cities themselves.
std::vector<int64_t> areaOf(const EmpireVillages& empire, const std::vector<int64_t>& cities)
{
    std::vector<int64_t> area = empire.getCityOwnedShardsForEmpireMovement(cities);
    const std::vector<int64_t> settlements = empire.getCityOwnedSettlements(cities);
    area.insert(area.end(), settlements.begin(), settlements.end());
    return area;
}

int64_t ownerOf(const EmpireVillages& empire, int64_t shardID)
{
    if (const SettlementMapData* settlement =
            isSettlement(shardID) ? empire.GetSettlementMapDataFromShardID(shardID) : nullptr)
        return settlement->ownerShardID;
    const VillageMapData* village = empire.GetVillageMapDataFromShardID(shardID);
    return village ? village->ownerShardID : -1;
}

/// The capital beside a place, unless its owner has made himself at home around it.
int64_t adjacentCapital(const EmpireVillages& empire, int64_t shardID)
{
    const ZoneLinkMap& links = empire.map()->zoneLinkMap;
    for (const int64_t neighbour : links.getShardLinks(shardID)) {
        if (!isCapitalShard(neighbour)) continue;
        const int64_t owner = ownerOf(empire, neighbour);
        const auto isHis = [&](int64_t beside) { return ownerOf(empire, beside) == owner; };
        return owner > 0 && std::ranges::any_of(links.getShardLinks(neighbour), isHis) ? -1 : neighbour;
    }
    return -1;
}

/// A way from the city to the place over its own ground and sacred spaces alone.
bool isConnected(const EmpireVillages& empire, int64_t cityShardID, int64_t targetShardID)
{
    const std::vector<int64_t> owned = areaOf(empire, {cityShardID});
    std::set<int64_t> visited;
    std::vector<int64_t> open = {cityShardID};
    while (!open.empty()) {
        std::vector<int64_t> next;
        for (const int64_t shardID : open)
            for (const int64_t neighbour : empire.map()->zoneLinkMap.getShardLinks(shardID)) {
                if (neighbour == targetShardID) return true;
                if (visited.insert(neighbour).second && (isSacredSpaceShard(neighbour) || holds(owned, neighbour)))
                    next.push_back(neighbour);
            }
        open = std::move(next);
    }
    return false;
}

std::string clockText(int64_t seconds)
{
    const auto twoDigits = [](int64_t number) { return (number < 10 ? "0" : "") + std::to_string(number); };
    return twoDigits(seconds / 3600) + " : " + twoDigits(seconds / 60 % 60) + " : " + twoDigits(seconds % 60);
}

}

std::optional<March> canLegionMoveTo(const ClientUserData& user, const EmpireVillages& empire, int64_t homeShard,
                                     int64_t fromShard, int64_t targetShardID)
{
    constexpr int overForeignGround = 30;  // seconds
    if (user.game.isOnFeedInWorld() || empire.movers.invasionPresentOnShard(fromShard)) return {};

    int seconds = getLegionMoveSpeedInSeconds(fromShard, targetShardID, user.CurrentEpoch());
    if (const CardDefinitionData* card = findCardInPlay(user.accountCards, CardEffectType::Army_Speed_Boost))
        seconds /= std::max(1, card->iEffectValue);

    const std::vector<int64_t> cities = user.cities.getUserShardIDs();
    const bool toCity = holds(cities, targetShardID);
    if (toCity && holds(cities, fromShard)) return March{seconds, false};
    const std::vector<int64_t> area = areaOf(empire, cities);
    const bool toArea = holds(area, targetShardID);
    const bool canBeHostile = !toCity && !(toArea && holds(areaOf(empire, {homeShard}), targetShardID));
    const bool staysHome = toArea && holds(area, fromShard);
    return March{staysHome ? seconds : seconds + overForeignGround, canBeHostile};
}

bool canAttemptClaimFromLocation(const EmpireVillages& empire, int64_t fromShardID, int64_t targetShardID)
{
    if (isBarbarianStrongholdShard(targetShardID) || isCapitalShard(targetShardID)) return true;
    if (!empire.map()) return false;

    std::vector<int64_t> area = areaOf(empire, {fromShardID});
    area.push_back(fromShardID);
    std::erase_if(area, [&](int64_t shardID) {
        const VillageMapData* stronghold =
            isBarbarianStrongholdShard(shardID) ? empire.GetVillageMapDataFromShardID(shardID) : nullptr;
        return stronghold && !empire.DominatedStronghold(*stronghold) && !empire.PacifiedStronghold(*stronghold);
    });
    if (holds(area, targetShardID)) return true;
    std::erase(area, adjacentCapital(empire, targetShardID));
    if (area.empty() || !isConnected(empire, fromShardID, targetShardID)) return false;

    // Sacred spaces belong to nobody and part nobody.
    const ZoneLinkMap& links = empire.map()->zoneLinkMap;
    std::vector<int64_t> reach = links.getNeighbouringShards(area, 1);
    std::ranges::copy_if(reach, std::back_inserter(area), isSacredSpaceShard);
    return holds(links.getNeighbouringShards(area, 1), targetShardID);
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
