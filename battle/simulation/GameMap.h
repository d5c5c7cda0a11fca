#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <optional>
#include <span>

namespace battle {

/// The content of a cell, called `logic` in other names. Siege engines are told apart because some troops attack no
/// other buildings.
enum class Ground : uint8_t { Open, Rock, Building, SiegeEngine };

/// The battlefield: terrain, heights, buildings, and the cells claimed by troops.
class GameMap {
public:
    explicit GameMap(Simulation& battle) : battleParent(battle) {}

    /// `rocks` are triples of x, y and eObstacle, ended by 255.
    void setupLayers(std::span<const uint8_t> rocks);

    /// The height of the ground at a corner of a cell, in cells.
    float getMapHeight(int xPos, int yPos) const;
    /// The highest corner under a building.
    float getMapMaxHeight(int xPos, int yPos, int size) const;

    Ground getLogic(int xPos, int yPos) const { return logicLayer[indexOf(xPos, yPos)]; }
    bool isFreeLogic(int xPos, int yPos, int width, int height) const;
    bool isRockLogic(int xPos, int yPos) const { return getLogic(xPos, yPos) == Ground::Rock; }
    bool testForEntityBlocked(int xPos, int yPos) const { return !onMap(xPos, yPos) || isRockLogic(xPos, yPos); }

    /// The slot of the building on a cell; 0 = none.
    int getBuilding(int xPos, int yPos) const { return buildingLayer[indexOf(xPos, yPos)]; }
    int getOBSBuildingOnly(int xPos, int yPos) const
    {
        return getLogic(xPos, yPos) == Ground::SiegeEngine ? getBuilding(xPos, yPos) : 0;
    }
    void addBuildingToMap(int thisBuilding, int xPos, int yPos, int size, bool obs);
    void removeBuildingFromMap(int xPos, int yPos, int size);
    void sabotageAllBuildingsInRadius(float mapX, float mapY, float radius, int sabotageDuration);

    /// Determines where attackers can be placed: on open ground that no rock cuts off from the chief. Without a chief,
    /// they can be placed on all open ground. Call it once, when all defenders stand. Later changes don't count, so
    /// that a placement is checked in the same way live and in a replay.
    void generateNoGoZones(std::optional<Cell> chief);
    bool isFreeForAttackers(int xPos, int yPos, int width, int height) const;

    // A claim is valid in the tick in which it is made and in the next one. Troops renew it to keep their place.
    void setAttackerClaim(Cell cell) { claimAttackerLayer[indexOf(cell)] = tick; }
    void setDefenderClaim(Cell cell) { claimDefenderLayer[indexOf(cell)] = tick; }
    /// Returns a cell beside the target that isn't claimed, without claiming it. With `respectWalls`, it is on open
    /// ground.
    std::optional<Cell> getFreeAttackerClaimSpot(Cell target, bool respectWalls) const;
    std::optional<Cell> getFreeDefenderClaimSpot(Cell target) const;
    std::optional<Cell> getFreeAttackerClaimSpotAroundBuilding(Cell anchor) const;

    int tick = 0;  // of the battle

    std::array<Ground, kMapCells> logicLayer{};
    std::array<int16_t, kMapCells> buildingLayer{};

private:
    using Claims = std::array<int32_t, kMapCells>;  // the tick of each cell's last claim
    bool isClaimed(const Claims& claims, Cell cell) const;

    Simulation& battleParent;
    static constexpr int kCorners = kMapSize + 1;
    std::array<uint8_t, kCorners * kCorners> heightLayer{};  // in tenths of a cell
    std::array<bool, kMapCells> m_placeable{};
    Claims claimAttackerLayer{};
    Claims claimDefenderLayer{};
};

}
