/*
 * Answers which places the roads join, by spreading from tile to tile in the four main directions.
 * A search gives spreadOverRoads() its starts and a callback, which answers Enter to go on from a
 * tile, Skip to treat it as a wall, or Found to stop. Where goods or house connections are
 * followed, forums can be crossed, while other buildings are touched from outside. The searches
 * write to the same LayerData, so a route has to be traced back before the next one begins.
 */
#include "model/layer/RoadNetworks.h"

#include "base/Find.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"

namespace {

/// Trampled ground around barbarian huts counts as road, too.
bool carriesGoods(logicType type) { return type >= logicType::Road1; }
/// For houses, neither bridges nor trampled ground count.
bool connectsHouses(logicType type) { return type == logicType::Road1 || type == logicType::BuildingRoad; }

bool isForumTile(const Shard& shard, IPoint tile, logicType type)
{
    // The building is only looked up if the tile's type can belong to one. A tile without a
    // building is no forum tile.
    const auto building = belongsToBuilding(type) ? buildingOn(shard, tile) : std::nullopt;
    return building && isForum(building->Type());
}

/// Searches along roads. `look(tile, type)` decides about each neighbouring tile.
template <class Look>
bool spreadOverRoads(LayerData& data, const Shard& shard, std::span<const IPoint> starts, int maximum, Look look)
{
    // Two callers never answer Found: they want what `look` records on the way, and ignore the
    // result.
    return spreadFrom(data, starts, kMainDirections, maximum,
                      [&](const GridNode&, IPoint tile, int tileIndex) { return look(tile, typeAt(shard, tileIndex)); })
        .has_value();
}

/// The tiles around the forum's centre. Those in the middle of its sides come first, so that people prefer them to the
/// corners.
std::vector<IPoint> startsOfForum(const Building& forum)
{
    const IPoint centre = centreOf(forum);
    return partOfEach(kAllDirections, [&](Dircs direction) { return centre + stepOf(direction); });
}

}

bool isRoadTileDeletable(IPoint tile, bool isRome)
{
    // The protected roads. Each is four tiles long and connects a forum to the road ring around the city centre.
    struct Roads {
        Dircs side;                // of the city centre
        std::array<int, 4> lanes;  // y of the horizontal roads, x of the vertical ones
    };
    constexpr int kLength = 4;
    // The ring has its corners at 55 and 106, so the protected roads cover 51 to 54 before it and
    // 107 to 110 behind it.
    constexpr int kFirstBeforeCentre = 51;
    constexpr int kFirstBehindCentre = 107;
    constexpr Roads kCityRoads[] = {{Dircs::East, {20, 44, 68, 92}},
                                    {Dircs::South, {69, 93, 117, 141}},
                                    {Dircs::West, {69, 93, 117, 141}},
                                    {Dircs::North, {20, 44, 68, 92}}};
    constexpr int kNone = -1;  // Rome has half as many forums
    constexpr Roads kRomeRoads[] = {{Dircs::South, {81, 129, kNone, kNone}},
                                    {Dircs::West, {81, 129, kNone, kNone}},
                                    {Dircs::North, {32, 80, kNone, kNone}},
                                    {Dircs::East, {32, 80, kNone, kNone}}};

    for (const auto& [side, lanes] : isRome ? std::span<const Roads>(kRomeRoads) : std::span<const Roads>(kCityRoads)) {
        const bool isHorizontal = side == Dircs::East || side == Dircs::West;
        const bool isBehindCentre = side == Dircs::East || side == Dircs::South;
        const int first = isBehindCentre ? kFirstBehindCentre : kFirstBeforeCentre;
        const int positionOnRoad = isHorizontal ? tile.x : tile.y;
        const int lane = isHorizontal ? tile.y : tile.x;
        // In a city, the tile (108, 44) lies on an eastern road: 44 is one of its lanes, and 108
        // is between 107 and 110. The tile (111, 44) is past the road's end and can be deleted.
        const bool isBesideCentre = positionOnRoad >= first && positionOnRoad < first + kLength;
        if (isBesideCentre && contains(lanes, lane)) return false;
    }
    return true;
}

bool isRemovableRoad(const Shard& shard, PlayerID player, IPoint tile)
{
    // Nobody is refused first, as it would otherwise match roads whose owner is Nobody. The map
    // check has to come before the tile is read.
    return player != PlayerID::Nobody && Shard::isOnMap(tile) && shard.tile(tile).isPlayersRoad() &&
           shard.getOwnerDataXY(tile) == player && isRoadTileDeletable(tile, ShardIdentifier::isRome(shard.ShardID));
}

BuildingSet calcConnectedProductionBuildings(LayerData& data, const Shard& shard, const Building& forum)
{
    BuildingSet connected;
    spreadOverRoads(data, shard, startsOfForum(forum), kNoLimit, [&](IPoint tile, logicType type) {
        if (!isBuildingTile(type)) return carriesGoods(type) ? Step::Enter : Step::Skip;
        // A building is noted on contact, before the decision whether to go on. Touching several
        // of its tiles sets the same bit again.
        if (const auto building = buildingOn(shard, tile)) connected.set(size_t(building->buildingID));
        return isForumTile(shard, tile, type) ? Step::Enter : Step::Skip;
    });
    return connected;
}

void rebuildHouseConnections(LayerData& data, Shard& shard)
{
    // The corners of the road ring around the city centre, which the roads of all forums lead to.
    constexpr IPoint kCorners[] = {{55, 55}, {106, 55}, {106, 106}, {55, 106}};

    if (!shard.variables().VAR1_HouseConnectionsRecalc()) return;
    // The search below can only set connections. Without this reset, a house would keep its
    // connection after its road is gone.
    for (Building building : shard.buildings())
        if (isHouse(building.Type())) building.set_B1_GotRoadRoute(false);
    shard.variables().set_VAR1_HouseConnectionsRecalc(false);

    spreadOverRoads(data, shard, kCorners, kNoLimit, [&](IPoint tile, logicType type) {
        if (connectsHouses(type)) return Step::Enter;
        std::optional<Building> building = isBuildingTile(type) ? buildingOn(shard, tile) : std::nullopt;
        if (!building) return Step::Skip;
        if (isHouse(building->Type())) building->set_B1_GotRoadRoute(true);
        // Forums of any player pass the connection on. A house doesn't, so another one behind it
        // needs its own contact with the road.
        return isForum(building->Type()) ? Step::Enter : Step::Skip;
    });
}

int getCommandPointCostOfGoods(const Building& startBuilding, const Building& destBuilding, int cpReduction)
{
    using namespace GameSettings;
    constexpr int kMinCostOfOthersGoods = 2;
    // These buildings belong to all citizens, and their goods cost nothing.
    if (isCentreCollectionBuilding(startBuilding.Type()) || isCentreCollectionBuilding(destBuilding.Type())) return 0;
    // The fixed price needs one owner and a workshop at either end, and `cpReduction` doesn't
    // lower it. Goods between two buildings of one player without a workshop cost as much as other
    // players' goods: the base cost less the reduction, but at least 2.
    const bool involvesOwnProducer = startBuilding.Player() == destBuilding.Player() &&
                                     (isWorkshop(startBuilding.Type()) || isWorkshop(destBuilding.Type()));
    return involvesOwnProducer ? OWN_PRIMARY_RESOURCE_CP_COST
                               : std::max(OTHER_PRIMARY_RESOURCE_CP_BASE_COST - cpReduction, kMinCostOfOthersGoods);
}

int calcCommandPointCost(LayerData& data, const Shard& shard, const Building& startBuilding,
                         const Building& destBuilding, int cpReduction)
{
    constexpr int kMaxSteps = 1000;
    if (!startBuilding.exists() || !destBuilding.exists()) return CALCCOMMANDPOINTCOST_error_no_building;
    const int cost = getCommandPointCostOfGoods(startBuilding, destBuilding, cpReduction);
    // Free goods need no road, so this comes before the checks of the forum and the route.
    if (cost == 0) return 0;
    if (!isForum(startBuilding.Type())) return CALCCOMMANDPOINTCOST_error_no_route;

    const bool hasRoad =
        spreadOverRoads(data, shard, startsOfForum(startBuilding), kMaxSteps, [&](IPoint tile, logicType type) {
            if (!isBuildingTile(type)) return carriesGoods(type) ? Step::Enter : Step::Skip;
            // The destination is tested before forums in general. If it is a forum itself, the
            // search would otherwise walk through it without noticing that it has arrived.
            if (shard.tile(tile).building() == destBuilding.buildingID) return Step::Found;
            return isForumTile(shard, tile, type) ? Step::Enter : Step::Skip;
        });
    return hasRoad ? cost : CALCCOMMANDPOINTCOST_error_no_route;
}

bool spreadHouseToForumViaRoad(LayerData& data, const Shard& shard, buildingTypes type, IPoint corner, PlayerID player)
{
    return spreadOverRoads(data, shard, squareOf(corner, getBuildingSize(type)), kNoLimit,
                           [&](IPoint tile, logicType ground) {
                               // isForumTile() has already found a building here, so the result of
                               // buildingOn() can be used without a check. Another player's forum
                               // doesn't end the search, and its tiles are entered only if their
                               // ground connects houses.
                               if (isForumTile(shard, tile, ground) && buildingOn(shard, tile)->Player() == player)
                                   return Step::Found;
                               return connectsHouses(ground) ? Step::Enter : Step::Skip;
                           });
}

std::vector<IPoint> getBuildingRoadStartsForWalkers(const Shard& shard, IPoint corner, int size)
{
    // Remains empty if neither road nor forum touches the building.
    std::vector<IPoint> starts;
    for (const IPoint tile : ringAround(corner, size)) {
        const logicType type = typeAt(shard, tile);
        if (carriesGoods(type) || isForumTile(shard, tile, type)) starts.push_back(tile);
    }
    return starts;
}

bool spreadRoadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum)
{
    // If both tiles are the same, no search runs and `data` keeps the numbers of the previous one.
    // The type of `from` isn't tested, but a `to` that is no road is never found.
    return from == to || spreadOverRoads(data, shard, {&from, 1}, maximum, [&](IPoint tile, logicType type) {
               if (!carriesGoods(type)) return Step::Skip;
               return tile == to ? Step::Found : Step::Enter;
           });
}
