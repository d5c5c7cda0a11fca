#include "model/actions/Placement.h"
#include "model/city/BuildingPlacement.h"
#include "model/rules/Buildings.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"
#include "world/maker/CityMaker.h"
#include "world/maker/Quarter.h"
#include "world/war/Legions.h"

#include <algorithm>

static constexpr int kFirstHarvest = 8'000;  // thousandths of a unit that wait in a new suburb's well and fishery

/// Removes the previous resident from the neighbours' lists of collections. The neighbours are rewarded for these
/// collections until then.
static void forgetCollector(Shard& shard, int forumID)
{
    for (int id = 1; id <= ShardLayout::kNumPlayerSlots; ++id) {
        ShardResources neighbour = *shard.getShardResourcePtr(id);
        const int collectionIndex = getCollectionDataOffsetFromForumID(neighbour, forumID);
        if (collectionIndex < 0) continue;
        neighbour.set_SR4_CollectionData(collectionIndex, 0);
        neighbour.set_SR2_YesterdaysCollectionData(collectionIndex, 0);
    }
}

std::optional<Suburb> settle(Shard& shard, int place, const Settler& settler)
{
    auto forum = shard.getBuildingPtr(place);
    auto resources = shard.getShardResourcePtr(place);
    if (!resources || forum->exists()) return {};
    laySuburb(shard, place);  // restores the original ground
    const auto seed = uint32_t(settler.userID);
    Land land(shard, seed);
    const PlayerID owner{int16_t(place)};

    const IPoint tile = forumTile(shard.ShardID, place);
    land.build(*forum, buildingTypes::Forum_1, tile.x, tile.y, 0, owner);
    shard.setPlayerZoneMapping(getOwnerDataXY(shard.ShardID, tile.x, tile.y, shard.provinceLevel), owner);

    resources->Clear();
    forgetCollector(shard, place);
    resources->set_SR8_UserID(settler.userID);
    resources->set_SR80_Username(settler.name);
    resources->set_SR2_Rank(int16_t(settler.rank));
    resources->set_SR4_AllianceID(settler.allianceID);
    resources->set_SR5_LastActivityTime(shard.gameTick());
    if (!settler.bringsOwnBuildings)
        for (const auto& [kind, amount] : {std::pair(Commodities::Wood, 1000),
                                           {Commodities::Stone, 200},
                                           {Commodities::Clay, 100},
                                           {Commodities::Iron, 50}})
            resources->setCommodity(kind, amount);

    // Returns the building's ID, or 0 when something is in the way.
    const auto build = [&](buildingTypes type, int x, int y, int rank = 1) {
        const int size = getBuildingSize(type);
        const Plot plot = suburbOf(shard.ShardID, place, {x, y, size, size});
        auto building = land.isOpen(plot) ? land.build(type, plot.x, plot.y, rank, owner) : std::nullopt;
        if (!building) return 0;
        clearOfLegions(shard, plot.x, plot.y, size);
        building->set_B1_GotRoadRoute(isHouse(type));
        return building->buildingID;
    };
    Suburb suburb{.forumID = place};
    if (!settler.bringsOwnBuildings) {
        // Along the road out, nearest to the forum first.
        constexpr IPoint kHouses[] = {{9, 44}, {13, 44}, {9, 41}, {13, 41}};
        if (!settler.hasGuide) {
            for (int house = 0; house < std::min<int>(settler.houses, std::size(kHouses)); ++house)
                build(buildingTypes::House_Hovel_1, kHouses[house].x, kHouses[house].y, 0);
            for (const auto& [type, x] : {std::pair(buildingTypes::Well, 10), {buildingTypes::FishFarm, 13}})
                if (auto producer = shard.getBuildingPtr(build(type, x, 38)))
                    producer->set_storedCommodities(kFirstHarvest);
        }
        suburb.barracksID = build(buildingTypes::Barracks, 9, 33);
        const Plot legionsTile = suburbOf(shard.ShardID, place, {14, 34, 1, 1});
        suburb.legionEntityID = setUpMarker(shard, {legionsTile.x, legionsTile.y}, owner);
    }
    shard.variables().set_VAR1_HouseConnectionsRecalc(true);
    std::vector<Plot> campGrounds(std::begin(kCampGrounds), std::end(kCampGrounds));
    if (settler.hasGuide) campGrounds.back() = kGuidesCampGround;
    for (const Plot& ground : campGrounds) {
        // The last camp remains here, the nearest to the forum.
        suburb.barbarianCampID = build(buildingTypes::BarbHall1, ground.x + 1, ground.y + 1);
        auto camp = shard.getBuildingPtr(suburb.barbarianCampID);
        if (!camp) continue;
        camp->set_Player(PlayerID::Nobody);
        camp->set_turnedOn(false);  // quiet until a player wakes it
        camp->set_B4_ArmyID(kFirstCampArmy);
    }
    if (settler.hasGuide) layGuidesGround(shard, place, suburb.legionEntityID);
    return suburb;
}
