/*
 * Decides whether a building or road can stand on given tiles, puts buildings on the map and works
 * out what the player pays. testPlacement() checks the bounds, then applies separate rules for
 * towns and cities. The checks change nothing, so they have to come before occupyGround(), which
 * enters the building, sends legions away and wakes huts found by the same search. Prices can be
 * lowered by reducePriceInLesson(), are compared with the holding in canPay(), and are then taken
 * by payGoods().
 */
#include "model/actions/Placement.h"

#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityValues.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Towns.h"
#include "model/layer/Barbarians.h"
#include "model/layer/Combat.h"
#include "model/layer/LayerData.h"
#include "model/layer/Movement.h"
#include "model/rules/Buildings.h"
#include "model/rules/Cards.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Services.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TutorialStages.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <memory>

using enum PlacementErrors;

namespace {

constexpr size_t kMaxWokenHuts = 2;

/// Friendly legions aren't in the way, because they go home.
bool isEntityInWay(const Shard& shard, const Tile& tile)
{
    if (tile.combat() == 0) return false;
    const auto entity = shard.findEntity(tile.combat());
    // A combat number without a matching entity still blocks the tile.
    const bool isFriendlyLegion =
        entity && isLegion(*entity) && entity->E1_FriendToCity() && entity->E2_Player() > PlayerID::Nobody;
    return !isFriendlyLegion;
}

/// Once the player has this many producers of a type, further ones must stand on their raw material.
int allowanceOffResource(const ShardResources& slot, buildingTypes type)
{
    switch (type) {
    case buildingTypes::ClayPit: return slot.SR1_NumValidClayPit();
    case buildingTypes::TimberYard: return slot.SR1_NumValidTimberYards();
    case buildingTypes::Stone_Quarry: return slot.SR1_NumValidStoneQuarry();
    case buildingTypes::IronMine: return slot.SR1_NumValidIronMine();
    // No allowance: as a count is at least 0, even the first producer of such a type has to stand
    // on its raw material.
    default: return 0;
    }
}

bool standsOnResource(const Shard& shard, logicType resource, IPoint place, int size)
{
    return std::ranges::all_of(squareOf(place, size), [&](IPoint tile) { return shard.tile(tile).type() == resource; });
}

/// Returns the tile itself, or the nearest one where a legion can stand.
std::optional<IPoint> findRoomFor(const Shard& shard, const EPtr& legion, IPoint tile, LayerData& data)
{
    if (tile == tileOf(legion) || isMapLocationValidForLegionPlacement(shard, tile)) return tile;
    return findClosestLegionMarkerLocation(data, shard, tile);
}

}

std::vector<IPoint> scrubOf(const Shard& shard, PlayerID player)
{
    return allWhere(allTiles(), [&](IPoint tile) {
        return shard.tile(tile).type() == logicType::Scrub && shard.getOwnerDataXY(tile) == player;
    });
}

int getBarbActiveRange(const Shard& shard)
{
    const bool isTown = ShardIdentifier::isResourceShard(shard.ShardID);
    return isTown ? GameSettings::BARB_ACTIVE_RANGE_RESOURCE_SHARD : GameSettings::BARB_ACTIVE_RANGE;
}

std::vector<int> getTriggerableBarbs(const Shard& shard, buildingTypes type, IPoint place)
{
    if (ShardIdentifier::isFeedInShard(shard.ShardID)) return {};  // newcomers aren't attacked
    const int range = getBarbActiveRange(shard);
    const int size = getBuildingSize(type);
    // Most places have no huts nearby and need no search.
    if (!isNearBuilding(shard, place, size, range, isBarbBuilding)) return {};
    return triggerBarbHalls2(*std::make_unique<LayerData>(), shard, place, size, range);
}

bool isHeldByBarbarians(const Shard& shard, const Building& building)
{
    // One hut in range is enough here, while testPlacement() accepts a new place in a city that
    // wakes up to two.
    return !getTriggerableBarbs(shard, building.Type(), tileOf(building)).empty();
}

void occupyGround(Shard& shard, int buildingID, buildingTypes type, IPoint place)
{
    const int size = getBuildingSize(type);
    // The building is entered before the legions leave, so their search for room runs on the map
    // with the new building in it.
    setBuildingLogic(shard, place, size, type, buildingID);
    clearOfLegions(shard, place, size);
    for (const int id : getTriggerableBarbs(shard, type, place)) shard.getBuildingPtr(id)->set_turnedOn(true);
}

/// A town's producers can only stand on its raw material, out of the barbarians' reach.
static PlacementErrors testPlacementInTown(const Shard& town, const Player& player, buildingTypes type, IPoint place)
{
    if (!canBuildInTown(town, player)) return CantPlaceInThisCity;
    const int size = getBuildingSize(type);
    if (!standsOnResource(town, getPrimaryResourceBuildingLogic(type), place, size)) return NotOverResource;
    for (const IPoint tile : squareOf(place, size)) {
        // Unlike in a city, a friendly legion blocks the ground here too.
        if (town.tile(tile).combat() != 0) return EntityInWay;
        if (town.getZone(tile) == 0) return OutOfBounds;
    }
    return getTriggerableBarbs(town, type, place).empty() ? NoError : BarbTownBarbHutsBlocking;
}

PlacementErrors testPlacement(const Shard& shard, const Player& player, buildingTypes type, IPoint place,
                              int movedBuildingID, bool isStored)
{
    const int size = getBuildingSize(type);
    const int lastX = ShardLayout::kLastTile - (size - 1);  // there the building touches the eastern edge
    // A large building may reach the outermost row in the north, but keeps a distance from the southern edge.
    const int southernRow = place.y + size - 1;
    // With size 3, the southern row can be kLastTile - 2 at most, so place.y ends at kLastTile - 4
    // and two rows stay free. In the north, size 2 can begin in row 0, as its southern row is 1,
    // but size 1 can't.
    const int lastSouthernRow = ShardLayout::kLastTile - (size - 1);
    const bool isInside =
        place.x >= 1 && place.x <= lastX && place.y >= 0 && southernRow >= 1 && southernRow <= lastSouthernRow;
    // Has to come before any tile is read. A type with a size below 1 is refused here as well.
    if (size < 1 || !isInside) return OutOfBounds;
    if (ShardIdentifier::isResourceShard(shard.ShardID)) return testPlacementInTown(shard, player, type, place);
    if (!ShardIdentifier::isPlayerShard(shard.ShardID)) return CantPlaceInThisCity;

    const PlayerID playerID = shard.findPlayer(player.userID);
    const auto slot = shard.getUserShardResources(player.userID);
    // Only new buildings need raw material.
    const logicType neededResource = movedBuildingID ? logicType::Empty : getPrimaryResourceBuildingLogic(type);
    // Stays false for a building that moves, so its new ground has to pass testMapType(), apart
    // from the tiles it already covers.
    const bool isOnResource =
        neededResource != logicType::Empty && standsOnResource(shard, neededResource, place, size);
    // With an allowance of 2, a player with one producer can still put the second off the raw
    // material. Then the count reaches the allowance, and the third is refused there. Without a
    // slot there is no allowance to read.
    if (neededResource != logicType::Empty && !isOnResource && !isStored)
        if (!slot || countBuildingType(shard, playerID, type) >= allowanceOffResource(*slot, type))
            return NotOverResource;

    for (const IPoint at : squareOf(place, size)) {
        const Tile tile = shard.tile(at);
        if (isEntityInWay(shard, tile)) return EntityInWay;
        const bool isOwnGround = movedBuildingID && tile.building() == movedBuildingID;
        const bool canBeBuiltOn = isOnResource || isOwnGround || testMapType(shard, at);
        if (!canBeBuiltOn) return IllegalLocation;
        // A user without a place in this city is Nobody, who must not match land without an owner.
        if (playerID == PlayerID::Nobody || shard.getOwnerDataXY(at) != playerID) return WrongZone;
    }
    const auto movedBuilding = movedBuildingID ? shard.findBuilding(movedBuildingID) : std::nullopt;
    // The type only changes by an upgrade to a larger house, which needs a new place.
    const bool isUpgrade = movedBuilding && movedBuilding->Type() != type;
    // Huts that hold the building at its old place prevent a move, even to a place without huts.
    // An upgrade is judged by its new place only.
    if (movedBuilding && !isUpgrade && isHeldByBarbarians(shard, *movedBuilding)) return TooManyCloseBarbHuts;
    return getTriggerableBarbs(shard, type, place).size() > kMaxWokenHuts ? TooManyCloseBarbHuts : NoError;
}

PlacementErrors testRoadPlacement(const Shard& shard, const Player& player, IPoint at)
{
    if (!isInside(at)) return OutOfBounds;
    const Tile tile = shard.tile(at);
    if (isEntityInWay(shard, tile)) return EntityInWay;
    const bool canBeBuiltOn = tile.building() == 0 && testMapType(shard, at);
    if (!canBeBuiltOn) return IllegalLocation;
    return shard.isUser(shard.getOwnerDataXY(at), player.userID) ? NoError : WrongZone;
}

std::optional<IPoint> findLegionHome(const Shard& shard, const EPtr& legion, LayerData& data)
{
    const auto barracks = findBarracks(shard, legion.E2_Player(), markedLegionID(legion));
    return barracks ? findRoomFor(shard, legion, yardOf(*barracks), data) : std::nullopt;
}

void sendLegionHome(Shard& shard, const EPtr& legion)
{
    const auto data = std::make_unique<LayerData>();
    auto home = findLegionHome(shard, legion, *data);
    const auto forum = shard.getPlayerForum(legion.E2_Player());
    // The forum also serves a legion whose barracks have no room nearby. If no room is found there
    // either, the legion stays where it is.
    if (!home && forum) home = findRoomFor(shard, legion, centreOf(*forum), *data);
    if (home) moveLegionTo(shard, legion, *home);
}

void clearOfLegions(Shard& shard, IPoint place, int size)
{
    // Doesn't ask whether a legion is friendly, so testPlacement() has to refuse ground with other
    // legions beforehand. Entities that aren't legions stay.
    for (const IPoint tile : squareOf(place, size)) {
        const auto entity = entityOn(shard, tile);
        if (entity && isLegion(*entity)) sendLegionHome(shard, *entity);
    }
}

int numFreeBuildTeams(const Shard& shard, const Player& player)
{
    // The allowance depends on the account's cards and can be lower than the number of teams at
    // work: 2 allowed and 3 at work give 0, not -1.
    const int teams = numAllowedBuildTeams(player.accountCards);
    if (ShardIdentifier::isResourceShard(shard.ShardID))
        return std::max(0, teams - countResourceShardBuildingsUnderConstruction(shard, player.userID));
    const auto slot = shard.getUserShardResources(player.userID);
    return slot ? std::max(0, teams - countActiveBuildTeams(shard, *slot)) : 0;
}

double coinsOf(std::span<const BuildingCost> costs)
{
    double coins = 0;
    for (const auto& [commodity, amount] : costs)
        if (commodity == Commodities::fakeCoin) coins += amount;
    return coins;
}

std::vector<BuildingCost> reducePriceInLesson(const Shard& shard, const Player& player, TutorialCalls deed,
                                              buildingTypes type, std::span<const BuildingCost> costs)
{
    std::vector<BuildingCost> price(costs.begin(), costs.end());
    if (!shard.isHomeOf(player.userID) || !isAskedFor(player.tutorialState, deed, type)) return price;
    for (auto& [commodity, amount] : price) {
        const double owned = amountHeld(shard, player, commodity);
        const bool isFromScrub = commodity == Commodities::Wood || commodity == Commodities::Stone;
        // If 50 wood are due and 30 held, the price stays at 50 while scrub is left and falls to
        // 30 once there is none. Coins fall regardless of scrub.
        if (owned >= amount || (isFromScrub && !scrubOf(shard, shard.findPlayer(player.userID)).empty())) continue;
        // Cutting off the fraction, 30.7 to 30, keeps the price within the holding, so that
        // canPay() accepts it. A negative holding gives a price of 0.
        amount = int(std::max(0.0, owned));
    }
    return price;
}

bool canPay(const Shard& shard, const Player& player, std::span<const BuildingCost> costs)
{
    // Each entry is compared with the whole holding, so the list should name a commodity just
    // once. An empty list passes.
    return shard.isHomeOf(player.userID) && std::ranges::all_of(costs, [&](const BuildingCost& cost) {
               return amountHeld(shard, player, cost.commodity) >= cost.amount;
           });
}

// The slot is a handle to the shard's data, so the change reaches the city although it is passed
// by value. The holding isn't checked here; canPay() has to come first.
void payGoods(ShardResources slot, std::span<const BuildingCost> costs)
{
    for (const auto& [commodity, amount] : costs)
        if (isGoods(commodity)) slot.addCommodity(commodity, -amount);
}

void payGoods(Store& store, std::span<const BuildingCost> costs)
{
    for (const auto& [commodity, amount] : costs)
        if (isGoods(commodity)) store.take(commodity, amount);
}
