/*
 * Derives one world's plan from another's and reads from a plan which IDs and which map belong to
 * its world. No function here keeps state or changes a plan: each computes its result anew, mostly
 * from worldID and system.
 */
#include "world/WorldPlan.h"

#include "base/Resources.h"
#include "base/Texts.h"

using namespace ShardIdentifier;

WorldPlan WorldPlan::islandOf(const WorldPlan& world)
{
    constexpr int kIslandOffset = 100;  // from a world's ID to that of its island
    // World 1 gets island 101 with the path /rpc/101, world 4 gets island 104.
    const int islandID = kIslandOffset + world.worldID;
    return {.worldID = islandID,
            .system = SYSTEM_TYPE_FEEDIN_LIVE,
            .name = "Insula Tironum",
            .mapName = "feedin1",
            .callPath = "/rpc/" + std::to_string(islandID)};
}

WorldPlan WorldPlan::island()
{
    const WorldPlan firstWorld{};
    return islandOf(firstWorld);
}

WorldPlan WorldPlan::next() const
{
    constexpr int kSecondWorldID = 4;  // numbers 2 and 3 stand for worlds with other rules
    // After world 1 comes 4, after 4 comes 5. Name, map and system start from the defaults, so
    // numerals don't pile up: world 4 is "Latium II", world 5 "Latium III". Only
    // firstProvinceLevel is taken over.
    WorldPlan plan{.worldID = worldID < kSecondWorldID ? kSecondWorldID : worldID + 1};
    const int number = plan.worldID - kSecondWorldID + 2;  // 2 = the second world
    plan.name += " " + ToRomanNumeral(number);
    plan.callPath = "/rpc/" + std::to_string(plan.worldID);
    plan.firstProvinceLevel = firstProvinceLevel;
    return plan;
}

std::pair<int64_t, int64_t> WorldPlan::placeIDs() const
{
    const auto lowestIDIn = [this](int world) { return createIdentifier(world, /*xyID=*/0, ShardType{}, system); };
    // The second value is excluded: the range of world 4 ends where that of world 5 begins.
    return {lowestIDIn(worldID), lowestIDIn(worldID + 1)};
}

std::pair<int64_t, int64_t> WorldPlan::playerIDs() const
{
    const int64_t first = encodeBaseUserID(worldID, system);
    constexpr int64_t kMaxPlayers = int64_t{1} << 32;
    return {first, first + kMaxPlayers};
}

std::optional<MapDefinition> WorldPlan::readMap(const Resources& resources, std::string* fault) const
{
    const MapDefinition::Options options{.feedin = isIsland(),
                                         .loadPolyInfo = false,  // the terrain is only needed for display
                                         .worldID = worldID};
    return MapDefinition::load(resources, mapName, options, fault);
}

MapDefinition loadEmpire(const WorldPlan& plan)
{
    return plan.readMap(Resources::ofProgram()).value_or(MapDefinition());
}
