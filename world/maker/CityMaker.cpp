#include "world/maker/CityMaker.h"

#include "model/city/Threats.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/TradeRules.h"
#include "model/shard/Shard.h"
#include "world/maker/Quarter.h"
#include "world/war/Legions.h"

// The ground plan, seen from the north side (the other sides are turned copies):
//
//     y  1 …  7   wild land; the road out passes an arch
//     y  8 … 54   four suburbs of 24 × 47 tiles, each with a forum (3 × 3) at y 48 and a road along its middle
//     y 55        the ring road, joined to every forum
//     y 56, 57    water, from the edge of the map to the dock and on round the centre
//     y 58 … 61   wharves in two rows, with a dock (8 × 8) at either end
//     y 62        the quay road
//     y 63, 64    a moat, and behind it the public buildings

namespace {

constexpr int suburbsLeft[] = {8, 32, 56, 80};
constexpr int suburbWidth = 24, suburbHeight = 47;
constexpr int forumOffset = 11;  // from the suburb's left edge; the road runs through the forum's middle
constexpr int forumTop = 48;

/// A place's side of the city, and its number there from the left.
struct Side {
    int quarter, number;
};
Side sideOf(int place)
{
    const int quarter = (place - 1) / 4, number = (place - 1) % 4;
    return {quarter, quarter < 2 ? number : 3 - number};  // south and west count backwards
}

constexpr Plot wholeSuburb{0, 8, suburbWidth, suburbHeight};
constexpr Plot startingGround{5, 30, 15, 21};  // kept open for a settler's forum and first buildings
constexpr Plot campGrounds[] = {{2, 9, 5, 5}, {17, 9, 5, 5}, {16, 18, 5, 5}};  // the last one is the nearest
/// On the newcomers' island the guide builds along the ring road, and his hut stands nearer.
constexpr Plot guidesGround{10, 51, 12, 4}, guidesCampGround{16, 29, 5, 5};
constexpr int firstHarvest = 8'000;  // thousandths of a unit that wait in a new suburb's well and fishery

void layWater(Land& land, const Quarter& quarter)
{
    for (const Plot& plot : {Plot{1, 56, 105, 2}, Plot{66, 63, 30, 2}}) land.fill(quarter(plot), logicType::River);
    land.fill(quarter({65, 65, 1, 1}), logicType::River);  // joins the moat round the corner
}

void layRoads(Land& land, const Quarter& quarter)
{
    land.road(quarter({8, 55, 99, 1}));
    land.road(quarter({80, 56, 2, 9}));  // into the centre
    land.road(quarter({66, 62, 30, 1}));
    for (const int left : suburbsLeft) {
        const int x = left + forumOffset + 1;
        land.road(quarter({x, 7, 1, 48}));  // through the place where a forum will stand
        land.road(quarter({x, 1, 1, 3}));
    }
}

/// What the city has in store when the first settlers come; the last of these wharves lie farthest from the docks.
constexpr Commodities firstGoods[] = {
    Commodities::Wood,       Commodities::Stone,          Commodities::Water,    Commodities::Fish,
    Commodities::Clay,       Commodities::Iron,           Commodities::Pottery,  Commodities::Tunics,
    Commodities::Vegetables, Commodities::BasicFurniture, Commodities::Oil,      Commodities::Meat,
    Commodities::Bread,      Commodities::Furs,           Commodities::Utensils, Commodities::Salt,
    Commodities::Wine,       Commodities::Wool,           Commodities::Wheat,    Commodities::Linen,
    Commodities::Glassware,  Commodities::Togas,          Commodities::Honey,    Commodities::Marble,
};

void buildHarbour(Land& land)
{
    constexpr int dockRank = 6, wharfRank = 3;
    for (int side = 0; side < 4; ++side) {
        const Plot dock = Quarter(side)({58, 58, 8, 8});
        land.build(buildingTypes::Docks, dock.x, dock.y, dockRank);
    }
    // From both docks towards the middle, in two rows.
    const Commodities* goods = firstGoods;
    for (int step = 0; step < 6; ++step)
        for (int side = 0; side < 4; ++side)
            for (const int x : {66 + 2 * step, 94 - 2 * step})
                for (const int row : {58, 60}) {
                    const Plot wharf = Quarter(side)({x, row, 2, 2});
                    if (goods == std::end(firstGoods)) {
                        land.build(buildingTypes::Wharf_Empty, wharf.x, wharf.y);
                        continue;
                    }
                    const buildingTypes type = getWharfFromCommodityType(*goods++);
                    if (auto store = land.build(type, wharf.x, wharf.y, wharfRank))
                        store->set_storedCommodities(getWharfCapacity(type, wharfRank) / 2);
                }
}

void buildCentre(Land& land)
{
    using enum buildingTypes;
    land.road({66, 72, 30, 1});
    land.road({80, 65, 2, 11});
    land.road({80, 85, 2, 12});
    land.road({65, 80, 10, 2});
    land.road({75, 75, 11, 1});
    land.road({75, 85, 12, 1});
    land.road({75, 76, 1, 9});
    land.road({85, 73, 1, 12});
    land.road({86, 73, 1, 19});
    land.road({96, 72, 1, 20});
    land.road({86, 91, 11, 1});

    const struct {
        buildingTypes type;
        int x, y, rank;
    } buildings[] = {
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
    for (const auto& [type, x, y, rank] : buildings)
        if (const auto built = land.build(type, x, y, rank); built && type == CityWatch && rank > 0)
            cityWatchUpgraded(land.shard(), *built);
    land.grow({65, 65, 32, 32}, 0, 10, 4);
}

void buildArches(Land& land)
{
    for (int place = 1; place <= 16; ++place) {
        const Plot arch = suburbOf(place, {forumOffset, 4, 3, 3});
        land.build(buildingTypes::ExitArch, arch.x, arch.y);
    }
}

void plantSuburb(Land& land, int place)
{
    const Plot suburb = suburbOf(place, wholeSuburb);
    // Ground that must stay open is taken while the rest grows. Star stands for it: nothing else uses that type.
    std::vector<Plot> kept{suburbOf(place, startingGround)};
    for (const Plot& ground : campGrounds) kept.push_back(suburbOf(place, ground));
    if (ShardIdentifier::isFeedInShard(land.shard().ShardID))
        for (const Plot& ground : {guidesGround, guidesCampGround}) kept.push_back(suburbOf(place, ground));
    const auto exchange = [&](logicType from, logicType to) {
        for (const Plot& plot : kept)
            for (int y = plot.y; y < plot.y + plot.height; ++y)
                for (int x = plot.x; x < plot.x + plot.width; ++x)
                    if (land.shard().tile(x, y).type() == from) land.shard().tile(x, y).set_type(to);
    };
    exchange(logicType::Grass, logicType::Star);

    const struct {
        logicType kind;
        int x, y, deposits;
    } groves[] = {
        {logicType::Iron, 14, 24, 1},  {logicType::Iron, 8, 17, 1},   {logicType::Iron, 20, 15, 1},
        {logicType::Clay, 2, 34, 1},   {logicType::Clay, 8, 25, 1},   {logicType::Clay, 21, 23, 1},
        {logicType::Clay, 2, 45, 1},   {logicType::Stone, 20, 33, 3}, {logicType::Stone, 3, 27, 4},
        {logicType::Stone, 15, 11, 3}, {logicType::Wood, 3, 20, 10},  {logicType::Wood, 18, 12, 12},
        {logicType::Wood, 6, 11, 14},  {logicType::Wood, 21, 27, 8},  {logicType::Wood, 1, 40, 7},
        {logicType::Wood, 21, 42, 8},  {logicType::Wood, 21, 50, 4},  {logicType::Wood, 1, 50, 4},
    };
    for (const auto& [kind, x, y, deposits] : groves) {
        const Plot start = suburbOf(place, {x + land.random(3) - 1, y + land.random(5) - 2, 2, 2});
        land.addGrove(start.x, start.y, kind, deposits, suburb);
    }
    for (int rock = 0; rock < 4; ++rock)
        land.addRock(suburb.x + land.random(suburb.width - 2), suburb.y + land.random(suburb.height - 2),
                     1 + land.random(2));
    land.grow(suburb, 0, 1, 4);
    exchange(logicType::Star, logicType::Grass);
}

void growWildLand(Land& land)
{
    for (int side = 0; side < 4; ++side) land.grow(Quarter(side)({1, 1, 153, 7}), 14, 22, 8);
}

}

Plot suburbOf(int place, Plot plot)
{
    const auto [quarter, number] = sideOf(place);
    plot.x += suburbsLeft[number];
    return Quarter(quarter)(plot);
}

IPoint forumTile(int place)
{
    const Plot forum = suburbOf(place, {forumOffset, forumTop, 3, 3});
    return {forum.x, forum.y};
}

int findFreePlace(const Shard& shard)
{
    for (int place = 1; place <= ShardLayout::numPlayerSlots; ++place)
        if (!shard.getBuildingPtr(place)->exists()) return place;
    return 0;
}

void makeCity(Shard& shard)
{
    Land land(shard, uint32_t(shard.ShardID));
    land.clear();
    for (int side = 0; side < 4; ++side) layWater(land, Quarter(side));
    for (int side = 0; side < 4; ++side) layRoads(land, Quarter(side));
    buildHarbour(land);
    buildCentre(land);
    buildArches(land);
    for (int place = 1; place <= 16; ++place) plantSuburb(land, place);
    growWildLand(land);
}

std::optional<Suburb> settle(Shard& shard, int place, const Settler& settler)
{
    auto forum = shard.getBuildingPtr(place);
    auto resources = shard.getShardResourcePtr(place);
    if (!resources || forum->exists()) return {};
    Land land(shard, uint32_t(settler.userID));
    const PlayerID owner{int16_t(place)};

    const IPoint at = forumTile(place);
    land.build(*forum, buildingTypes::Forum_1, at.x, at.y, 0, owner);
    shard.setPlayerZoneMapping(getOwnerDataXY(shard.ShardID, at.x, at.y, shard.provinceLevel), owner);

    resources->Clear();
    resources->set_SR8_UserID(settler.userID);
    resources->set_SR80_Username(settler.name);
    resources->set_SR2_Rank(int16_t(settler.rank));
    resources->set_SR4_AllianceID(settler.allianceID);
    resources->set_SR5_LastActivityTime(shard.gameTick());
    if (!settler.bringsAll)
        for (const auto& [kind, amount] : {std::pair(Commodities::Wood, 1000),
                                           {Commodities::Stone, 200},
                                           {Commodities::Clay, 100},
                                           {Commodities::Iron, 50}})
            resources->setCommodity(kind, amount);

    // Along the road out, nearest first.
    const auto build = [&](buildingTypes type, int x, int y, int rank = 1) {
        const int size = getBuildingSize(type);
        const Plot plot = suburbOf(place, {x, y, size, size});
        auto building = land.isOpen(plot) ? land.build(type, plot.x, plot.y, rank, owner) : std::nullopt;
        if (building && isHouse(type)) building->set_B1_GotRoadRoute(true);
        return building ? building->buildingID : 0;
    };
    Suburb suburb;
    suburb.forumID = place;
    if (!settler.bringsAll) {
        const int houses = settler.hasGuide ? 0 : std::min(settler.houses, 4);
        for (int i = 0; i < houses; ++i) build(buildingTypes::House_Hovel_1, i % 2 ? 13 : 9, i < 2 ? 44 : 41, 0);
        for (const auto& [type, x] : {std::pair(buildingTypes::Well, 10), {buildingTypes::FishFarm, 13}})
            if (auto maker = settler.hasGuide ? std::nullopt : shard.getBuildingPtr(build(type, x, 38)))
                maker->set_storedCommodities(firstHarvest);
        suburb.barracksID = build(buildingTypes::Barracks, 9, 33);
        const Plot parade = suburbOf(place, settler.hasGuide ? Plot{10, 47, 1, 1} : Plot{14, 34, 1, 1});
        suburb.legionEntityID = setUpMarker(shard, {parade.x, parade.y}, owner);
    }
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    for (const Plot& usual : campGrounds) {
        const bool isNearest = &usual == &std::end(campGrounds)[-1];
        const Plot& ground = isNearest && settler.hasGuide ? guidesCampGround : usual;
        suburb.barbarianCampID = build(buildingTypes::BarbHall1, ground.x + 1, ground.y + 1);
        auto camp = shard.getBuildingPtr(suburb.barbarianCampID);
        if (!camp) continue;
        camp->set_Player(PlayerID::Nobody);
        camp->set_turnedOn(false);  // quiet until somebody wakes it
        camp->set_B4_ArmyID(firstCampArmy);
    }
    if (settler.hasGuide) layGuidesGround(shard, place, suburb.legionEntityID);
    return suburb;
}
