#include "model/actions/NewHome.h"

#include "base/Find.h"
#include "model/rules/Belongings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/ShardLayout.h"

#include <algorithm>

using enum ErrorCodes;
using namespace ShardIdentifier;

namespace {

constexpr int kPlotsInRome = 8;
constexpr int kNotAllowed = -1;  // in place of a price
constexpr auto kReservationTime = 1min;
constexpr auto kTimeBetweenMoves = GameSettings::RELOCATION_MOVE_WAIT_IN_DAYS * 24h;

bool isCityOfMap(const MapDefinition& map, int64_t shardID) { return isPlayerShard(shardID) && map.hasShard(shardID); }

/// The time until the city is open again to a player whom it has evicted. Other refusals have no figures.
Figures remainingEvictionBlock(ErrorCodes refusal, const Player& player, const Moment& moment, int64_t target)
{
    if (refusal != ERROR_CODE_ADD_USER_TO_SHARD__EVICTION_BLOCKED_FROM_CITY) return {};
    return {Figure::until(evictionBlockEnd(player, target), moment.now)};
}

bool isPlotFree(const Places& places, const Player& player, int64_t shardID, int32_t slot, DateTime now)
{
    const auto occupants = places.occupantsFor(player.userID, shardID, now);
    return slot >= 0 && slot < countPlots(shardID) && !contains(occupants, slot, &ShardOccupancyData::forumSlot);
}

/// Reserves a plot in place of the one that the player had reserved before. A player who could reserve many plots would
/// close the cities to others.
void reservePlot(Places& places, int64_t cityShardID, int64_t userID, int32_t slot, DateTime now)
{
    for (Place& city : places.places)
        std::erase_if(city.heldPlots, [&](const HeldPlot& plot) { return plot.userID == userID || plot.until <= now; });
    places.at(cityShardID).heldPlots.push_back({.userID = userID, .forumSlot = slot, .until = now + kReservationTime});
}

/// Returns false if the plot wasn't reserved for the player, or the reservation has expired.
bool takeReservedPlot(Place& city, int64_t userID, int32_t slot, DateTime now)
{
    return std::erase_if(city.heldPlots, [&](const HeldPlot& plot) {
               return plot.userID == userID && plot.forumSlot == slot && plot.until > now;
           }) > 0;
}

}

int countPlots(int64_t cityShardID) { return isRome(cityShardID) ? kPlotsInRome : ShardLayout::kNumPlayerSlots; }

DateTime nextMoveOf(const PlayerCityData& suburb) { return suburb.LastMove + kTimeBetweenMoves; }

DateTime evictionBlockEnd(const Player& player, int64_t shardID)
{
    DateTime end;
    for (const EvictionBlockInfo& block : player.evictionBlockInfo)
        if (block.shardID == shardID) end = std::max(end, block.expiry);
    return end;
}

ErrorCodes checkCity(const Places& places, const Player& player, DateTime now, int64_t cityShardID)
{
    if (findSuburbAt(player, cityShardID) || places.livesIn(player.userID, cityShardID))
        return ERROR_CODE_ADD_USER_TO_SHARD__PLAYER_ALREADY_IN_SHARD;
    if (hasLegionIn(player, cityShardID)) return ERROR_CODE_ADD_USER_TO_SHARD__CITY_UNDERATTACK_BY_USERS;
    return evictionBlockEnd(player, cityShardID) > now ? ERROR_CODE_ADD_USER_TO_SHARD__EVICTION_BLOCKED_FROM_CITY
                                                       : kAccepted;
}

int getFoundingCost(const Player& player, const MapDefinition& map, int32_t cityID, int64_t cityShardID)
{
    const PlayerCityData* suburb = findSuburb(player, cityID);
    const int level = map.levelOf(cityShardID);
    if (!suburb || isFounded(*suburb)) return kNotAllowed;
    if (!isPermittedIn(level, *suburb)) return kNotAllowed;
    // A suburb with a permission for more distant provinces can't be founded in the homeland.
    if (level == kHomeland && suburb->allowedProvinceLevel > kHomeland) return kNotAllowed;
    return getDenariiCostForCityFound(level, countCities(player));
}

const PlayerCityData* findSuburbToFound(const Player& player, const MapDefinition& map, int64_t cityShardID)
{
    const PlayerCityData* best = nullptr;
    for (const PlayerCityData& suburb : player.cityData)
        if (getFoundingCost(player, map, suburb.ID, cityShardID) >= 0 &&
            (!best || suburb.allowedProvinceLevel < best->allowedProvinceLevel))
            best = &suburb;
    return best;
}

bool hasFreeMove(const Player& player, int64_t cityShardID)
{
    return isInHomeland(cityShardID) && !player.freeMigrateUsed;
}

int getMovingCost(const Player& player, const MapDefinition& map, int64_t oldShardID, int64_t newShardID)
{
    const PlayerCityData* suburb = findSuburbAt(player, oldShardID);
    const int oldLevel = map.levelOf(oldShardID);
    const int newLevel = map.levelOf(newShardID);
    if (!suburb || oldLevel < 0) return kNotAllowed;
    if (!isPermittedIn(newLevel, *suburb)) return kNotAllowed;
    // Within the homeland only the player's first move is possible, and it is free. No suburb returns there.
    if (newLevel == kHomeland) return hasFreeMove(player, oldShardID) ? 0 : kNotAllowed;
    return getDenariiCostForCityMove(newShardID, oldShardID);
}

int getNextHomeCost(const Player& player, const MapDefinition& map)
{
    int lowest = 0;                 // with the present permissions
    int lowestAfterPermission = 0;  // with the next one
    const auto keepLower = [](int& price, int cost) {
        if (cost > 0 && (price == 0 || cost < price)) price = cost;
    };
    for (const MapDefinitionData& place : map.placesOf(isPlayerShard)) {
        const int64_t target = place.shardID;
        for (const PlayerCityData& suburb : player.cityData) {
            if (!isFounded(suburb)) {
                keepLower(lowest, getFoundingCost(player, map, suburb.ID, target));
                continue;
            }
            const int numLevelsOutwards = place.provinceLevel - map.levelOf(suburb.thisShardID);
            if (numLevelsOutwards > 0) keepLower(lowest, getMovingCost(player, map, suburb.thisShardID, target));
            if (numLevelsOutwards == 1)
                keepLower(lowestAfterPermission, getDenariiCostForCityMove(target, suburb.thisShardID));
        }
    }
    return lowest > 0 ? lowest : lowestAfterPermission;
}

ErrorCodes AddUserToShard::check(const Places& places, const Player& player, const Moment& moment,
                                 const Params& request)
{
    const int64_t target = request.thisShardID;
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    if (!isCityOfMap(moment.map, target)) return ERROR_CODE_GENERIC_INVALID_SHARD;
    const PlayerCityData* suburb = findSuburb(player, request.cityID);
    if (!suburb || isFounded(*suburb)) return ERROR_CODE_ADD_USER_TO_SHARD__NO_CITY_SLOT;
    if (const ErrorCodes refusal = checkCity(places, player, moment.now, target); refusal != kAccepted) return refusal;
    const int level = moment.map.levelOf(target);
    if (!isPermittedIn(level, *suburb)) return ERROR_CODE_ADD_USER_TO_SHARD__PROVINCELEVEL_TOO_HIGH;
    const int cost = getFoundingCost(player, moment.map, request.cityID, target);
    if (cost < 0) return ERROR_CODE_ADD_USER_TO_SHARD__CANNOT_FOUND_IN_LEVEL_1;
    if (!isPlotFree(places, player, target, request.slot, moment.now)) return ERROR_CODE_ADD_USER_TO_SHARD__NO_SPACE;
    return player.relocationFund < cost ? ERROR_CODE_ADD_USER_TO_SHARD__NOT_ENOUGH_DENARII_IN_FUND : kAccepted;
}

Figures AddUserToShard::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    return remainingEvictionBlock(refusal, player, moment, request.thisShardID);
}

ErrorCodes AddUserToShard::grant(Places& places, Player& player, const Moment& moment, const Params& request,
                                 ReturnData& reply)
{
    reply.shardID = request.thisShardID;
    reply.preAllocate = request.preAllocate;
    if (request.preAllocate) {
        reservePlot(places, request.thisShardID, player.userID, request.slot, moment.now);
        return kAccepted;
    }
    if (!takeReservedPlot(places.at(request.thisShardID), player.userID, request.slot, moment.now))
        return ERROR_CODE_ADD_USER_TO_SHARD__NOT_PRE_ALLOCATED;
    player.relocationFund -= getFoundingCost(player, moment.map, request.cityID, request.thisShardID);
    // A second suburb ends the right to the free move.
    player.freeMigrateUsed |= countCities(player) > 0;
    return kAccepted;
}

void AddUserToShard::apply(Places& places, const ReturnData& granted)
{
    if (granted.occupancyData) places.at(granted.shardID).residents = *granted.occupancyData;
}

ErrorCodes MoveShards::check(const Places& places, const Player& player, const Moment& moment, const Params& request)
{
    const int64_t target = request.newShardID;
    if (moment.isIsland) return ERROR_CODE_FEATURE_UNAVAILABLE;
    const PlayerCityData* suburb = findSuburbAt(player, request.oldShardID);
    if (!suburb) return ERROR_CODE__MOVE_SHARDS__DONT_OWN_SHARD;
    if (!isCityOfMap(moment.map, target)) return ERROR_CODE__MOVE_SHARDS__INVALID_SHARD;
    if (const ErrorCodes refusal = checkCity(places, player, moment.now, target); refusal != kAccepted) return refusal;
    if (!isPermittedIn(moment.map.levelOf(target), *suburb)) return ERROR_CODE__MOVE_SHARDS__PROVINCELEVEL_TOO_HIGH;
    const int cost = getMovingCost(player, moment.map, request.oldShardID, target);
    if (cost < 0) return ERROR_CODE__MOVE_SHARDS__PROVINCELEVEL_TOO_LOW;
    if (nextMoveOf(*suburb) > moment.now) return ERROR_CODE__MOVE_SHARDS__MOVE_TOO_SOON;
    if (!isPlotFree(places, player, target, request.forumSlot, moment.now))
        return ERROR_CODE__MOVE_SHARDS__NO_AVAILABLE_CITY;
    return player.relocationFund < cost ? ERROR_CODE__MOVE_SHARDS__NOT_ENOUGH_DENARII_IN_FUND : kAccepted;
}

Figures MoveShards::figures(ErrorCodes refusal, const Player& player, const Moment& moment, const Params& request)
{
    const PlayerCityData* suburb = findSuburbAt(player, request.oldShardID);
    if (suburb && refusal == ERROR_CODE__MOVE_SHARDS__MOVE_TOO_SOON)
        return {Figure::until(nextMoveOf(*suburb), moment.now)};
    return remainingEvictionBlock(refusal, player, moment, request.newShardID);
}

ErrorCodes MoveShards::grant(Places& places, Player& player, const Moment& moment, const Params& request,
                             ReturnData& reply)
{
    reply.oldShardID = request.oldShardID;
    reply.newShardID = request.newShardID;
    reply.preAllocate = request.preAllocate;
    if (request.preAllocate) {
        reservePlot(places, request.newShardID, player.userID, request.forumSlot, moment.now);
        return kAccepted;
    }
    if (!takeReservedPlot(places.at(request.newShardID), player.userID, request.forumSlot, moment.now))
        return ERROR_CODE__MOVE_SHARDS__NO_AVAILABLE_CITY;
    player.relocationFund -= getMovingCost(player, moment.map, request.oldShardID, request.newShardID);
    player.freeMigrateUsed = true;
    return kAccepted;
}

void MoveShards::apply(Places& places, const ReturnData& granted)
{
    if (granted.occupancyData) places.at(granted.newShardID).residents = *granted.occupancyData;
}
