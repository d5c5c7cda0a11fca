/*
 * Weighs the tiles of the player's suburb as sites for a building and returns the best one, with
 * the road to it already laid. prepare() drives this: it refreshes the list of houses, lets
 * findRoads() work out how many new road tiles separate each tile from the forum, has findSite()
 * compare the candidates through worthOf(), and then orders the road. The helpers read m_houses,
 * m_newRoads and m_previousTile as the last prepare() left them, so they must not run before it.
 * findObstacles() is the fallback for when no site is free: it picks the buildings whose removal
 * costs least.
 */
#include "tools/economy/Ground.h"

#include "base/Find.h"
#include "model/actions/ManageRoad.h"
#include "model/actions/Placement.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/rules/Services.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <climits>
#include <deque>
#include <map>

namespace {

// Also the starting value of the smallest loss in findObstacles(), so a place whose loss reaches
// it is never chosen.
constexpr int kUnreachable = 9999;

// Weights for choosing a place. The unit is a tile of distance from the middle of the houses.
constexpr double kCostOfRoad = 2;              // for each new tile
// Against kCostOfRoad, one more house reached justifies 10 new road tiles, and a favoured house
// 100.
constexpr double kWorthOfHouse = 20;           // for each house that a service reaches
constexpr int kFavouredHouse = 10;             // counts as this many houses
constexpr double kSpaceForHouses = 14;         // workshops stay this far from the middle of the houses
constexpr double kServiceDistanceCost = 0.1;   // for each tile from a service to a house, added up for all houses
constexpr double kWorkshopDistanceCost = 0.2;  // for each tile from a workshop to the middle of the houses

}

// The suburb's tiles are gathered once, here, while roads and houses are read again on each
// prepare().
Ground::Ground(SimulatedPlayer& player) : m_player(player)
{
    const Shard& city = player.city();
    IPoint sum(0, 0);
    for (const IPoint tile : allTiles())
        if (city.getOwnerDataXY(tile) == player.number()) {
            m_tiles.push_back(tile);
            sum = sum + tile;
        }
    // Avoids a division by zero if the player owns no tile.
    const int count = std::max(1, int(m_tiles.size()));
    const IPoint forum = city.findForumXYForUserID(player.userID);
    // Halfway between the average of the player's tiles and the forum, in whole tiles.
    m_houseCentre = (sum / count + forum) / 2;
}

/// Finds the shortest ways from the forum to all tiles, over existing roads and new ones.
void Ground::findRoads()
{
    const Shard& city = m_player.city();
    // Both arrays start afresh on each call, because roads and buildings may have changed since
    // the last one.
    m_newRoads.assign(ShardLayout::kNumTiles, kUnreachable);
    m_previousTile.assign(m_newRoads.size(), {});
    std::deque<IPoint> open;
    const IPoint forum = city.findForumXYForUserID(m_player.userID);
    for (const IPoint tile : ringAround(forum, getBuildingSize(buildingTypes::Forum)))
        if (city.tile(tile).isPlayersRoad()) {
            // The search starts from the existing roads that touch the forum, at no cost. If there
            // are none, every tile stays unreachable.
            m_newRoads[tileIndexOf(tile)] = 0;
            open.push_back(tile);
        }
    while (!open.empty()) {
        const IPoint position = open.front();
        open.pop_front();
        for (const Dircs direction : kMainDirections) {
            const IPoint next = position + stepOf(direction);
            if (!Shard::isOnMap(next) || city.getOwnerDataXY(next) != m_player.number()) continue;
            const bool isRoad = city.tile(next).isPlayersRoad();
            // A tile that is no road yet counts as passable only if the player could lay a road on
            // it now.
            if (!isRoad && testRoadPlacement(city, m_player.citizen(), next) != PlacementErrors::NoError) continue;
            const int newRoads = m_newRoads[tileIndexOf(position)] + (isRoad ? 0 : 1);
            // Only a strictly smaller number is taken, so a tile can be improved and queued again,
            // but the search still ends.
            if (newRoads >= m_newRoads[tileIndexOf(next)]) continue;
            m_newRoads[tileIndexOf(next)] = newRoads;
            m_previousTile[tileIndexOf(next)] = position;
            // Tiles that cost no new road come first, so that each tile is reached with the fewest.
            if (isRoad) open.push_front(next);
            else open.push_back(next);
        }
    }
}

std::vector<IPoint> Ground::traceRoad(IPoint from) const
{
    std::vector<IPoint> road;
    // Walks back towards the forum until no new road is needed. For a way of existing road (0),
    // grass (1), existing road (1), grass (2), it returns the two grass tiles, the farthest first.
    // `from` must be reachable, since an unreachable tile has no previous one to follow.
    for (IPoint tile = from; m_newRoads[tileIndexOf(tile)] > 0; tile = m_previousTile[tileIndexOf(tile)])
        if (!m_player.city().tile(tile).isPlayersRoad()) road.push_back(tile);
    return road;
}

/// Returns the number of houses that a service would reach; a favoured one counts as several.
int Ground::rateReach(buildingTypes type, IPoint position) const
{
    const auto reached = calcHousesForService(m_player.city(), type, m_player.number(), position).houseIDs;
    int worth = 0;
    // Relies on m_houses, which prepare() fills.
    for (const Building& house : m_houses)
        if (contains(reached, house.buildingID)) worth += m_favoured.contains(house.buildingID) ? kFavouredHouse : 1;
    return worth;
}

// Higher is better, and the result is usually negative, so only comparisons between sites of the
// same type mean anything. A house 5 tiles from the middle that needs 3 new road tiles gets -6 - 5
// = -11.
double Ground::worthOf(buildingTypes type, IPoint position, int newRoads) const
{
    const int size = getBuildingSize(type);
    const IPoint middle = centreOf(position, size);
    double worth = -kCostOfRoad * newRoads;
    if (isHouse(type)) return worth - IPoint::Distance(middle, m_houseCentre);
    const bool isService = isServiceBuilding(type);
    if (isService) {
        worth += kWorthOfHouse * rateReach(type, position);
        // Counts houses out of reach too, so that of two sites with equal reach the more central
        // one wins.
        for (const Building& house : m_houses) worth -= kServiceDistanceCost * IPoint::Distance(middle, tileOf(house));
    }
    // Buildings that need no road should stay away from roads.
    if (!DoesBuildingNeedRoadRoute(type))
        for (const IPoint tile : ringAround(position, size)) worth -= m_player.city().tile(tile).isPlayersRoad();
    if (isService) return worth;
    const double fromHouseCentre = IPoint::Distance(middle, m_houseCentre);
    // The best distance is exactly kSpaceForHouses. Without new roads, a workshop 10 tiles away
    // gets -4 - 2 = -6, one 14 tiles away -2.8, and one 20 tiles away -4.
    return worth - std::max(0.0, kSpaceForHouses - fromHouseCentre) - kWorkshopDistanceCost * fromHouseCentre;
}

std::optional<Ground::Site> Ground::findSite(buildingTypes type, int movedBuildingID)
{
    const Shard& city = m_player.city();
    const int size = getBuildingSize(type);
    std::optional<Site> best;
    for (const IPoint position : m_tiles) {
        if (testPlacement(city, m_player.citizen(), type, position, movedBuildingID) != PlacementErrors::NoError)
            continue;
        int newRoads = 0;
        std::vector<IPoint> road;
        if (DoesBuildingNeedRoadRoute(type)) {
            const auto ring = ringAround(position, size);
            const IPoint* nearest = findNearest(ring, kUnreachable, [&](IPoint tile) {
                // The ring around a site at the edge can leave the map, where m_newRoads has no
                // entry.
                return Shard::isOnMap(tile) ? m_newRoads[tileIndexOf(tile)] : kUnreachable;
            });
            if (!nearest) continue;
            newRoads = m_newRoads[tileIndexOf(*nearest)];
            road = traceRoad(*nearest);
            const TileRect ground(position, size);
            // findRoads() treats the site's own ground as free, so the way to it may cross the
            // tiles that the building is about to cover.
            if (std::ranges::any_of(road, [&](IPoint tile) { return ground.contains(tile); })) continue;
        }
        const double worth = worthOf(type, position, newRoads);
        // On equal worth, the earlier tile in m_tiles stays.
        if (!best || worth > best->worth) best = Site{position, std::move(road), worth};
    }
    return best;
}

std::optional<IPoint> Ground::prepare(buildingTypes type, int movedBuildingID)
{
    m_houses = allWhere(m_player.buildings(), [](const Building& building) { return isHouse(building.Type()); });
    // Reset before any return, so that a value above 0 always belongs to this call.
    m_stoneForMissingRoad = 0;
    findRoads();
    const auto site = findSite(type, movedBuildingID);
    if (!site) return {};
    if (movedBuildingID > 0 && isServiceBuilding(type)) {
        const auto service = m_player.city().getBuildingPtr(movedBuildingID);
        // A service moves only for a strictly better reach, which keeps it from wandering between
        // equal places. This is tested before the road is laid, so a rejected move costs no stone.
        const bool isBetter = rateReach(type, site->position) > rateReach(type, tileOf(*service));
        if (!isBetter) return {};
    }
    if (!site->road.empty()) {
        if (!m_player.act<ManageRoad>({.logic = logicType::Road1, .batch = ManageRoad::batchOf(site->road)})) {
            // Lets the caller tell a road that was refused from a lack of sites: the first may
            // succeed once there is more stone, the second won't.
            m_stoneForMissingRoad = ManageRoad::priceOf(m_player.city(), m_player.citizen(), int(site->road.size()));
            return {};
        }
    }
    return site->position;
}

std::vector<Building> Ground::findObstacles(buildingTypes type, int movedBuildingID)
{
    const Shard& city = m_player.city();
    std::vector<Building> best;
    int leastLoss = kUnreachable;
    for (const IPoint position : m_tiles) {
        std::map<int, Building> obstacles;
        bool isPossible = true;
        for (const IPoint tile : squareOf(position, getBuildingSize(type))) {
            const auto building = buildingOn(city, tile);
            // The building to be moved leaves its own tiles, so they count as free.
            if (building && building->buildingID == movedBuildingID) continue;
            // Apart from producers and services, only grass will do: a road, scrub or another
            // house on any tile rules the place out.
            isPossible = city.getOwnerDataXY(tile) == m_player.number() &&
                         (building ? makesGoods(building->Type()) || isServiceBuilding(building->Type())
                                   : typeAt(city, tile) == logicType::Grass);
            if (!isPossible) break;
            // Keyed by ID, so a building that covers several of the tiles is counted once.
            if (building) obstacles.emplace(building->buildingID, *building);
        }
        // prepare() has rejected the places without obstacles, because no road leads there.
        if (!isPossible || obstacles.empty()) continue;
        int loss = 0;
        constexpr int kLossOfBuilding = 5;  // in levels; the building's own level is added
        // The fixed part favours few removals: two buildings of rank 1 cost 12, a single one of
        // rank 6 only 11.
        for (const auto& [id, building] : obstacles) loss += kLossOfBuilding + building.buildingUpgradeRank();
        if (loss >= leastLoss) continue;
        leastLoss = loss;
        best = partOfEach(obstacles, &std::pair<const int, Building>::second);
    }
    return best;
}

std::optional<IPoint> Ground::findScrub() const
{
    const auto scrub = scrubOf(m_player.city(), m_player.number());
    const IPoint* nearest =
        findNearest(scrub, INT_MAX, [&](IPoint tile) { return distanceSquared(tile, m_houseCentre); });
    // Copies the tile, because `nearest` points into the local list.
    return nearest ? std::optional(*nearest) : std::nullopt;
}

int Ground::countFreeTiles() const
{
    return int(std::ranges::count_if(
        m_tiles, [&](IPoint position) { return m_player.city().tile(position).type() == logicType::Grass; }));
}
