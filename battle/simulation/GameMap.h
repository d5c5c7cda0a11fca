#pragma once

#include "battle/simulation/Geometry.h"

#include <array>
#include <optional>
#include <span>

namespace battle {

/// What lies on a cell.
enum class Ground : uint8_t { rock = 12, building = 21, siegeEngine = 23, open = 30 };

/// The battlefield: ground, heights, buildings, and the cells on which somebody means to stand.
class GameMap {
public:
    explicit GameMap(Simulation& battle) : battleParent(battle) {}

    /// Triples of x, y and eObstacle, ended by 255.
    void setupLayers(std::span<const uint8_t> rocks);

    /// Of the ground at a corner of a cell.
    float getMapHeight(int xPos, int yPos) const;
    /// The highest corner under a building.
    float getMapMaxHeight(int xPos, int yPos, int size) const;

    Ground getLogic(int xPos, int yPos) const { return logicLayer[indexOf(xPos, yPos)]; }
    bool isFreeLogic(int xPos, int yPos, int width, int height) const;
    bool isRockLogic(int xPos, int yPos) const { return getLogic(xPos, yPos) == Ground::rock; }
    bool testForEntityBlocked(int xPos, int yPos) const { return !onMap(xPos, yPos) || isRockLogic(xPos, yPos); }

    /// The slot of the building on a cell, 0 for none.
    int getBuilding(int xPos, int yPos) const { return buildingLayer[indexOf(xPos, yPos)]; }
    int getOBSBuildingOnly(int xPos, int yPos) const
    {
        return getLogic(xPos, yPos) == Ground::siegeEngine ? getBuilding(xPos, yPos) : 0;
    }
    void addBuildingToMap(int thisBuilding, int xPos, int yPos, int size, bool obs);
    void removeBuildingFromMap(int xPos, int yPos, int size);
    void sabotageAllBuildingsInRadius(float mapX, float mapY, float radius, int sabotageDuration);

    /// Notes where attackers may be placed: on open ground from which one can walk to the chief. Taken once, when all
    /// defenders stand, so that a placement is judged alike live and in a replay, whatever has fallen since.
    void generateNoGoZones(std::optional<Cell> chief);
    bool isFreeForAttackers(int xPos, int yPos, int width, int height) const;

    // A claim holds in the tick in which it is made and in the next; who keeps his place renews it.
    void setAttackerClaim(Cell cell) { claimAttackerLayer[indexOf(cell)] = tick; }
    void setDefenderClaim(Cell cell) { claimDefenderLayer[indexOf(cell)] = tick; }
    /// A cell beside the target on which nobody else means to stand. Does not claim it.
    std::optional<Cell> getFreeAttackerClaimSpot(Cell target, bool respectWalls) const;
    std::optional<Cell> getFreeDefenderClaimSpot(Cell target) const;
    std::optional<Cell> getFreeAttackerClaimSpotAroundBuilding(Cell anchor) const;

    int tick = 0;  // of the battle

    std::array<Ground, kMapCells> logicLayer{};
    std::array<int16_t, kMapCells> buildingLayer{};

private:
    using Claims = std::array<int32_t, kMapCells>;
    bool isClaimed(const Claims& claims, Cell cell) const;

    Simulation& battleParent;
    static constexpr int kCorners = kMapSize + 1;
    std::array<uint8_t, kCorners * kCorners> heightLayer{};  // tenths
    std::array<bool, kMapCells> m_placeable{};
    Claims claimAttackerLayer{};
    Claims claimDefenderLayer{};
};

}
