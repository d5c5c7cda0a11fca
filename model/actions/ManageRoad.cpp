#include "model/actions/ManageRoad.h"

#include "base/Find.h"
#include "model/actions/PlaceBuilding.h"
#include "model/actions/Placement.h"
#include "model/city/BuildingPlacement.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/GameSettings.h"

using enum ErrorCodes;

namespace {

/// The reverse of batchOf(). Returns nothing if the list is too long or incomplete, or if a tile is outside of the map
/// or listed twice.
std::optional<std::vector<IPoint>> tilesOf(const List<int32_t>& batch)
{
    std::vector<IPoint> tiles;
    if (!batch || batch->size() % 2 != 0 || batch->size() > 2 * GameSettings::ROAD_MAX_BATCH) return {};
    for (size_t i = 0; i < batch->size(); i += 2) {
        const IPoint tile((*batch)[i], (*batch)[i + 1]);
        if (!Shard::isOnMap(tile) || contains(tiles, tile)) return {};
        tiles.push_back(tile);
    }
    return tiles;
}

ErrorCodes checkNewRoad(const Shard& shard, const Player& player, IPoint position)
{
    switch (testRoadPlacement(shard, player, position)) {
    case PlacementErrors::NoError: return kAccepted;
    case PlacementErrors::WrongZone: return ERROR_CODE_MANAGEROAD__NOT_PLACED_IN_OWN_ZONE;
    default: return ERROR_CODE_MANAGEROAD__CANT_PLACE_THERE;
    }
}

bool hasStoneFor(const Shard& shard, const Player& player, size_t tiles)
{
    const BuildingCost road{Commodities::Stone, ManageRoad::priceOf(shard, player, int(tiles))};
    return canPay(shard, player, {&road, 1});
}

/// Only a moved tile has an old position.
bool isMove(const ManageRoadParams& request) { return request.oldX != 0 || request.oldY != 0; }

}

ErrorCodes ManageRoad::check(const Shard& shard, const Player& player, const Params& request)
{
    const PlayerID playerID = shard.findPlayer(player.userID);
    if (request.batch) {
        const auto tiles = tilesOf(request.batch);
        if (!tiles || tiles->empty())
            return request.batchDelete ? ERROR_CODE_MANAGEROAD__CANT_MOVE_THIS_ROAD
                                       : ERROR_CODE_MANAGEROAD__CANT_PLACE_THERE;
        for (const IPoint tile : *tiles) {
            ErrorCodes refusal = kAccepted;
            if (!request.batchDelete) refusal = checkNewRoad(shard, player, tile);
            else if (!isRemovableRoad(shard, playerID, tile)) refusal = ERROR_CODE_MANAGEROAD__CANT_MOVE_THIS_ROAD;
            if (refusal != kAccepted) return refusal;
        }
        if (request.batchDelete)
            return player.commandPoints() >= GetRoadDeleteCPCost(int(tiles->size()))
                       ? kAccepted
                       : ERROR_CODE_DELETE_BUILDING__NOT_ENOUGH_COMMAND_POINTS;
        return hasStoneFor(shard, player, tiles->size()) ? kAccepted : ERROR_CODE_MANAGEROAD__NOT_ENOUGH_RESOURCES;
    }

    if (request.logic != logicType::Road1) return ERROR_CODE_MANAGEROAD__CANT_PLACE_THERE;
    if (isMove(request) && !isRemovableRoad(shard, playerID, {request.oldX, request.oldY}))
        return ERROR_CODE_MANAGEROAD__CANT_MOVE_THIS_ROAD;
    if (const ErrorCodes refusal = checkNewRoad(shard, player, {request.atX, request.atY}); refusal != kAccepted)
        return refusal;
    if (isMove(request))
        return player.commandPoints() >= GameSettings::ROAD_MOVE_COST
                   ? kAccepted
                   : ERROR_CODE_MOVEBUILDING__NOT_ENOUGH_COMMAND_POINTS;
    return hasStoneFor(shard, player, 1) ? kAccepted : ERROR_CODE_MANAGEROAD__NOT_ENOUGH_RESOURCES;
}

void ManageRoad::grant(Player& player, const Params& request, ReturnData& reply)
{
    if (request.batch) {
        const size_t numTiles = request.batch->size() / 2;  // x and y of each
        if (request.batchDelete) player.spendCommandPoints(GetRoadDeleteCPCost(int(numTiles)));
        reply.batchRoad = request.batch;
        reply.batchDelete = request.batchDelete;
        return;
    }
    reply.locationX = request.atX;
    reply.locationY = request.atY;
    reply.logic = logicType::Road1;
    if (isMove(request)) {  // the previous place is sent as a batch of one tile
        player.spendCommandPoints(GameSettings::ROAD_MOVE_COST);
        reply.batchRoad = {request.oldX, request.oldY};
        reply.batchDelete = true;
    }
}

void ManageRoad::apply(Shard& shard, const ReturnData& granted)
{
    const auto tiles = vectorOf(tilesOf(granted.batchRoad));
    std::vector<IPoint> laid = granted.batchDelete ? std::vector<IPoint>() : tiles;
    if (granted.logic == logicType::Road1 && Shard::isOnMap(granted.locationX, granted.locationY))
        laid.emplace_back(granted.locationX, granted.locationY);
    // Only a move removes one tile and lays another.
    const bool wasMoved = granted.batchDelete && !laid.empty();

    if (granted.batchDelete)
        for (const IPoint tile : tiles)
            if (shard.tile(tile).isPlayersRoad()) shard.tile(tile).set_type(logicType::Grass);
    for (const IPoint position : laid) {
        Tile tile = shard.tile(position);
        if (tile.isPlayersRoad()) continue;
        if (tile.isRuin()) removeRuins(shard, position);
        tile.set_type(logicType::Road1);
        if (wasMoved) continue;  // costs command points instead of stone
        if (auto slot = shard.getPlayerSlot(shard.getOwnerDataXY(position)))
            payGoods(*slot, getBuildingCosts(buildingTypes::Road));
    }
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
}

int ManageRoad::priceOf(const Shard& shard, const Player& player, int numTiles)
{
    // Only a single tile can be what the newcomers' guide asks for, at a reduced price.
    if (numTiles == 1) return getBuildingPrice(shard, player, buildingTypes::Road).front().amount;
    return numTiles * int(getBuildingStoneCost(buildingTypes::Road));
}

std::vector<int32_t> ManageRoad::batchOf(std::span<const IPoint> tiles)
{
    std::vector<int32_t> batch;
    for (const IPoint tile : tiles) batch.insert(batch.end(), {tile.x, tile.y});
    return batch;
}
