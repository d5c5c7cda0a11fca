#include "world/maker/Land.h"

#include "model/city/BuildingPlacement.h"
#include "model/rules/Buildings.h"
#include "model/shard/Shard.h"

namespace {

// The data of deposit tiles: one of a deposit's four tiles shows its picture.
constexpr int kNumDepositPictures = 180;
constexpr int kHiddenPicture = 200;

constexpr int kNumScrubPictures = 250;
constexpr int kLargestRock = 4;  // tiles along an edge

template <class Visit> void forEachTile(const Plot& plot, Visit visit)
{
    for (int y = plot.y; y < plot.y + plot.height; ++y)
        for (int x = plot.x; x < plot.x + plot.width; ++x)
            if (Shard::isOnMap(x, y)) visit(x, y);
}

bool contains(const Plot& plot, const Plot& part)
{
    return part.x >= plot.x && part.y >= plot.y && part.x + part.width <= plot.x + plot.width &&
           part.y + part.height <= plot.y + plot.height;
}

}

int Land::random(int range)
{
    // A linear congruential generator. Its upper bits are the most random ones.
    m_seed = m_seed * 1'664'525 + 1'013'904'223;
    return int((uint64_t{m_seed} * uint64_t(range)) >> 32);
}

IPoint Land::randomTile(const Plot& plot)
{
    // The maps that are stored were made with y before x.
    const int y = plot.y + random(plot.height);
    const int x = plot.x + random(plot.width);
    return {x, y};
}

void Land::clear()
{
    std::ranges::fill(m_shard.innerSpace, uint8_t{0});
    for (int id = 1; id < ShardLayout::kNumBuildings; ++id) m_shard.getBuildingPtr(id)->set_Type(kFreeRecord);
    m_shard.variables().set_EntityUID(1);
    m_shard.variables().set_BuildingUID(1);
    m_shard.variables().set_VAR4_SHARD_DATA_VERSION_NUMBER(ShardLayout::SHARD_DATA_VERSION_NUMBER);
    fill({0, 0, ShardLayout::kMapWidth, ShardLayout::kMapHeight}, logicType::NoGo);
    fill({1, 1, ShardLayout::kMapWidth - 2, ShardLayout::kMapHeight - 2}, logicType::Grass);
}

void Land::fill(const Plot& plot, logicType type)
{
    forEachTile(plot, [&](int x, int y) { m_shard.tile(x, y).set_type(type); });
}

void Land::layRoad(const Plot& plot)
{
    forEachTile(plot, [&](int x, int y) {
        Tile tile = m_shard.tile(x, y);
        const bool isWater = tile.type() == logicType::River || tile.type() == logicType::BridgeRoad;
        tile.set_type(isWater ? logicType::BridgeRoad : logicType::Road1);
    });
}

bool Land::isOpen(const Plot& plot) const
{
    if (!Shard::isOnMap(plot.x, plot.y) || !Shard::isOnMap(plot.x + plot.width - 1, plot.y + plot.height - 1))
        return false;
    bool isOpen = true;
    forEachTile(plot, [&](int x, int y) { isOpen &= m_shard.tile(x, y).type() == logicType::Grass; });
    return isOpen;
}

bool Land::addDeposit(int x, int y, logicType kind)
{
    const Plot plot{x, y, 2, 2};
    if (!isOpen(plot)) return false;
    forEachTile(plot, [&](int tileX, int tileY) {
        Tile tile = m_shard.tile(tileX, tileY);
        const bool showsPicture = tileX == x && tileY == y + 1;
        tile.set_type(kind);
        tile.set_data(static_cast<uint8_t>(showsPicture ? random(kNumDepositPictures) : kHiddenPicture));
    });
    return true;
}

void Land::addGrove(IPoint start, logicType kind, int numDeposits, const Plot& within)
{
    constexpr IPoint kSteps[] = {{2, 0}, {0, 2}, {-2, 0}, {0, -2}};
    std::vector<IPoint> grove;
    for (int tries = 20 + numDeposits * 8; tries > 0 && int(grove.size()) < numDeposits; --tries) {
        if (grove.empty() && !isOpen({start.x, start.y, 2, 2})) start = start + kSteps[random(4)];
        const IPoint next = grove.empty() ? start : grove[size_t(random(int(grove.size())))] + kSteps[random(4)];
        if (contains(within, {next.x, next.y, 2, 2}) && addDeposit(next.x, next.y, kind)) grove.push_back(next);
    }
}

bool Land::addRock(int x, int y, int size)
{
    const Plot plot{x, y, size, size};
    if (!isOpen(plot)) return false;
    fill(plot, logicType(toInt(logicType::Mountain) + size - 1));
    return true;
}

void Land::grow(const Plot& plot, const Growth& growth)
{
    forEachTile(plot, [&](int x, int y) {
        if (!isOpen({x, y, 1, 1})) return;
        const int chance = random(100);
        if (chance < growth.rocks) {
            int size = 1 + random(kLargestRock);
            while (size > 0 && !(contains(plot, {x, y, size, size}) && addRock(x, y, size))) --size;
        } else if (chance < growth.rocks + growth.trees) {
            if (contains(plot, {x, y, 2, 2})) addDeposit(x, y, logicType::Wood);
        } else if (chance < growth.rocks + growth.trees + growth.scrub) {
            m_shard.tile(x, y).set_type(logicType::Scrub);
            m_shard.tile(x, y).set_data(static_cast<uint8_t>(random(kNumScrubPictures)));
        }
    });
}

std::optional<Building> Land::build(buildingTypes type, int x, int y, int rank, PlayerID owner)
{
    const auto building = m_shard.getBuildingPtr(findFreeBuilding(m_shard));
    if (building) build(*building, type, x, y, rank, owner);
    return building;
}

void Land::build(Building building, buildingTypes type, int x, int y, int rank, PlayerID owner)
{
    initBuilding(building, type, {x, y}, rank, owner);
    building.set_B1_Unlocked(rank > 0 && isBuildingDonationUpgradeable(type));
    setBuildingLogic(m_shard, x, y, getBuildingSize(type), type, building.buildingID);
    if (building.buildingID >= m_shard.buildingScanEnd())
        m_shard.variables().set_VAR2_HighestBuildingID(int16_t(building.buildingID + 1));
}
