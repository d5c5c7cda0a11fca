/*
 * Writes terrain, deposits, rocks and buildings into a shard's image, with a seeded random
 * generator. The methods that add deposits, rocks and scrub first ask isOpen() whether their
 * ground is all grass, so they don't overwrite each other; fill(), layRoad() and build() don't
 * ask. Every draw moves m_seed on, so the result depends on the order of the calls as well as on
 * the seed.
 */
#include "world/maker/Land.h"

#include "model/city/BuildingPlacement.h"
#include "model/rules/Buildings.h"
#include "model/shard/Shard.h"

namespace {

// The data of a deposit's four tiles: one has the number of the deposit's picture, the others have kHiddenPicture.
constexpr int kNumDepositPictures = 180;
// Must not be below kNumDepositPictures, as isDeposit() recognises the picture's tile by a smaller
// number, and must fit into the tile's byte.
constexpr int kHiddenPicture = 200;

constexpr int kNumScrubPictures = 250;

}

int Land::random(int range)
{
    // A linear congruential generator. Its upper bits are the most random ones.
    m_seed = m_seed * 1'664'525 + 1'013'904'223;
    // Scales the seed, which wraps at 2^32, to the range: with range 4, a seed of 3'221'225'472
    // (three quarters of 2^32) gives 3. `range` must not be negative.
    return int((uint64_t{m_seed} * uint64_t(range)) >> 32);
}

IPoint Land::randomTile(const TileRect& rect)
{
    // y gets the first random number, as in the maps that are stored already.
    const int y = rect.y + random(rect.height);
    const int x = rect.x + random(rect.width);
    return {x, y};
}

void Land::clear()
{
    std::ranges::fill(m_shard.innerSpace, uint8_t{0});
    for (int id = 1; id < ShardLayout::kNumBuildings; ++id) m_shard.getBuildingPtr(id)->set_Type(kFreeRecord);
    m_shard.variables().set_EntityUID(1);
    m_shard.variables().set_BuildingUID(1);
    m_shard.variables().set_VAR4_SHARD_DATA_VERSION_NUMBER(ShardLayout::SHARD_DATA_VERSION_NUMBER);
    // The grass goes on top of this; the reverse order would leave the whole map impassable.
    fill({0, 0, ShardLayout::kMapWidth, ShardLayout::kMapHeight}, logicType::NoGo);
    fill(kMapWithoutEdge, logicType::Grass);
}

void Land::fill(const TileRect& rect, logicType type)
{
    rect.forEachTile([&](IPoint tile) { m_shard.tile(tile).set_type(type); });
}

void Land::layRoad(const TileRect& rect)
{
    rect.forEachTile([&](IPoint at) {
        Tile tile = m_shard.tile(at);
        tile.set_type(isWater(tile.type()) ? logicType::BridgeRoad : logicType::Road1);
    });
}

bool Land::isOpen(const TileRect& rect) const
{
    bool isOpen = rect.isOnMap();
    rect.forEachTile([&](IPoint tile) { isOpen &= m_shard.tile(tile).type() == logicType::Grass; });
    return isOpen;
}

bool Land::isDeposit(IPoint at) const
{
    // For a deposit with its corner at (5, 7) this is (5, 8). Asked about (6, 7), it reads (6, 8),
    // finds kHiddenPicture and returns false.
    const Tile tile = m_shard.tile(at.x, at.y + 1);  // it shows the picture
    return isBetween(tile.type(), logicType::Wood, logicType::Silver) && tile.data() < kHiddenPicture;
}

bool Land::addDeposit(IPoint corner, logicType kind)
{
    const TileRect rect(corner, 2);
    // Comes before the first write and the first draw, so a refused deposit changes neither the
    // map nor the seed.
    if (!isOpen(rect)) return false;
    rect.forEachTile([&](IPoint at) {
        Tile tile = m_shard.tile(at);
        const bool showsPicture = at == corner + IPoint(0, 1);
        tile.set_type(kind);
        tile.set_data(uint8_t(showsPicture ? random(kNumDepositPictures) : kHiddenPicture));
    });
    return true;
}

// Grows a cluster: each further deposit goes next to a random one already placed, two tiles away
// as that is a deposit's width. A failed try uses up an attempt too, so crowded ground gets fewer
// deposits, or none. For 3 deposits there are 20 + 3 * 8 = 44 attempts.
void Land::addDeposits(IPoint start, logicType kind, int numDeposits, const TileRect& within)
{
    constexpr IPoint kSteps[] = {{2, 0}, {0, 2}, {-2, 0}, {0, -2}};
    constexpr int kAttemptsForStart = 20;  // until `start` has moved to open ground
    constexpr int kAttemptsPerDeposit = 8;
    std::vector<IPoint> placed;
    int attempts = kAttemptsForStart + numDeposits * kAttemptsPerDeposit;
    for (; attempts > 0 && int(placed.size()) < numDeposits; --attempts) {
        if (placed.empty() && !isOpen({start, 2})) start = start + kSteps[random(4)];
        const IPoint next = placed.empty() ? start : placed[random(int(placed.size()))] + kSteps[random(4)];
        if (within.contains({next, 2}) && addDeposit(next, kind)) placed.push_back(next);
    }
}

bool Land::addRock(IPoint corner, int size)
{
    const TileRect rect(corner, size);
    if (!isOpen(rect)) return false;
    fill(rect, logicType(toInt(logicType::Mountain) + size - 1));  // Mountain, Mountain2, Mountain3 or Mountain4
    return true;
}

void Land::grow(const TileRect& rect, const Growth& growth)
{
    rect.forEachTile([&](IPoint tile) {
        if (!isOpen(tile)) return;
        // One draw decides, against limits that add up: with 1 % trees and 4 % scrub, 0 means
        // trees, 1 to 4 scrub, and 5 to 99 leaves the grass.
        const int percentile = random(100);
        if (percentile < growth.rocks) {
            int size = 1 + random(kLargestRock);
            // Tries smaller and smaller rocks until one fits.
            while (size > 0 && !(rect.contains({tile, size}) && addRock(tile, size))) --size;
        } else if (percentile < growth.rocks + growth.trees) {
            if (rect.contains({tile, 2})) addDeposit(tile, logicType::Wood);
        } else if (percentile < growth.rocks + growth.trees + growth.scrub) {
            m_shard.tile(tile).set_type(logicType::Scrub);
            m_shard.tile(tile).set_data(uint8_t(random(kNumScrubPictures)));
        }
    });
}

std::optional<Building> Land::build(buildingTypes type, IPoint tile, int rank, PlayerID owner)
{
    const auto building = m_shard.getBuildingPtr(findFreeBuilding(m_shard));
    if (building) build(*building, type, tile, rank, owner);
    return building;
}

void Land::build(Building building, buildingTypes type, IPoint tile, int rank, PlayerID owner)
{
    addBuilding(m_shard, building.buildingID, type, tile, rank, owner);
    // Donations unlock a building before they upgrade it, so a building with a rank is unlocked.
    building.set_B1_Unlocked(rank > 0 && isBuildingDonationUpgradeable(type));
    if (isHouse(type)) building.set_B1_GotRoadRoute(true);
}
