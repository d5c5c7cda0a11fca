#include "model/layer/Barbarians.h"

#include "base/Find.h"
#include "model/layer/GridSpread.h"
#include "model/rules/Buildings.h"
#include "model/shard/Tiles.h"

namespace {

/// Visits the buildings around a square until `visit` returns true. The search stays in the square's area and
/// doesn't cross water.
template <class Visit>
void spreadAround(LayerData& data, const Shard& shard, IPoint corner, int size, int maxRange, Visit visit)
{
    if (size < 1 || !isInside(corner) || !isInside(corner + IPoint(size, size))) return;
    spreadFrom(data, squareOf(corner, size), kMainDirections, maxRange, lookForBuildings(shard, corner, visit));
}

}

/// Only finds the huts; the caller wakes them.
std::vector<int> triggerBarbHalls2(LayerData& data, const Shard& shard, IPoint corner, int size, int maxRange)
{
    std::vector<int> huts;
    spreadAround(data, shard, corner, size, maxRange, [&](const Building& building) {
        if (isBarbBuilding(building.Type())) addOnce(huts, building.buildingID);
        return false;
    });
    return huts;
}

std::optional<IPoint> findPlaceAtBuilding(const Shard& shard, const EPtr& legion, const Building& target)
{
    // Starts at the corner that is nearest to the legion and goes around the building in both directions at once: first
    // one step horizontally and one vertically, then two, and so on. At the south-east corner of a treasure hut the
    // vertical step comes first.
    constexpr int kSizeOfHut = 3;
    constexpr int kMiddle = 3;  // of a stone circle; it is used for smaller buildings, too
    const int size = getBuildingSize(target.Type());
    const IPoint corner(legion.E2_X() < target.X() + kMiddle ? -1 : size,
                        legion.E2_Y() < target.Y() + kMiddle ? -1 : size);
    const int nextCornerX = size - 1 - corner.x;
    const bool isHorizontalFirst = size != kSizeOfHut || corner != IPoint(size, size);
    std::vector<IPoint> ring;
    for (const IPoint tile : squareOf({-1, -1}, size + 2))
        if (tile.x == -1 || tile.y == -1 || tile.x == size || tile.y == size) ring.push_back(tile);
    std::ranges::sort(ring, {}, [&](IPoint tile) {
        // The way that begins horizontally turns at the next corner and goes on along that side.
        const bool isOnHorizontalWay = tile.y == corner.y || tile.x == nextCornerX;
        const bool isSecond = isOnHorizontalWay != isHorizontalFirst;
        return std::pair(getDistance(tile, corner), isSecond);
    });

    for (const IPoint offset : ring) {
        const IPoint tile = tileOf(target) + offset;
        const int tileIndex = tileIndexOf(tile);
        if (Shard::isOnMap(tile) && isOpenGround(shard, tileIndex) && isFree(shard, tileIndex)) return tile;
    }
    return {};
}

// Unused part of the agreed interface:

bool checkBarbHallInRange(LayerData& data, const Shard& shard, IPoint corner, int size, int maxRange,
                          const Building& buildingToFind)
{
    bool isFound = false;
    spreadAround(data, shard, corner, size, maxRange, [&](const Building& building) {
        isFound = building.buildingID == buildingToFind.buildingID;
        return isFound;
    });
    return isFound;
}
