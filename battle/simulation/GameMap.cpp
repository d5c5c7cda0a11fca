/*
 * Holds the battlefield as layers with one entry per cell, plus a layer of heights with one entry
 * per corner. setupLayers() has to run first, because it resets the claims and lays the rocks;
 * buildings are then entered and removed on top of them. generateNoGoZones() takes a snapshot of
 * where attackers may be placed, which isFreeForAttackers() reads. The claim functions look for a
 * place beside a target and compare the stored ticks with `tick`, so claims lapse without being
 * deleted.
 */
#include "battle/simulation/GameMap.h"

#include "base/ValueAt.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "battle/simulation/CombatRand.h"
#include "battle/simulation/Simulation.h"

#include <algorithm>

namespace battle {
namespace {

constexpr int kNeverClaimed = -2;  // -1 would count as claimed in tick 0

// The cells around a single cell, and around the upper left cell of a 2 × 2 building, in the order in which they are
// tried.
constexpr Cell kClaimOffsets1[] = {{0, 1}, {1, 1}, {-1, 1}, {1, 0}, {-1, 0}, {0, -1}, {1, -1}, {-1, -1}};
// Eight of the twelve cells around the building are listed; the second cell of each side, such as
// (1, 2), is left out.
constexpr Cell kClaimOffsets2[] = {{0, 2}, {2, 2}, {-1, 2}, {2, 0}, {-1, 0}, {0, -1}, {2, -1}, {-1, -1}};

}

void GameMap::setupLayers(std::span<const uint8_t> rocks)
{
    logicLayer.fill(Ground::Open);
    buildingLayer.fill(0);
    claimAttackerLayer.fill(kNeverClaimed);
    claimDefenderLayer.fill(kNeverClaimed);

    for (const auto& [left, top, size, isTree] : SBattleMapDefinitions::readObstacles(rocks))
        for (const Cell cell : squareOf({left, top}, size))
            if (onMap(cell)) logicLayer[indexOf(cell)] = Ground::Rock;

    // The corners at the map's edge have the height 0, the next ones form a rim, and all others are slightly uneven, in
    // the same way on every battlefield. Heights are in tenths of a cell.
    constexpr int kSeed = 983'475'982;
    // Inner corners draw a number in row order, and those of the two outer rings draw none.
    // Changing the loop order or the rings would shift the heights of the corners that follow.
    CombatRand chance(kSeed);
    const auto onRing = [](int x, int y, int ring) {
        return x == ring || y == ring || x == kMapSize - ring || y == kMapSize - ring;
    };
    const auto heightAt = [&](int x, int y) {
        if (onRing(x, y, 0)) return 0;
        return onRing(x, y, 1) ? 12 : chance.Next(10, 12);
    };
    for (int y = 0; y < kCorners; ++y)
        for (int x = 0; x < kCorners; ++x) heightLayer[x + y * kCorners] = uint8_t(heightAt(x, y));
}

float GameMap::getMapHeight(int xPos, int yPos) const
{
    return float(valueAt(heightLayer, xPos + yPos * kCorners)) / 10;
}

float GameMap::getMapMaxHeight(int xPos, int yPos, int size) const
{
    uint8_t highest = 0;
    // Both ends are included because a building has one more corner than cells per side: size 2 at
    // x = 5 touches the corners 5, 6 and 7.
    for (int y = yPos; y <= std::min(yPos + size, kMapSize); ++y)
        for (int x = xPos; x <= std::min(xPos + size, kMapSize); ++x)
            highest = std::max(highest, heightLayer[x + y * kCorners]);
    return float(highest) / 10;
}

bool GameMap::isFreeLogic(int xPos, int yPos, int width, int height) const
{
    for (int y = yPos; y < yPos + height; ++y)
        for (int x = xPos; x < xPos + width; ++x)
            if (!onMap(x, y) || getLogic(x, y) != Ground::Open) return false;
    return true;
}

void GameMap::addBuildingToMap(int thisBuilding, int xPos, int yPos, int size, bool obs)
{
    for (const Cell cell : squareOf({xPos, yPos}, size)) {
        if (!onMap(cell)) continue;
        buildingLayer[indexOf(cell)] = int16_t(thisBuilding);
        Ground& ground = logicLayer[indexOf(cell)];
        // Rock stays rock even under a building, so that removeBuildingFromMap() can tell which
        // cells to open again.
        if (ground == Ground::Open) ground = obs ? Ground::SiegeEngine : Ground::Building;
    }
}

void GameMap::removeBuildingFromMap(int xPos, int yPos, int size)
{
    // Clears the square without asking whose it is, so position and size must be those with which
    // the building was added.
    for (const Cell cell : squareOf({xPos, yPos}, size)) {
        if (!onMap(cell)) continue;
        buildingLayer[indexOf(cell)] = 0;
        Ground& ground = logicLayer[indexOf(cell)];
        if (ground != Ground::Rock) ground = Ground::Open;
    }
}

/// Affects at most two cells on each side, regardless of the radius.
void GameMap::sabotageAllBuildingsInRadius(float mapX, float mapY, float radius, int sabotageDuration)
{
    const Cell centre = cellOf(mapX, mapY);
    const auto reaches = [&](int cornerX, int cornerY) {
        // A cell is reached if one of its corners is nearer than the radius. From the middle of a
        // cell, its own corners are about 0.71 away, so a radius of 0.7 misses it and 0.8 reaches
        // it.
        return getDistanceSquared(mapX, mapY, float(cornerX), float(cornerY)) < radius * radius;
    };
    for (int y = std::max(0, centre.y - 2); y <= std::min(kMapSize - 1, centre.y + 2); ++y)
        for (int x = std::max(0, centre.x - 2); x <= std::min(kMapSize - 1, centre.x + 2); ++x) {
            const Ground ground = getLogic(x, y);
            if (ground != Ground::Building && ground != Ground::SiegeEngine) continue;
            if (reaches(x, y) || reaches(x + 1, y) || reaches(x, y + 1) || reaches(x + 1, y + 1))
                battleParent.buildingManager.setSabotage(getBuilding(x, y), sabotageDuration);
        }
}

void GameMap::generateNoGoZones(std::optional<Cell> chief)
{
    // Spreads from the chief in the four straight directions, so a diagonal gap between rocks
    // doesn't connect two areas. Buildings don't stop it, but their cells aren't placeable
    // themselves. Cells are marked when they are added to the list, which keeps them from being
    // added twice.
    std::array<bool, kMapCells> leadsToChief{};
    if (chief) {
        std::vector<Cell> toVisit{*chief};
        leadsToChief[indexOf(*chief)] = true;
        while (!toVisit.empty()) {
            const Cell cell = toVisit.back();
            toVisit.pop_back();
            for (const Cell step : kStraightSteps) {
                const Cell next = cell + step;
                if (!onMap(next) || leadsToChief[indexOf(next)] || isRockLogic(next.x, next.y)) continue;
                leadsToChief[indexOf(next)] = true;
                toVisit.push_back(next);
            }
        }
    }
    for (int i = 0; i < kMapCells; ++i) m_placeable[i] = logicLayer[i] == Ground::Open && (leadsToChief[i] || !chief);
}

bool GameMap::isFreeForAttackers(int xPos, int yPos, int width, int height) const
{
    for (int y = yPos; y < yPos + height; ++y)
        for (int x = xPos; x < xPos + width; ++x)
            if (!onMap(x, y) || !m_placeable[indexOf(x, y)]) return false;
    return true;
}

bool GameMap::isClaimed(const Claims& claims, Cell cell) const
{
    const int lastClaim = claims[indexOf(cell)];
    // In tick 10, claims from ticks 9 and 10 count. Accepting the previous tick protects a place
    // until its owner has had its turn to renew the claim.
    return lastClaim == tick || lastClaim == tick - 1;
}

std::optional<Cell> GameMap::getFreeAttackerClaimSpot(Cell target, bool respectWalls) const
{
    // The first match wins, so the order of the offsets decides: the cell below the target comes
    // first.
    for (const Cell offset : kClaimOffsets1) {
        const Cell spot = target + offset;
        if (!onMap(spot) || isClaimed(claimAttackerLayer, spot)) continue;
        // Near the upper edge of the map, attackers don't use the upper left cell: recorded battles depend on it.
        if (offset == Cell{-1, -1} && target.y < 2) continue;
        if (!respectWalls || getLogic(spot.x, spot.y) == Ground::Open) return spot;
    }
    return {};
}

std::optional<Cell> GameMap::getFreeDefenderClaimSpot(Cell target) const
{
    for (const Cell offset : kClaimOffsets1) {
        const Cell spot = target + offset;
        if (onMap(spot) && !isClaimed(claimDefenderLayer, spot)) return spot;
    }
    return {};
}

std::optional<Cell> GameMap::getFreeAttackerClaimSpotAroundBuilding(Cell anchor) const
{
    const int thisBuilding = getBuilding(anchor.x, anchor.y);
    if (thisBuilding == 0) return {};
    const bool isSingleCell = getBuildingSize(battleParent.buildingManager.getBuildingType(thisBuilding)) == 1;
    // For a larger building, the anchor must be its upper left cell. Both tables need the same
    // length, since the expression refers to one array type.
    for (const Cell offset : isSingleCell ? kClaimOffsets1 : kClaimOffsets2) {
        const Cell spot = anchor + offset;
        if (onMap(spot) && getBuilding(spot.x, spot.y) == 0 && !isClaimed(claimAttackerLayer, spot)) return spot;
    }
    return {};
}

}
