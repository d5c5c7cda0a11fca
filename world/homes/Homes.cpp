/*
 * Finds cities and plots for players and tells how many are left. Whether there is room is judged
 * by counting occupants, reserved plots included; giveHome() and settleOn() then look at the
 * ground itself and leave the last word to moveIn(). An island and its main world are found
 * through their plans, because hasRoomForNewcomers() must weigh one against the other.
 */
#include "world/homes/Homes.h"

#include "base/Find.h"
#include "model/actions/Collectors.h"
#include "model/actions/NewHome.h"
#include "model/rules/Belongings.h"
#include "model/rules/EmpireMapEnums.h"
#include "model/rules/Explorers.h"
#include "model/rules/MapDistance.h"
#include "model/rules/ShardIdentifier.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"

#include <algorithm>

namespace {

/// Returns all cities of the homeland, or of the newcomers' island, nearest first.
std::vector<int64_t> listHomeland(const World& world)
{
    constexpr int kIslandsLevel = toInt(ProvinceZones::region0TutorialIsland);
    const int level = world.plan.isIsland() ? kIslandsLevel : world.plan.firstProvinceLevel;
    const int64_t firstCity = world.firstShardID();
    // The first city is in the list whatever its level, and the loop skips it so that it doesn't
    // appear twice.
    std::vector<int64_t> cities{firstCity};
    for (const MapDefinitionData& city : world.map.placesOf(ShardIdentifier::isPlayerShard))
        if (city.shardID != firstCity && city.provinceLevel == level) cities.push_back(city.shardID);
    // Cities at the same distance keep the order of the map, so the choice is the same each time.
    std::ranges::stable_sort(cities, {}, [&](int64_t shardID) { return getMapDistance(firstCity, shardID); });
    return cities;
}

/// Reserved plots count, too.
int countTakenPlots(const World& world, int64_t shardID)
{
    return int(world.places.occupantsFor(kNewcomer, shardID, world.now()).size());
}

/// On the island the client expects at most fifteen newcomers in a city.
bool hasRoom(const World& world, int64_t shardID)
{
    // With sixteen plots, a city on the island still has room when 14 are taken, since 14 < 15,
    // but not when 15 are.
    return countTakenPlots(world, shardID) < countPlots(shardID) - (world.plan.isIsland() ? 1 : 0);
}

}

int findPlotForNewcomer(const World& world, const Shard& city)
{
    const auto occupants = world.places.occupantsFor(kNewcomer, city.ShardID, world.now());
    for (int plot = 1; plot <= countPlots(city.ShardID); ++plot) {
        const auto isOfPlot = [&](const ShardOccupancyData& occupant) {
            return plotOfForumSlot(city.ShardID, occupant.forumSlot) == plot;
        };
        // The plot must be free on the ground and not be reserved. Plots count from 1, so 0 can
        // stand for none.
        if (isFreePlot(city, plot) && std::ranges::none_of(occupants, isOfPlot)) return plot;
    }
    return 0;
}

bool giveHome(World& world, Citizen& citizen)
{
    for (const int64_t shardID : listHomeland(world)) {
        // The count comes first, because visit() founds a city that is new. If the ground or
        // moveIn() refuses after all, the next city is tried.
        if (!hasRoom(world, shardID)) continue;
        City* city = world.visit(shardID);
        const int plot = city ? findPlotForNewcomer(world, city->shard) : 0;
        if (plot > 0 && moveIn(world, citizen, *city, plot, kFirstHome)) return true;
    }
    return false;
}

bool hasFreePlot(const World& world)
{
    // This founds no city and looks at no ground, so giveHome() can fail even after a yes.
    return std::ranges::any_of(listHomeland(world), [&](int64_t shardID) { return hasRoom(world, shardID); });
}

bool hasRoomForNewcomers(const World& world)
{
    const World* mainWorld = world.plan.isIsland() ? mainWorldOf(world) : &world;
    if (world.hasEnded() || (mainWorld && mainWorld->hasEnded())) return false;
    // An island without a main world has only its own plots to go by.
    if (!mainWorld) return hasFreePlot(world);
    const World* island = islandOf(*mainWorld);
    int numNewcomers = 0;  // on the island
    int numFreePlots = 0;  // in the main world
    if (island)
        for (const int64_t shardID : listHomeland(*island)) numNewcomers += countTakenPlots(*island, shardID);
    for (const int64_t shardID : listHomeland(*mainWorld))
        numFreePlots += std::max(0, countPlots(shardID) - countTakenPlots(*mainWorld, shardID));
    // Everyone on the island may want a plot in the main world later. With 40 free plots there, a
    // newcomer is admitted while the island has 39, but no longer when it has 40.
    return numFreePlots > numNewcomers && hasFreePlot(world);
}

bool hasEmptyCity(const World& world)
{
    // A city with nothing but a reserved plot doesn't count as empty.
    return std::ranges::any_of(listHomeland(world),
                               [&](int64_t shardID) { return countTakenPlots(world, shardID) == 0; });
}

bool isShortOfPlots(const World& world)
{
    int numPlots = 0;
    int numTaken = 0;
    for (const int64_t shardID : listHomeland(world)) {
        numPlots += countPlots(shardID);
        numTaken += countTakenPlots(world, shardID);
    }
    // Short means that less than a quarter is free. Of 100 plots, 25 free ones are enough, since 4
    // * 25 isn't below 100, but 24 aren't. The multiplication avoids rounding.
    return 4 * (numPlots - numTaken) < numPlots;
}

World* mainWorldOf(const World& island)
{
    const auto& worlds = island.worlds.all();
    // The plan of a main world leads to its island but not the other way round, so the worlds are
    // searched for one that leads here. There may be none.
    const auto* found = findWhere(worlds, [&](const World* world) {
        return !world->plan.isIsland() && WorldPlan::islandOf(world->plan).worldID == island.plan.worldID;
    });
    return found ? *found : nullptr;
}

World* islandOf(const World& mainWorld) { return mainWorld.worlds.find(WorldPlan::islandOf(mainWorld.plan).worldID); }

World* counterpartOf(const World& world) { return world.plan.isIsland() ? mainWorldOf(world) : islandOf(world); }

std::vector<int64_t> listOpenCities(const World& world, const Citizen& citizen)
{
    std::vector<int64_t> openCities;
    for (const MapDefinitionData& city : world.map.placesOf(ShardIdentifier::isPlayerShard)) {
        if (!hasRoom(world, city.shardID)) continue;
        // A city is open only if the player has a suburb to found there and the relocation fund
        // covers the cost.
        const PlayerCityData* suburb = findSuburbToFound(citizen, world.map, city.shardID);
        if (suburb && getFoundingCost(citizen, world.map, suburb->ID, city.shardID) <= citizen.relocationFund)
            openCities.push_back(city.shardID);
    }
    // The fullest cities come first, and equally full ones keep the order of the map.
    std::ranges::stable_sort(openCities, std::greater(),
                             [&](int64_t shardID) { return countTakenPlots(world, shardID); });
    // Cities that have evicted the player are left out if there are others. The client always needs a city to show.
    const auto closed = std::ranges::stable_partition(
        openCities, [&](int64_t shardID) { return evictionBlockEnd(citizen, shardID) <= world.now(); });
    // `closed` is the rear part of the list. With two open cities and one closed, the closed one
    // goes; if all are closed, it begins at the front and the list stays whole.
    const bool hasOthers = closed.begin() != openCities.begin();
    if (hasOthers) openCities.erase(closed.begin(), closed.end());
    return openCities;
}

bool settleOn(World& world, Citizen& citizen, int64_t cityShardID, int forumSlot, int cityID)
{
    City* city = world.visit(cityShardID);
    const int plot = plotOfForumSlot(cityShardID, forumSlot);
    // Tested before the old city is left, so that a refusal here costs the player nothing.
    // Reservations aren't looked at; emigrate() has checkPlotForNewcomer() do that beforehand.
    if (!city || !isFreePlot(city->shard, plot)) return false;
    PlayerCityData& suburb = *findSuburb(citizen, cityID);
    if (isFounded(suburb)) {
        leaveCity(world, citizen, cityID);
        // Only a move sets this time; founding a suburb for the first time leaves it alone.
        suburb.LastMove = world.now();
    }
    return moveIn(world, citizen, *city, plot, cityID);
}

std::vector<UserShardEntry> listHomes(World& world, const Citizen& citizen)
{
    std::vector<UserShardEntry> entries;
    for (const int64_t home : foundedCities(citizen)) {
        const City* city = world.cities.read(home);
        if (!city) continue;
        entries.push_back({.ShardID = home,
                           .thisPlayerID = toInt(city->shard.findPlayer(citizen.userID)),
                           .numExplorers = countCollectors(citizen, home),
                           .compound = MakeExplorers::maxCollectors(city->shard, citizen) > 0});
    }
    return entries;
}

int64_t findCityWithStore(World& world, const Citizen& citizen, int64_t shardID)
{
    const City* city = world.cities.read(shardID);
    // A city where the player has no home is replaced by homeOf(), so the result can differ from
    // the city asked for.
    return city && city->shard.isHomeOf(citizen.userID) ? shardID : homeOf(citizen);
}
