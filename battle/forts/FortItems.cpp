/*
 * Converts the plan and the damage of a fort between compact bytes and a list of items, and
 * decides which cells items cover. The two byte strings belong together: damage refers to an item
 * by its position in the plan, so the order of the items must be kept. Work on a fort starts by
 * unpacking the list and, if the damage has changed, ends by packing it again. Placement uses a
 * map of occupied cells that the caller owns and passes from item to item.
 */
#include "battle/forts/FortItems.h"

#include "base/ByteStream.h"
#include "base/Find.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Troops.h"

#include <algorithm>

namespace battle {
namespace {

constexpr size_t kItemBytes = 3;  // x, y and type

std::vector<CityDefenseItem> readItems(std::span<const uint8_t> setupData)
{
    std::vector<CityDefenseItem> items;
    ByteReader reader(setupData);
    reader.skip(1);
    const int count = reader.int16();
    // A count larger than the data yields the complete items: with a count of 3 and 7 bytes left,
    // 2 items are read and 1 byte is ignored. A negative count yields none.
    while (int(items.size()) < count && reader.remaining() >= kItemBytes)
        items.push_back({.x = reader.uint8(), .y = reader.uint8(), .type = reader.uint8()});
    return items;
}

}

int getFortItemSize(uint8_t type)
{
    if (isFortBuilding(type)) return getBuildingSize(eBuildings(type));
    return getFormationNumTroops(eTroopType(type)) == 1 ? 1 : 2;
}

int getFortItemParts(uint8_t type) { return isFortBuilding(type) ? 1 : getFormationNumTroops(eTroopType(type)); }

CityDefenseItem makeFortItem(uint8_t type, Cell cell)
{
    return CityDefenseItem{.x = uint8_t(cell.x), .y = uint8_t(cell.y), .type = type};
}

Bytes writeFortPlan(std::span<const CityDefenseItem> items)
{
    ByteWriter writer;
    writer.uint8(0).int16(int(items.size()));
    for (const CityDefenseItem& item : items) writer.uint8(item.x).uint8(item.y).uint8(item.type);
    return std::move(writer.bytes);
}

std::optional<std::vector<CityDefenseItem>> readFortPlan(std::span<const uint8_t> x, std::span<const uint8_t> y,
                                                         std::span<const uint8_t> types)
{
    // Items can't share a cell, so a longer plan can't be valid. The positions themselves are
    // tested later.
    constexpr size_t kNumCells = kMapSize * BattleMapCutoffPoint();  // of the fort's part of the map
    if (x.size() != y.size() || x.size() != types.size() || x.size() > kNumCells) return {};
    std::vector<CityDefenseItem> items;
    for (size_t i = 0; i < x.size(); ++i) items.push_back(makeFortItem(types[i], {x[i], y[i]}));
    return items;
}

std::vector<CityDefenseItem> defaultCityPlans()
{
    constexpr auto kRabble = uint8_t(eTroopType::romanRabble);
    std::vector<CityDefenseItem> items{makeFortItem(kLegateItem, kFortLegateDefault)};
    for (const Cell cell : {Cell(32, 24), Cell(32, 19), Cell(35, 24), Cell(35, 19)})
        items.push_back(makeFortItem(kRabble, cell));
    // Walls surround the legate. A second line on the attacker's side has arms that extend backwards.
    for (int x = 27; x <= 40; ++x)
        for (const int y : {13, 22}) items.push_back(makeFortItem(kWallItem, {x, y}));
    // The rows at 13 and 22 already contain the corners, so the columns run from 14 to 21. The
    // arms of the second line stop at 25 for the same reason, before its row at 26.
    for (int y = 14; y <= 21; ++y)
        for (const int x : {27, 40}) items.push_back(makeFortItem(kWallItem, {x, y}));
    for (int x = 24; x <= 43; ++x) items.push_back(makeFortItem(kWallItem, {x, 26}));
    for (int y = 15; y <= 25; ++y) items.push_back(makeFortItem(kWallItem, {24, y}));
    for (int y = 17; y <= 25; ++y) items.push_back(makeFortItem(kWallItem, {43, y}));
    return items;
}

bool generateItemList(CityDefenseSetups_Forts& setup)
{
    std::vector<CityDefenseItem>& items = setup.itemList.emplace(readItems(elementsOf(setup.setupData)));
    const bool hasDamageData = !items.empty() && setup.damageData;
    if (!hasDamageData || readFortDamage(*setup.damageData, items)) return true;
    items = readItems(*setup.setupData);  // without the damage that was read before the fault
    return false;
}

CityDefenseSetups_Forts unpacked(CityDefenseSetups_Forts fort)
{
    generateItemList(fort);
    return fort;
}

// Each entry is the item's number in two bytes, then one byte per part, so a damaged building
// takes 3 bytes. On faulty data the result is empty, but `items` keeps the damage read so far.
std::optional<std::vector<size_t>> readFortDamage(std::span<const uint8_t> damageData,
                                                  std::vector<CityDefenseItem>& items)
{
    std::vector<size_t> damaged;
    ByteReader reader(damageData);
    while (reader.remaining() > 0) {
        const int number = reader.int16();
        if (reader.failed() || number < 0) return {};
        if (number >= int(items.size())) break;  // the plan has become shorter since
        CityDefenseItem& item = items[number];
        const auto parts = size_t(getFortItemParts(item.type));
        if (reader.remaining() < parts) return {};
        for (size_t part = 0; part < parts; ++part) {
            item.damage[part] = std::min(reader.uint8(), kFullDamage);
            if (item.damage[part] != 0) item.damaged = true;
        }
        damaged.push_back(size_t(number));
    }
    return damaged;
}

Bytes writeFortDamage(std::span<const CityDefenseItem> items)
{
    ByteWriter writer;
    for (size_t number = 0; number < items.size(); ++number) {
        const auto damage = std::span(items[number].damage).first(size_t(getFortItemParts(items[number].type)));
        if (std::ranges::all_of(damage, [](uint8_t part) { return part == 0; })) continue;
        writer.int16(int(number));
        append(writer.bytes, damage);
    }
    return std::move(writer.bytes);
}

void packDamage(CityDefenseSetups_Forts& fort)
{
    fort.damageData = writeFortDamage(*fort.itemList);
    // Only the damage is written back. Changes to positions or types in the list are lost here,
    // since setupData stays as it is.
    fort.itemList.reset();
}

bool buildDefenseSetupMap(std::span<const CityDefenseItem> items, DefenseMap& map)
{
    map.fill(false);
    // A fault doesn't end the loop, so the map shows the covered cells of all items even if the
    // plan is invalid.
    bool isValid = true;
    for (const CityDefenseItem& item : items) {
        // `item.y` has no upper limit here: only validateDefenseSetupPlacement() checks the legate's last row.
        const bool isOutside = item.x < kFirstLegateCell.x || item.x > kLastLegateCell.x || item.y < kFirstLegateCell.y;
        if (item.type == kLegateItem && isOutside) isValid = false;
        for (const Cell cell : squareOf({item.x, item.y}, getFortItemSize(item.type))) {
            if (!onMap(cell) || map[indexOf(cell)]) isValid = false;
            if (onMap(cell)) map[indexOf(cell)] = true;
        }
    }
    return isValid;
}

FortPlacement validateDefenseSetupPlacement(uint8_t type, Cell cell, DefenseMap& map, bool add)
{
    const int size = getFortItemSize(type);
    Cell allowed{std::clamp(cell.x, 0, kMapSize - size), std::clamp(cell.y, 0, BattleMapCutoffPoint() - size)};
    if (type == kLegateItem)
        allowed = {std::clamp(cell.x, kFirstLegateCell.x, kLastLegateCell.x),
                   std::clamp(cell.y, kFirstLegateCell.y, kLastLegateCell.y)};
    // A position out of range is answered with the nearest allowed one, and nothing is marked. A 2
    // by 2 item at x = kMapSize - 1 gets kMapSize - 2.
    if (allowed != cell) return {.hasBeenClamped = true, .clamped = allowed};

    const std::vector<Cell> covered = squareOf(cell, size);
    const bool isFree = std::ranges::none_of(covered, [&](Cell each) { return map[indexOf(each)]; });
    if (isFree && add)
        for (const Cell each : covered) map[indexOf(each)] = true;
    return {.valid = isFree};
}

Cell getFortCentrePos(const CityDefenseSetups_Forts& setup, Cell chosen)
{
    if (onMap(chosen)) return chosen;
    // This needs the unpacked list; without it the middle is returned even if the plan has a
    // legate.
    if (const auto* legate = findIn(elementsOf(setup.itemList), kLegateItem, &CityDefenseItem::type))
        return {legate->x, legate->y};
    constexpr Cell kMiddle{32, 16};
    return kMiddle;
}

/// The offsets form a spiral. Each one to the left is followed by its mirror image to the right, so that troops gather
/// around the middle.
std::span<const Cell> placementOffsets()
{
    static const std::vector<Cell> kCoords = [] {
        constexpr int kSteps = 4 * kMapCells;    // a square with twice the map's width
        constexpr int kRowReach = kMapSize / 2;  // the columns reach twice as far
        std::vector<Cell> cells{{0, 0}};
        Cell offset;
        Cell direction{0, 1};
        int sideLength = 1;
        int stepsToCorner = 1;
        for (int step = 0; step < kSteps; ++step) {
            offset = offset + direction;
            // The spiral is walked in full, but its left half is skipped because mirroring
            // produces it. The list starts with (0, 0), (0, -1), (-1, -1), (1, -1), (-1, 0), (1,
            // 0).
            if (offset.x >= 0 && offset.y >= -kRowReach && offset.y <= kRowReach) {
                cells.push_back({-offset.x, -offset.y});
                // In column 0 the cell is its own mirror image and would be listed twice.
                if (offset.x != 0) cells.push_back({offset.x, -offset.y});
            }
            if (--stepsToCorner > 0) continue;
            // The side grows after every second corner: 1, 1, 2, 2, 3, 3. The turns lead through
            // the directions (0, 1), (1, 0), (0, -1) and (-1, 0).
            if (direction.y == 0) ++sideLength;
            stepsToCorner = sideLength;
            direction = {direction.y, -direction.x};
        }
        return cells;
    }();
    return kCoords;
}

}
