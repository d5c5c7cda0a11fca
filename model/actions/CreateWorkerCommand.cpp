/*
 * Collects goods, taxes or points from buildings and clears tiles, with the request's commodity
 * choosing the case. Both check and grant branch in the same order: towns, clearing, points from
 * houses, taxes, then goods of workshops. This lets grant dereference the slot and the building
 * that check has found. Since grant sees the shard as const, it only charges and credits the
 * player and writes the resulting amounts into the reply. Then apply carries these into the shard,
 * finding the tile by selectedLocation and the stock by forumID. After a refusal, correct can
 * refresh the building instead.
 */
#include "model/actions/CreateWorkerCommand.h"

#include "base/Find.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Towns.h"
#include "model/layer/RoadNetworks.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Houses.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <memory>

using enum ErrorCodes;

namespace {

/// In requests, scrub, ruins and points count as commodities, too.
bool isClearing(Commodities goods) { return goods == Commodities::scrub || goods == Commodities::fakeRuin; }

// Everything but Prestige reads the senate points, so callers must pass one of these two kinds.
int storedPoints(const Building& house, Commodities goods)
{
    return goods == Commodities::Prestige ? house.B4_StoredPrestige() : house.B4_StoredSenatePoints();
}

/// The command points for fetching goods by road. Values from `CALCCOMMANDPOINTCOST_error_no_route` on are errors.
int fetchingCost(const Shard& shard, const Player& player, const Building& source)
{
    const auto forum = shard.getUserForum(player.userID);
    if (!forum) return CALCCOMMANDPOINTCOST_error_no_building;
    const auto data = std::make_unique<LayerData>();
    return calcCommandPointCost(*data, shard, *forum, source,
                                getResearchLevel(player.researches, Researches::Commodity_Collection_CP_Reduction));
}

ErrorCodes checkClearing(const Shard& shard, const Player& player, const CreateWorkerCommandParams& request)
{
    const IPoint tile = tileOfIndex(request.boxLocation);
    const Tile ground = shard.tile(tile);
    // Whatever isn't scrub is tested as ruins, which is right only because isClearing lets no
    // other goods through to here.
    const bool canBeCleared =
        request.commodity == Commodities::scrub ? ground.type() == logicType::Scrub : ground.isRuin();
    if (!canBeCleared) return ERROR_CODE_CREATE_WORKER_COMMAND__NO_SCRUB;
    if (!shard.isUser(shard.getOwnerDataXY(tile), player.userID))
        return ERROR_CODE_CREATE_WORKER_COMMAND__SCRUB_WRONG_AREA;
    const Clearing clearing = clearingOf(shard, request.commodity);
    const bool hasRoom = roomFor(shard, player, Commodities::Wood) >= clearing.wood &&
                         roomFor(shard, player, Commodities::Stone) >= clearing.stone;
    // Wood and stone must both fit completely, unless the request accepts a loss. In that case
    // grant adds only what fits: of 50 wood with room for 20, the player gets 20.
    if (!hasRoom && !request.ignoreRuinScrubStorage) return ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES;
    return player.commandPoints() >= clearing.commandPoints ? kAccepted
                                                            : ERROR_CODE_CREATE_WORKER_COMMAND__NOT_ENOUGH_POINTS;
}

/// In towns only scrub can be cleared.
ErrorCodes checkClearingInTown(const Shard& town, const Player& player, const CreateWorkerCommandParams& request)
{
    if (!canBuildInTown(town, player)) return ERROR_CODE_CREATE_WORKER_COMMAND__DOESNT_OWN_BUILDING;
    const IPoint tile = tileOfIndex(request.boxLocation);
    // The position must be tested before the tile is read below.
    if (request.commodity != Commodities::scrub || !Shard::isOnMap(tile))
        return ERROR_CODE_CREATE_WORKER_COMMAND__NO_VALID_BUILDING_SELECTED;
    if (town.tile(tile).type() != logicType::Scrub) return ERROR_CODE_CREATE_WORKER_COMMAND__NO_SCRUB;
    // Room in the store doesn't matter here, because clearingOf yields no goods in a town.
    return player.commandPoints() >= clearingOf(town, request.commodity).commandPoints
               ? kAccepted
               : ERROR_CODE_CREATE_WORKER_COMMAND__NOT_ENOUGH_POINTS;
}

}

std::vector<Building> housesWithPoints(const Shard& shard, PlayerID player, Commodities goods)
{
    // Houses with less than a whole point are left out, so grant doesn't credit their fraction and
    // apply doesn't clear it. It stays there and goes on counting towards the next point.
    return allWhere(shard.getPlayerBuildings(player), [&](const Building& building) {
        return isHouse(building.Type()) && storedPoints(building, goods) >= GameSettings::prestigeMultiplier;
    });
}

Clearing clearingOf(const Shard& shard, Commodities goods)
{
    using namespace GameSettings;
    if (goods == Commodities::fakeRuin)
        return {RUIN_COLLECTION_CP_COST, RUIN_COLLECTION_WOOD_LEVEL, RUIN_COLLECTION_STONE_LEVEL};
    // Wood and stone keep their default of 0. Ruins are handled above, but a town never asks for
    // them, since checkClearingInTown refuses everything but scrub.
    if (ShardIdentifier::isResourceShard(shard.ShardID)) return {SCRUB_COLLECTION_CP_COST};
    return {SCRUB_COLLECTION_CP_COST, SCRUB_COLLECTION_WOOD_LEVEL, SCRUB_COLLECTION_STONE_LEVEL};
}

CreateWorkerCommandParams CreateWorkerCommand::orderToCollect(const Building& source, Commodities goods,
                                                              int64_t cityShardID)
{
    // Names the building by both its ID and its tile, because check looks up the tile and compares
    // the ID of what stands there.
    return {.thisShardID = cityShardID,
            .sourceBuildingID = source.buildingID,
            .boxLocation = tileIndexOf(tileOf(source)),
            .commodity = goods};
}

CreateWorkerCommandParams CreateWorkerCommand::orderToClear(IPoint tile, Commodities remains)
{
    constexpr int kNone = -1;  // no building takes part
    return {.homeBuildingID = kNone, .sourceBuildingID = kNone, .boxLocation = tileIndexOf(tile), .commodity = remains};
}

ErrorCodes CreateWorkerCommand::check(const Shard& shard, const Player& player, const Params& request)
{
    if (ShardIdentifier::isResourceShard(shard.ShardID)) return checkClearingInTown(shard, player, request);
    if (!shard.isHomeOf(player.userID)) return ERROR_CODE_CREATE_WORKER_COMMAND__DOESNT_OWN_BUILDING;
    const PlayerID playerID = shard.findPlayer(player.userID);
    const IPoint tile = tileOfIndex(request.boxLocation);
    if (!Shard::isOnMap(tile)) return ERROR_CODE_CREATE_WORKER_COMMAND__NO_VALID_BUILDING_SELECTED;
    if (isClearing(request.commodity)) return checkClearing(shard, player, request);

    const auto source = buildingOn(shard, tile);
    // The tile alone isn't enough: if another building has taken the place since the request was
    // made, its ID differs and nothing is collected from it.
    if (!source || source->buildingID != request.sourceBuildingID)
        return ERROR_CODE_CREATE_WORKER_COMMAND__NO_SOURCE_BUILDING_SELECTED;
    const bool isProducer = isWorkshop(source->Type()) || isCentreCollectionBuilding(source->Type());
    // Newcomers can't collect from each other, because the guide's tasks need the goods.
    const bool isShared = isProducer && !ShardIdentifier::isFeedInShard(shard.ShardID);
    // Houses and forums must be the player's own. Workshops and centre collection buildings may
    // belong to others, except where newcomers live.
    if (!isShared && source->Player() != playerID) return ERROR_CODE_CREATE_WORKER_COMMAND__DOESNT_OWN_BUILDING;

    // The house in the request only stands for all of the player's houses. It may be empty itself,
    // as long as another one holds a whole point. Collecting points costs no command points.
    if (isFromHouses(request.commodity)) {
        if (!isHouse(source->Type())) return ERROR_CODE_CREATE_WORKER_COMMAND__INVALID_BUILDING_TYPE;
        return housesWithPoints(shard, playerID, request.commodity).empty()
                   ? ERROR_CODE_CREATE_WORKER_COMMAND__NO_COMMODITIES_AVAILABLE
                   : kAccepted;
    }
    if (request.commodity == Commodities::fakeCoin) {
        if (!isForum(source->Type())) return ERROR_CODE_CREATE_WORKER_COMMAND__INVALID_BUILDING_TYPE;
        if (getCoinFromForumTax(source->B4_Stored_Forum_Tax()) < 1)
            return ERROR_CODE_CREATE_WORKER_COMMAND__NO_COMMODITIES_AVAILABLE;
        // Room for a single coin is enough, because grant pays out what fits and leaves the rest
        // as tax.
        return roomForCoins(player) >= 1 ? kAccepted : ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES;
    }

    if (!isProducer || getCommodityTypeFromBuildingType(source->Type()) != request.commodity)
        return ERROR_CODE_CREATE_WORKER_COMMAND__INVALID_BUILDING_TYPE;
    // Another player may just have emptied the building, or other goods of this kind have filled the store. If fewer
    // than half of the offered units can be collected, the request is refused, because they would cost as much as all.
    const int leastUnits = std::max(1, request.amount.value_or(1) / 2);
    // An offer of 7 units needs at least 3 in the building and room for 3 in the store. Without an
    // offered amount, 1 / 2 rounds down to 0 and is raised to 1, so an empty building is still
    // refused.
    if (source->storedUnits() < leastUnits) return ERROR_CODE_CREATE_WORKER_COMMAND__NO_COMMODITIES_AVAILABLE;
    if (roomFor(shard, player, request.commodity) < leastUnits)
        return ERROR_CODE_CREATE_WORKER_COMMAND__NO_SPACE_FOR_COMMODITIES;
    const int cost = fetchingCost(shard, player, *source);
    // Must come before the comparison with the player's points, which would take an error value
    // for a price and give the wrong reason.
    if (cost >= CALCCOMMANDPOINTCOST_error_no_route) return ERROR_CODE_CREATE_WORKER_COMMAND__NO_ROAD_ROUTE;
    return player.commandPoints() >= cost ? kAccepted : ERROR_CODE_CREATE_WORKER_COMMAND__NOT_ENOUGH_POINTS;
}

void CreateWorkerCommand::grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply)
{
    reply.selectedLocation = request.boxLocation;
    reply.commodityType = request.commodity;
    // Clearing in a town only costs command points. The reply's forumID isn't set here, so apply
    // finds no slot and stops after changing the tile.
    if (ShardIdentifier::isResourceShard(shard.ShardID))
        return player.spendCommandPoints(clearingOf(shard, request.commodity).commandPoints);
    const PlayerID playerID = shard.findPlayer(player.userID);
    const auto slot = *shard.getUserShardResources(player.userID);
    const IPoint tile = tileOfIndex(request.boxLocation);
    reply.forumID = slot.ID;

    if (isClearing(request.commodity)) {
        const Clearing clearing = clearingOf(shard, request.commodity);
        player.spendCommandPoints(clearing.commandPoints);
        // Returns the new stock and not the gain, because apply overwrites the stock with it. With
        // 90 in stock, room for 10 and a yield of 25, the result is 100.
        const auto stockWith = [&](Commodities good, int added) {
            return slot.getCommodity(good) + std::min(roomFor(shard, player, good), double(added));
        };
        reply.newCommodityValue = stockWith(Commodities::Wood, clearing.wood);
        reply.newCommodityValue2 = stockWith(Commodities::Stone, clearing.stone);
        return;
    }
    if (isFromHouses(request.commodity)) {
        double points = 0;  // times prestigeMultiplier, like the player's balance
        // Takes the whole store of each selected house, including the fraction above its last full
        // point. This loses nothing, because apply selects houses with the same function and sets
        // them to 0.
        for (const Building& house : housesWithPoints(shard, playerID, request.commodity))
            points += storedPoints(house, request.commodity);
        double& balance = request.commodity == Commodities::Prestige ? player.prestigeLevel : player.senatePointLevel;
        balance += points;
        reply.numResourcesCollected = DisplayPrestigeValue(points);
        return;
    }
    const Building source = *buildingOn(shard, tile);
    if (request.commodity == Commodities::fakeCoin) {
        // Rounds down to whole coins, and only the coins paid are taken off the tax. If the tax is
        // worth 8.5 coins and 5 fit, the player gets 5 and the worth of 3.5 stays in the forum.
        const int coins = int(std::min(roomForCoins(player), getCoinFromForumTax(source.B4_Stored_Forum_Tax())));
        player.coinBase += coins;
        // For taxes, the field holds what remains in the forum.
        reply.numResourcesCollected = source.B4_Stored_Forum_Tax() - coins * GameSettings::forumTaxFixedPointMultiplier;
        return;
    }
    // The full price is due even if only a part of the units fits into the store.
    player.spendCommandPoints(fetchingCost(shard, player, source));
    // The three amounts below must agree. If 40 units are ready and 25 fit, the stock grows by 25
    // and the building keeps 15.
    const int units = countFitting(shard, player, request.commodity, source.storedUnits());
    reply.numResourcesCollected = units;
    // A centre collection building may have another player number as well, but no neighbour is
    // owed a share for it.
    const bool belongsToNeighbour = source.Player() != playerID && !isCentreCollectionBuilding(source.Type());
    reply.numResourcesToOwner = belongsToNeighbour ? units : 0;  // in addition to what the collector gets
    reply.newCommodityValue = slot.getCommodity(request.commodity) + units;
    reply.newBoxValue = source.storedUnits() - units;
}

void CreateWorkerCommand::apply(Shard& shard, const ReturnData& granted)
{
    const IPoint tile = tileOfIndex(granted.selectedLocation);
    if (!Shard::isOnMap(tile)) return;
    // Must happen before the slot is looked up, because in a town the function ends there and the
    // scrub would remain.
    if (granted.commodityType == Commodities::scrub) {
        shard.tile(tile).set_type(logicType::Grass);
        shard.tile(tile).set_data(0);
    }
    auto slot = shard.getShardResourcePtr(granted.forumID);
    if (!slot) return;  // in a town, whose scrub yields nothing

    if (isClearing(granted.commodityType)) {
        if (granted.commodityType == Commodities::fakeRuin) removeRuins(shard, tile);
        // Both stocks are set even if one of the goods had no room, since the reply then simply
        // repeats the old value.
        slot->setCommodity(Commodities::Wood, granted.newCommodityValue);
        slot->setCommodity(Commodities::Stone, granted.newCommodityValue2);
        return;
    }
    std::optional<Building> source = buildingOn(shard, tile);
    switch (granted.commodityType) {
    case Commodities::Prestige:
    case Commodities::SenatePoints:
        // Without the building there is no telling whose houses to empty, as the reply doesn't
        // name the player.
        if (!source) return;
        // Building objects write through to the shard, so changing the loop's copy is enough. The
        // list is complete before the first house is emptied, so the changes don't affect the
        // selection.
        for (Building house : housesWithPoints(shard, source->Player(), granted.commodityType)) {
            if (granted.commodityType == Commodities::Prestige) house.set_B4_StoredPrestige(0);
            else house.set_B4_StoredSenatePoints(0);
        }
        break;
    case Commodities::fakeCoin:
        if (source && isForum(source->Type()))
            source->set_B4_Stored_Forum_Tax(granted.numResourcesCollected);  // the remaining tax
        break;
    default:
        // The stock is set even if the building has gone. The building's store is finer than the
        // whole units in the reply: if it holds 40.25 units and newBoxValue is 15, it is left with
        // 15.25. A negative newBoxValue leaves it unchanged.
        slot->setCommodity(granted.commodityType, granted.newCommodityValue);
        // Keep the unfinished fraction of a unit.
        if (source && granted.newBoxValue >= 0)
            source->set_storedCommodities(granted.newBoxValue * Building::kThousandths +
                                          source->storedCommodities() % Building::kThousandths);
    }
}

void CreateWorkerCommand::correct(Shard& shard, const ReturnData& refused)
{
    // A building is looked up only if the refusal contains data, so the data can be dereferenced
    // below. If either is missing, nothing changes.
    if (auto building = refused.buildingData ? shard.findBuilding(refused.dataBuildingID) : std::nullopt)
        building->setFromByteArray(*refused.buildingData);
}
