#include "model/layer/RoadNetworks.h"

#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"

namespace {

using Layer = LayerData::Layer;

enum class Step { Skip, Enter, Found };
constexpr int kNoLimit = 0xFFFF;

int ofsetOf(IPoint tile) { return tile.y * ShardLayout::mapWidth + tile.x; }

/// Barbarians trample the ground around their huts: that serves as a road, too.
bool isRoad(const Tile& tile) { return tile.type() > logicType(100); }

std::optional<const Building> buildingOn(const Shard& shard, const Tile& tile)
{
    const auto building = shard.getBuildingPtr(tile.building());
    return building && building->exists() ? building : std::nullopt;
}

bool isForumTile(const Shard& shard, const Tile& tile)
{
    const auto building = tile.isBuilding() || tile.type() == logicType::BuildingRoad ? buildingOn(shard, tile) : std::nullopt;
    return building && isForum(building->Type());
}

/// Walks from all starts at once, ever further, over the tiles that `look` lets it enter. True as soon as it has found
/// what it looks for.
template <class Look> bool spreadOverRoads(LayerData& data, std::span<const IPoint> starts, const Shard& shard, int maximum, Look look)
{
    LayerData::Spread spread(data);
    const auto enter = [&](IPoint tile, int steps) {
        if (spread.isReached(ofsetOf(tile))) return;
        spread.reach(Layer::Third, ofsetOf(tile), steps);
        spread.addToNodeList({int16_t(tile.x), int16_t(tile.y), ofsetOf(tile)});
    };
    for (IPoint start : starts)
        if (Shard::isOnMap(start.x, start.y)) enter(start, 1);

    while (const LayerData::Node* node = spread.next()) {
        const int steps = spread.value(Layer::Third, node->mapOfset);
        if (steps > maximum) continue;
        for (Dircs direction : {Dircs::North, Dircs::East, Dircs::South, Dircs::West}) {
            const IPoint tile = IPoint(node->x, node->y) + stepOf(direction);
            if (!Shard::isOnMap(tile.x, tile.y)) continue;
            const Step step = look(shard.tile(tile.x, tile.y), tile);
            if (step == Step::Found) return true;
            if (step == Step::Enter) enter(tile, steps + 1);
        }
    }
    return false;
}

std::vector<IPoint> tilesOf(int x, int y, int size)
{
    std::vector<IPoint> tiles;
    for (int i = 0; i < size * size; ++i) tiles.emplace_back(x + i % size, y + i / size);
    return tiles;
}

/// People leave a forum by the middle of its sides rather than by its corners.
std::vector<IPoint> startsOfForum(const Building& forum)
{
    const IPoint centre(forum.X() + 1, forum.Y() + 1);
    std::vector<IPoint> starts;
    for (int direction = 0; direction < 8; ++direction) starts.push_back(centre + stepOf(Dircs(direction)));
    return starts;
}

}

bool isRoadTileDeletable(int x, int y, bool isRome)
{
    // Each road is four tiles long and leads from a forum to the inner ring, on all four sides of the city.
    struct Roads {
        Dircs side;
        std::array<int, 4> places;
    };
    static constexpr Roads cityRoads[] = {{Dircs::East, {20, 44, 68, 92}}, {Dircs::South, {69, 93, 117, 141}},
                                          {Dircs::West, {69, 93, 117, 141}}, {Dircs::North, {20, 44, 68, 92}}};
    static constexpr Roads romeRoads[] = {{Dircs::South, {81, 129}}, {Dircs::West, {81, 129}}, {Dircs::North, {32, 80}}, {Dircs::East, {32, 80}}};

    for (const auto& [side, places] : isRome ? std::span<const Roads>(romeRoads) : std::span<const Roads>(cityRoads)) {
        const bool isAcross = side == Dircs::East || side == Dircs::West;
        const int first = side == Dircs::East || side == Dircs::South ? 107 : 51;
        const int along = isAcross ? x : y;
        if (along >= first && along < first + 4 && std::ranges::find(places, isAcross ? y : x) != places.end()) return false;
    }
    return true;
}

BuildingSet calcConnectedProductionBuildings(LayerData& data, const Shard& shard, const Building& forum)
{
    BuildingSet connected;
    spreadOverRoads(data, startsOfForum(forum), shard, kNoLimit, [&](const Tile& tile, IPoint) {
        if (!tile.isBuilding()) return isRoad(tile) ? Step::Enter : Step::Skip;
        if (tile.building() >= 1 && tile.building() < ShardLayout::numBuildings) connected.set(size_t(tile.building()));
        return isForumTile(shard, tile) ? Step::Enter : Step::Skip;
    });
    return connected;
}

void rebuildHouseConnections(LayerData& data, Shard& shard)
{
    // The corners of the road ring round the city centre, which all forums' roads lead to.
    constexpr IPoint corners[] = {{55, 55}, {106, 55}, {106, 106}, {55, 106}};

    if (!shard.variables().VAR1_HouseConnectionsRecalc()) return;
    for (int id = ShardLayout::numPlayerSlots + 1; id < shard.buildingScanEnd(); ++id)
        if (auto building = shard.getBuildingPtr(id); isHouse(building->Type())) building->set_B1_GotRoadRoute(false);
    shard.variables().set_VAR1_HouseConnectionsRecalc(false);

    spreadOverRoads(data, corners, shard, kNoLimit, [&](const Tile& tile, IPoint) {
        if (tile.type() == logicType::Road1 || tile.type() == logicType::BuildingRoad) return Step::Enter;
        auto building = tile.isBuilding() ? shard.getBuildingPtr(tile.building()) : std::nullopt;
        if (!building) return Step::Skip;
        if (isHouse(building->Type())) building->set_B1_GotRoadRoute(true);
        return isForum(building->Type()) ? Step::Enter : Step::Skip;
    });
}

bool spreadHouseToForumViaRoad(LayerData& data, const Shard& shard, buildingTypes houseType, int x, int y, PlayerID player)
{
    return spreadOverRoads(data, tilesOf(x, y, getBuildingSize(houseType)), shard, kNoLimit, [&](const Tile& tile, IPoint) {
        if (isForumTile(shard, tile) && buildingOn(shard, tile)->Player() == player) return Step::Found;
        return tile.type() == logicType::Road1 || tile.type() == logicType::BuildingRoad ? Step::Enter : Step::Skip;
    });
}

bool spreadRoadMovement(LayerData& data, const Shard& shard, IPoint from, IPoint to, int maximum)
{
    return from == to || spreadOverRoads(data, std::span(&from, 1), shard, maximum, [&](const Tile& tile, IPoint place) {
        return !isRoad(tile) ? Step::Skip : place == to ? Step::Found : Step::Enter;
    });
}

int calcCommandPointCost(LayerData& data, const Shard& shard, const Building& startBuilding, const Building& destBuilding, int cpReduction)
{
    constexpr int fromOthers = 10, atLeast = 2, ownGoods = 1, farthest = 1000;
    if (!startBuilding.exists() || !destBuilding.exists()) return CALCCOMMANDPOINTCOST_error_no_building;
    if (isCentreCollectionBuilding(startBuilding.Type()) || isCentreCollectionBuilding(destBuilding.Type())) return 0;
    if (!isForum(startBuilding.Type())) return CALCCOMMANDPOINTCOST_error_no_route;

    const bool hasRoad = spreadOverRoads(data, startsOfForum(startBuilding), shard, farthest, [&](const Tile& tile, IPoint) {
        if (!tile.isBuilding()) return isRoad(tile) ? Step::Enter : Step::Skip;
        if (tile.building() == destBuilding.buildingID) return Step::Found;
        return isForumTile(shard, tile) ? Step::Enter : Step::Skip;
    });
    if (!hasRoad) return CALCCOMMANDPOINTCOST_error_no_route;

    const auto makesGoods = [](const Building& building) { return isPrimaryResourceBuilding(building.Type()) || isProductionBuilding(building.Type()); };
    const bool isOwn = startBuilding.Player() == destBuilding.Player() && (makesGoods(startBuilding) || makesGoods(destBuilding));
    return isOwn ? ownGoods : std::max(fromOthers - cpReduction, atLeast);
}

std::vector<IPoint> getBuildingRoadStartsForWalkers(const Shard& shard, int mapX, int mapY, int size)
{
    std::vector<IPoint> starts;
    for (int i = 0; i < getBuildingSizeCount(size); ++i) {
        const IPoint place = IPoint(mapX, mapY) + getBuildingOfset(size, i);
        if (!Shard::isOnMap(place.x, place.y)) continue;
        const Tile tile = shard.tile(place.x, place.y);
        if (isRoad(tile) || isForumTile(shard, tile)) starts.push_back(place);
    }
    return starts;
}
