#include "world/maker/CityMaker.h"

#include "model/actions/NewHome.h"
#include "model/city/Threats.h"
#include "model/rules/TradeRules.h"
#include "model/shard/Shard.h"
#include "world/maker/MapSide.h"

// The ground plan, seen from the north side (the other sides are turned copies):
//
//     y  1 …  7   wild land; the road out passes an arch
//     y  8 … 54   four suburbs of 24 × 47 tiles, each with a forum (3 × 3) at y 48 and a road along its middle; in Rome
//                 two, twice as wide
//     y 55        the ring road, joined to every forum
//     y 56, 57    water, from the edge of the map to the dock and on round the centre
//     y 58 … 61   wharves in two rows, with a dock (8 × 8) at either end
//     y 62        the quay road
//     y 63, 64    a moat, and behind it the public buildings

namespace {

void layWater(Land& land, const MapSide& mapSide)
{
    for (const TileRect& rect : {TileRect{1, 56, 105, 2}, TileRect{66, 63, 30, 2}})
        land.fill(mapSide.turned(rect), logicType::River);
    land.fill(mapSide.turned({65, 65, 1, 1}), logicType::River);  // connects the moat at the corner
}

void layRoads(Land& land, const MapSide& mapSide)
{
    land.layRoad(mapSide.turned({8, 55, 99, 1}));
    land.layRoad(mapSide.turned({80, 56, 2, 9}));  // into the centre
    land.layRoad(mapSide.turned({66, 62, 30, 1}));
}

/// The goods in a new city's wharves. The last ones are farthest from the docks.
constexpr Commodities kFirstGoods[] = {
    Commodities::Wood,       Commodities::Stone,          Commodities::Water,    Commodities::Fish,
    Commodities::Clay,       Commodities::Iron,           Commodities::Pottery,  Commodities::Tunics,
    Commodities::Vegetables, Commodities::BasicFurniture, Commodities::Oil,      Commodities::Meat,
    Commodities::Bread,      Commodities::Furs,           Commodities::Utensils, Commodities::Salt,
    Commodities::Wine,       Commodities::Wool,           Commodities::Wheat,    Commodities::Linen,
    Commodities::Glassware,  Commodities::Togas,          Commodities::Honey,    Commodities::Marble,
};

void buildHarbour(Land& land)
{
    constexpr int kDockRank = 6;
    constexpr int kWharfRank = 3;
    for (int side = 0; side < 4; ++side) {
        const TileRect dock = MapSide(side).turned({58, 58, 8, 8});
        land.build(buildingTypes::Docks, dock.corner(), kDockRank);
    }
    // On each side of the city, two rows of wharves fill up from both docks towards the middle. Wharves that are left
    // when all goods have one stay empty.
    const Commodities* goods = kFirstGoods;
    for (int distance = 0; distance < 12; distance += 2)
        for (int side = 0; side < 4; ++side)
            for (const int x : {66 + distance, 94 - distance})
                for (const int row : {58, 60}) {
                    const TileRect wharf = MapSide(side).turned({x, row, 2, 2});
                    if (goods == std::end(kFirstGoods)) {
                        land.build(buildingTypes::Wharf_Empty, wharf.corner());
                        continue;
                    }
                    const buildingTypes type = getWharfFromCommodityType(*goods);
                    ++goods;
                    if (auto store = land.build(type, wharf.corner(), kWharfRank))
                        store->set_storedCommodities(getWharfCapacity(type, kWharfRank) / 2);
                }
}

void buildCentre(Land& land)
{
    using enum buildingTypes;
    land.layRoad({66, 72, 30, 1});
    land.layRoad({80, 65, 2, 11});
    land.layRoad({80, 85, 2, 12});
    land.layRoad({65, 80, 10, 2});
    land.layRoad({75, 75, 11, 1});
    land.layRoad({75, 85, 12, 1});
    land.layRoad({75, 76, 1, 9});
    land.layRoad({85, 73, 1, 12});
    land.layRoad({86, 73, 1, 19});
    land.layRoad({96, 72, 1, 20});
    land.layRoad({86, 91, 11, 1});

    constexpr struct {
        buildingTypes type;
        int x;
        int y;
        int rank;
    } kBuildings[] = {
        {Vavurod_column, 76, 76, 10},
        {Baths, 66, 66, 12},
        {Pantheon, 73, 66, 14},
        {Academy, 83, 66, 10},
        {Hospital, 90, 66, 2},
        {Court, 67, 74, 2},
        {SenateChamber, 67, 83, 10},
        {PaxRomana, 67, 90, 1},
        {CircusMaximum, 87, 73, 10},
        {CityWatch, 76, 87, 1},
        {CityWatch, 76, 92, 0},
        {CityWatch, 82, 87, 0},
        {CityWatch, 82, 92, 0},
        {Cistern, 87, 92, 1},
        {Cistern, 92, 92, 1},
        {Park, 74, 73, 2},
        {Park, 77, 73, 3},
        {Park, 83, 73, 1},
        {Park, 73, 78, 2},
        {Park, 73, 83, 1},
        {Park, 74, 88, 3},
        {Park, 74, 91, 1},
        {Park, 74, 94, 2},
    };
    for (const auto& [type, x, y, rank] : kBuildings)
        if (const auto built = land.build(type, {x, y}, rank)) cityWatchUpgraded(land.shard(), *built);
    land.grow({65, 65, 32, 32}, {.trees = 10, .scrub = 4});
}

/// Builds the arch through which a suburb's main road leaves the city.
void buildArch(Land& land, int plot)
{
    const int64_t shardID = land.shard().ShardID;
    land.layRoad(suburbToMap(shardID, plot, {12, 1, 1, 3}));
    const TileRect arch = suburbToMap(shardID, plot, {11, 4, 3, 3});
    land.build(buildingTypes::ExitArch, arch.corner());
}

void growWildLand(Land& land)
{
    for (int side = 0; side < 4; ++side)
        land.grow(MapSide(side).turned({1, 1, 153, 7}), {.rocks = 14, .trees = 22, .scrub = 8});
}

}

bool isFreePlot(const Shard& shard, int plot)
{
    return plot >= 1 && plot <= countPlots(shard.ShardID) && !shard.findBuilding(plot);  // the ID of its forum
}

int findFreePlot(const Shard& shard)
{
    for (int plot = 1; plot <= countPlots(shard.ShardID); ++plot)
        if (isFreePlot(shard, plot)) return plot;
    return 0;
}

void makeCity(Shard& shard)
{
    Land land(shard, uint32_t(shard.ShardID));
    land.clear();
    for (int side = 0; side < 4; ++side) layWater(land, MapSide(side));
    for (int side = 0; side < 4; ++side) layRoads(land, MapSide(side));
    buildHarbour(land);
    buildCentre(land);
    for (int plot = 1; plot <= countPlots(shard.ShardID); ++plot) {
        buildArch(land, plot);
        laySuburbGround(shard, plot);
    }
    growWildLand(land);
}
