#pragma once

#include "base/Find.h"
#include "model/actions/NewHome.h"
#include "model/city/Threats.h"
#include "model/city/Wharves.h"
#include "model/empire/EmpireFile.h"
#include "model/rules/Relocation.h"
#include "model/rules/TradeRules.h"
#include "world/citizens/Forces.h"
#include "world/homes/Newcomers.h"
#include "world/politics/Membership.h"
#include "world/tests/Records.h"
#include "world/tests/Time.h"
#include "world/tests/Visitor.h"

/// The main world and the newcomers' island.
struct BothWorlds {
    Worlds worlds{std::make_unique<Database>()};
    World mainWorld{worlds, WorldPlan(), loadEmpire(), kStart};
    World island{worlds, WorldPlan::island(), loadEmpire(WorldPlan::island()), kStart};
};

/// Anna among simulated neighbours, in a world with its complete map.
struct OneVisitor {
    World world{std::make_unique<Database>(), loadEmpire(), kStart};
    Visitor anna{world, "Anna"};

    /// Anna's record.
    Citizen& citizen() { return anna.citizen(); }
    Shard& city() { return world.firstCity(); }
};

/// Returns the IDs of the map's places for which `isWanted` returns true. Villages are left out.
template <class IsWanted> std::vector<int64_t> listPlaces(const World& world, IsWanted isWanted)
{
    std::vector<int64_t> places;
    for (const auto& [xyID, definition] : world.map.mapData)
        if (isWanted(definition.shardID)) places.push_back(definition.shardID);
    return places;
}

/// Returns the cities in provinces of this level.
inline std::vector<int64_t> listCities(const World& world, int provinceLevel)
{
    return listPlaces(world, [&](int64_t shardID) {
        return ShardIdentifier::isPlayerShard(shardID) && world.map.levelOf(shardID) == provinceLevel;
    });
}

/// Returns a city without players in a province of this level.
inline int64_t findEmptyCity(const World& world, int provinceLevel)
{
    for (const int64_t shardID : listCities(world, provinceLevel))
        if (!world.places.isInhabited(shardID) && shardID != world.firstShardID()) return shardID;
    return -1;
}

/// Returns an inhabited city other than the one where new players begin.
inline int64_t findForeignCity(const World& world)
{
    int64_t foreignCity = 0;
    for (const Place& place : world.places.places)
        if (!place.residents.empty() && place.shardID != world.firstShardID()) foreignCity = place.shardID;
    EXPECT_TRUE(foreignCity) << "there are simulated citizens in other cities";
    return foreignCity;
}

/// Founds an alliance of these players, the princeps first.
inline Alliance& foundAlliance(World& world, const std::string& name, const std::vector<int64_t>& members)
{
    const int32_t id = world.alliances.create(name).AllianceID;
    for (const int64_t userID : members) setAlliance(world, *world.citizens.find(userID), id);
    return *world.alliances.find(id);
}

/// Opens the newest file about the empire. Its number is one below that of the latest update.
inline EmpireFile::Parts openEmpireFile(World& world)
{
    const Bytes* file = world.file(EmpireFile::path(world.plan.worldID, world.updateID() - 1));
    const auto parts = file ? EmpireFile::open(*file) : std::nullopt;
    EXPECT_TRUE(parts);
    return parts.value_or(EmpireFile::Parts());
}

/// Returns a barbarian camp in the player's suburb.
inline Building findCamp(const Shard& city, int64_t userID)
{
    const auto camps = getBarbHutsInZone(city, city.getZone(city.findForumXYForUserID(userID)));
    EXPECT_FALSE(camps.empty()) << "no camp";
    return camps.back();
}

/// Gives a legion the troops of this rank, and its owner the researches.
inline void trainLegion(Citizen& owner, Legion& legion, int rank)
{
    Citizen officer = owner;
    officer.rank = rank;
    studyWar(officer);
    owner.researches = officer.researches;
    fillRanks(officer, legion);
}

/// Returns the first forum slot that the player could reserve in this city.
inline int findFreeSlot(const World& world, int64_t userID, int64_t cityShardID)
{
    const auto occupants = world.places.occupantsFor(userID, cityShardID, world.now());
    int slot = 0;
    while (contains(occupants, slot, &ShardOccupancyData::forumSlot)) ++slot;
    return slot;
}

/// Leaves as many of these goods in the city's wharves as fill this share of them.
inline void fillWharves(Shard& city, Commodities goods, double share)
{
    constexpr int kAll = 1'000'000;
    takeWharfGoods(city, goods, kAll);
    distributeWharfGoods(city, goods, int(getWharfCapacity(city, goods) * share) * kTenthsPerUnit);
}

constexpr int kSecondHome = kFirstHome + 1;

constexpr int64_t kStrangerID = 1;  // the userID of residents without a record

/// Adds strangers until the cities have this many residents, or no free plot.
inline void fillCities(World& world, const std::vector<int64_t>& cities,
                       int numResidents = ShardLayout::kNumPlayerSlots)
{
    for (const int64_t shardID : cities) {
        std::vector<ShardOccupancyData>& residents = world.places.at(shardID).residents;
        const int numWanted = std::min(numResidents, countPlots(shardID));
        while (int(residents.size()) < numWanted) residents.emplace_back().userID = kStrangerID;
    }
}
