/*
 * Chooses the pictures of the ground, roads, water, rubble, rocks and buildings by putting
 * together their names. For rivers and roads, the eight neighbours become a bit mask, the mask
 * selects a shape with a code and a rotation, and these two select the name. Other tiles get
 * theirs from the type, the tile's data and a variant that depends on the place alone. An empty
 * name means that the tile shows nothing, which is also how the remaining tiles of a picture
 * larger than one tile stay empty.
 */
#include "client/city/TileSprites.h"

#include "base/PointHash.h"
#include "base/Texts.h"
#include "client/city/BuildingSprites.h"
#include "model/city/BuildingPlacement.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Shard.h"
#include "model/shard/Tiles.h"

#include <algorithm>
#include <array>

using enum SpriteCollection;

namespace {

// Codes of the shapes of water beside a coast. A side or corner is open if the neighbour there isn't water.
constexpr int kOpenCorner = 97;
constexpr int kOpenSide = 105;
constexpr int kTwoOpenSides = 106;
constexpr int kOppositeOpenCorners = 109;
constexpr int kWaterAllAround = 111;

/// The shape of a river's or road's tile. Neighbours clockwise from the north: 0 joins, 1 doesn't, 2 doesn't matter.
/// The first matching row applies.
struct Pattern {
    // Position i is bit i of the mask in shapeOf(). A corner is marked 2 wherever a side next to
    // it doesn't join.
    std::array<uint8_t, 8> neighbours;
    int16_t code;
    // In degrees and a multiple of 90, because the functions that make names divide it by 90 to
    // get an index from 0 to 3.
    int16_t rotation;
};
// The rows cover all 256 combinations of neighbours, so shapeOf() finds one for each; a new or
// changed row must leave no gap. If the north alone doesn't join, {1, 2, 0, 0, 0, 0, 0, 2}
// matches: code 105, rotation 90.
constexpr Pattern coastData[] = {
    {{0, 0, 0, 0, 0, 0, 0, 0}, 111, 0},   {{1, 2, 1, 2, 1, 2, 1, 2}, 108, 0},   {{1, 2, 1, 2, 1, 2, 0, 2}, 107, 90},
    {{0, 2, 1, 2, 1, 2, 1, 2}, 107, 180}, {{1, 2, 0, 2, 1, 2, 1, 2}, 107, 270}, {{1, 2, 1, 2, 0, 2, 1, 2}, 107, 0},
    {{1, 2, 0, 2, 1, 2, 0, 2}, 110, 90},  {{0, 2, 1, 2, 0, 2, 1, 2}, 110, 0},   {{1, 2, 1, 2, 0, 0, 0, 2}, 106, 90},
    {{0, 2, 1, 2, 1, 2, 0, 0}, 106, 180}, {{0, 0, 0, 2, 1, 2, 1, 2}, 106, 270}, {{1, 2, 0, 0, 0, 2, 1, 2}, 106, 0},
    {{1, 2, 1, 2, 0, 1, 0, 2}, 104, 180}, {{0, 2, 1, 2, 1, 2, 0, 1}, 104, 270}, {{0, 1, 0, 2, 1, 2, 1, 2}, 104, 0},
    {{1, 2, 0, 1, 0, 2, 1, 2}, 104, 90},  {{1, 2, 0, 0, 0, 0, 0, 2}, 105, 90},  {{0, 2, 1, 2, 0, 0, 0, 0}, 105, 180},
    {{0, 0, 0, 2, 1, 2, 0, 0}, 105, 270}, {{0, 0, 0, 0, 0, 2, 1, 2}, 105, 0},   {{1, 2, 0, 1, 0, 0, 0, 2}, 102, 90},
    {{0, 2, 1, 2, 0, 1, 0, 0}, 102, 180}, {{0, 0, 0, 2, 1, 2, 0, 1}, 102, 270}, {{0, 1, 0, 0, 0, 2, 1, 2}, 102, 0},
    {{1, 2, 0, 0, 0, 1, 0, 2}, 103, 90},  {{0, 2, 1, 2, 0, 0, 0, 1}, 103, 180}, {{0, 1, 0, 2, 1, 2, 0, 0}, 103, 270},
    {{0, 0, 0, 1, 0, 2, 1, 2}, 103, 0},   {{1, 2, 0, 1, 0, 1, 0, 2}, 101, 90},  {{0, 2, 1, 2, 0, 1, 0, 1}, 101, 180},
    {{0, 1, 0, 2, 1, 2, 0, 1}, 101, 270}, {{0, 1, 0, 1, 0, 2, 1, 2}, 101, 0},   {{0, 1, 0, 1, 0, 1, 0, 1}, 100, 0},
    {{0, 1, 0, 1, 0, 1, 0, 0}, 99, 0},    {{0, 0, 0, 1, 0, 1, 0, 1}, 99, 90},   {{0, 1, 0, 0, 0, 1, 0, 1}, 99, 180},
    {{0, 1, 0, 1, 0, 0, 0, 1}, 99, 270},  {{0, 1, 0, 0, 0, 1, 0, 0}, 109, 0},   {{0, 0, 0, 1, 0, 0, 0, 1}, 109, 90},
    {{0, 1, 0, 1, 0, 0, 0, 0}, 98, 0},    {{0, 0, 0, 1, 0, 1, 0, 0}, 98, 90},   {{0, 0, 0, 0, 0, 1, 0, 1}, 98, 180},
    {{0, 1, 0, 0, 0, 0, 0, 1}, 98, 270},  {{0, 1, 0, 0, 0, 0, 0, 0}, 97, 0},    {{0, 0, 0, 1, 0, 0, 0, 0}, 97, 90},
    {{0, 0, 0, 0, 0, 1, 0, 0}, 97, 180},  {{0, 0, 0, 0, 0, 0, 0, 1}, 97, 270},
};

/// Returns the shape of a tile. `open` tells which neighbours don't join.
TileShape shapeOf(const Surroundings& open)
{
    // Worked out once for all values, since a map has thousands of tiles
    static const auto kShapes = [] {
        std::array<TileShape, 256> shapes;
        for (int mask = 0; mask < 256; ++mask)
            for (const Pattern& pattern : coastData) {
                bool fits = true;
                for (int i = 0; i < 8; ++i)
                    fits &= pattern.neighbours[i] == 2 || pattern.neighbours[i] == (mask >> i & 1);
                if (!fits) continue;
                shapes[mask] = {pattern.code, pattern.rotation};
                break;
            }
        return shapes;
    }();
    // Bit 0 is the north, bit 2 the east and so on clockwise. If just the east and west don't
    // join, the value is 4 + 64 = 68, which gives code 110 and rotation 0.
    uint8_t openNeighbours = 0;  // a bit for each
    for (int i = 0; i < 8; ++i) openNeighbours |= uint8_t(open[i] << i);
    return kShapes[openNeighbours];
}

/// Returns how far woods or rocks have been cut down: 0 = complete, 3 = gone.
int depletionStep(int data) { return std::min(data / 60, 3); }

std::string plateauPicture(int64_t shardID, logicType type, const TileVariant& variant)
{
    // Relies on the four plateau types following each other by size. Each size has a block of four
    // numbers: size 3 with variant 2 gives 2 + 4 * 2 = 10, so the name contains "_3x3_0010".
    const int size = toInt(type) - toInt(logicType::Plateau1) + 1;
    const int number = variant.oneToFour + 4 * (size - 1);
    const std::string ending = "_" + sizeSign(size) + "_" + digits(number, 4);
    if (ShardIdentifier::isBarbarianStrongholdShard(shardID) || ShardIdentifier::isSacredSpaceShard(shardID))
        return "environment_plateau-short" + ending + (size == 4 && variant.oneToTwo == 1 ? "-flat" : "");
    return "environment_city-edge-stone" + ending +
           (size == 4 && !ShardIdentifier::isPlayerShard(shardID) ? "_flat" : "");
}

/// `data` is that of the ruin's anchor.
std::string rubblePicture(int data, const TileVariant& variant)
{
    const int size = sizeOfRuin(data);
    // A size outside 1 to 9 falls back to the smallest stone rubble.
    if (size < 1 || size > 9) return "rubble_stone_1x1_0001";
    const bool isWood = data < kStoneRubble && size <= 5;  // larger ruins only have pictures of stone
    int number = 1;                                        // larger ruins have one picture
    // Up to 3x3, both materials have four pictures; wood of 4x4 has two.
    if (size <= 3) number = variant.oneToFour;
    else if (isWood && size == 4) number = variant.oneToTwo;
    return (isWood ? "rubble_wood_" : "rubble_stone_") + sizeSign(size) + "_" + digits(number, 4);
}

/// The two tiles of a narrow bridge share one picture, and so do the four tiles of a wide one. The south-west tile
/// shows it, the others show nothing.
std::string bridgePicture(const Shard& shard, IPoint tile)
{
    const auto typeBeside = [&](int right, int down) { return typeAt(shard, tile + IPoint(right, down)); };
    const bool continuesUp = typeBeside(0, -1) == logicType::BridgeRoad;
    const bool continuesLeft = typeBeside(-1, 0) == logicType::BridgeRoad;
    const bool continuesRight = typeBeside(1, 0) == logicType::BridgeRoad;
    const bool continuesDown = typeBeside(0, 1) == logicType::BridgeRoad;
    // Of the four tiles of a wide bridge, the south-west one alone continues both up and right.
    if (continuesUp && continuesRight)
        return typeBeside(-1, 0) == logicType::River ? "environment_bridge_2x2_0004" : "environment_bridge_2x2_0003";
    // The lower tile of an upright pair. Without the check to the left, the south-east tile of a
    // wide bridge would match too.
    if (!continuesLeft && !continuesRight && continuesUp) return "environment_bridge_1x2_0002";
    // The left tile of a level pair. The check downwards excludes the north-west tile of a wide
    // bridge.
    if (!continuesUp && continuesRight && !continuesDown) return "environment_bridge_1x2_0001";
    return {};
}

SpriteCollectionStringData buildingPicture(const Shard& shard, IPoint tile, const CityViewer& viewer)
{
    const auto building = buildingOn(shard, tile);
    if (!building) return {};
    const buildingTypes type = building->Type();
    const auto plot = [&] { return GetPlotSpriteStringCollection(type); };
    const auto image = [&] { return GetBuildingImageString(shard, *building, viewer); };
    if (type == buildingTypes::PaxRomana) return image();
    if (type == buildingTypes::FireDepot) return plot();  // can't be upgraded, so its plot stays empty

    const bool isBuilt = viewer.isNewcomersIsland || building->buildingUpgradeRank() != 0;
    // Defunct buildings are shown as plots, except for a built coliseum.
    const bool isBuiltColiseum = type == buildingTypes::Coliseum && isBuilt;
    if (IsCityCenterBuildingDefunct(type) && !isBuiltColiseum) return plot();
    // At rank 0, a building that is upgraded by donations shows its plot, while others that get
    // this far show their picture. On the newcomers' island, rank 0 counts as built.
    return isBuilt || !isCityCentreDonationUpgradeBuilding(type) ? image() : plot();
}

}

TileVariant::TileVariant(IPoint tile)
{
    // Depends on the place alone, so a tile keeps its picture from pass to pass; a random choice
    // would make unchanged tiles look changed. The three numbers use separate bits: a hash that
    // ends in the bits 001101 gives 2, 3 and 2.
    const uint32_t hash = hashOfPoint(tile.x, tile.y);
    oneToTwo = 1 + int(hash & 1);
    oneToFour = 1 + int(hash >> 1 & 3);
    oneToEight = 1 + int(hash >> 3 & 7);
}

// Tells whether a 2x2 picture can have its south-west tile here. Such squares may overlap: a 3x3
// field of one type has four of these tiles.
bool CanPlaceResourceSprite(const Shard& shard, IPoint tile)
{
    const logicType type = typeAt(shard, tile);
    return typeAt(shard, tile + IPoint(0, -1)) == type && typeAt(shard, tile + IPoint(1, 0)) == type &&
           typeAt(shard, tile + IPoint(1, -1)) == type;
}

SpriteCollectionStringData getMapGraphicString(const Shard& shard, IPoint at, const CityViewer& viewer)
{
    using enum logicType;
    const Tile tile = shard.tile(at);
    const logicType type = tile.type();
    if (type == Empty || type == Grass) return {};
    const TileVariant variant(at);
    // Used by woods, rocks and scrub. Data of 59 gives step 0, 130 gives step 2, and 180 or more
    // gives step 3.
    const int step = depletionStep(tile.data());
    const auto resource = [&](const char* name, int number) -> SpriteCollectionStringData {
        if (!CanPlaceResourceSprite(shard, at)) return {};
        return {Terrain, std::string("environment_") + name + "_2x2_" + digits(number, 4)};
    };

    switch (type) {
    case Plateau1:
    case Plateau2:
    case Plateau3:
    case Plateau4: return {Terrain, plateauPicture(shard.ShardID, type, variant)};
    case logicType::Building: return buildingPicture(shard, at, viewer);
    // Woods and rocks of one step share half of their four pictures with the next step.
    case Wood: return step == 3 ? SpriteCollectionStringData{} : resource("trees", variant.oneToFour + 2 * step);
    // The numbers are 1 to 4 for complete rocks, 3 to 6 after one step and 5 to 8 after two.
    case Stone: return step == 3 ? SpriteCollectionStringData{} : resource("rocks", variant.oneToFour + 2 * step);
    case Iron: return resource("metal_iron", 1);
    case Clay: return resource("clay", variant.oneToEight);
    case Marble: return resource("marble", variant.oneToEight);
    case Gold: return resource("metal_gold", 1);
    case Lead: return resource("metal_lead", 1);
    case Silver: return resource("metal_silver", 1);
    case RuinAnchor: return {Terrain, rubblePicture(tile.data(), variant)};
    // Unlike woods and rocks, scrub has four pictures of its own for each step and is still shown
    // at step 3, with the numbers 13 to 16.
    case Scrub: return {Terrain, "environment_scrub_1x1_" + digits(variant.oneToFour + 4 * step, 4)};
    case BridgeRoad: return {Terrain, bridgePicture(shard, at)};
    default: break;
    }
    if (!isBetween(type, Water, Amber) || !ShardIdentifier::isResourceShard(shard.ShardID) ||
        !CanPlaceResourceSprite(shard, at))
        return {};
    // Must keep the order of the types from Water to Amber, since a type's distance from Water is
    // the index: 4 gives "pottery". The range check above keeps the index inside the table.
    constexpr const char* kPlots[] = {
        "water",    "fish",    "basic-furniture", "vegetables",    "pottery",        "oil",       "tunics",  "meat",
        "furs",     "bread",   "utensils",        "salt",          "wine",           "glassware", "togas",   "honey",
        "plumbing", "carpets", "mosaics",         "lemons",        "fine-furniture", "tableware", "flowers", "cakes",
        "spice",    "ivory",   "jewellery",       "dresses",       "cosmetics",      "cushions",  "wool",    "wheat",
        "silk",     "dye",     "linen",           "exotic-plants", "exotic-animals", "amber"};
    return {Terrain, std::string("barb_resource_plot_2x2_") + kPlots[toInt(type) - toInt(Water)]};
}

TileShape getRiverRoadTile(const Shard& shard, IPoint tile, bool isRoad)
{
    return shapeOf(isRoad ? testSurroundingRoadTiles(shard, tile) : testSurroundingRiverTiles(shard, tile));
}

TileShape getPlannedRoadTile(const Shard& shard, IPoint tile, const std::function<bool(IPoint)>& isPlanned)
{
    Surroundings open = testSurroundingRoadTiles(shard, tile);
    // A planned neighbour counts as joined, so the tile looks as it will once the plan is built.
    // kClockwise has to list the directions in the order of `open`.
    for (int i = 0; i < 8; ++i) open[i] = open[i] && !isPlanned(tile + stepOf(kClockwise[i]));
    return shapeOf(open);
}

SpriteCollectionStringData getRiverTileString(TileShape shape, IPoint tile)
{
    const TileVariant variant(tile);
    const int turn = shape.rotation / 90;
    const auto coast = [](const char* kind, char letter, int number) {
        return SpriteCollectionStringData{Terrain, std::string("environment_") + kind + "_coast_" + letter + "_1x1_" +
                                                       digits(number, 4)};
    };
    // The letter stands for the direction: code 105 with rotation 90 gives "KBEH"[1], so the name
    // contains "dock_coast_B". Canals get plain water here, and getCanalBanks() supplies what lies
    // beside it.
    switch (shape.code) {
    case kOpenCorner: return coast("dock", "LCFI"[turn], 1);
    case kOpenSide: return coast("dock", "KBEH"[turn], variant.oneToEight);
    case kTwoOpenSides: return coast("dock", "ADGJ"[turn], 1);
    // Two letters are enough, because two opposite corners look the same after half a turn.
    case kOppositeOpenCorners: return coast("terrain", "MNMN"[turn], variant.oneToFour);
    default: return {Terrain, "environment_terrain_water_1x1_" + digits(variant.oneToFour, 4)};
    }
}

SpriteCollectionStringData getCanalBanks(TileShape shape)
{
    const int code = shape.code;
    const bool isCoast =
        code == kOpenCorner || code == kOpenSide || code == kTwoOpenSides || code == kOppositeOpenCorners;
    // Coasts have their banks in the river's own picture, and water all around has none. What
    // remains are canals: a river that joins just to the north and south has code 110 and gives
    // "environment_canal_1x1_110_0".
    if (code < kOpenCorner || code == kWaterAllAround || isCoast) return {};
    return {Terrain, "environment_canal_1x1_" + std::to_string(code) + "_" + std::to_string(shape.rotation / 90)};
}

SpriteCollectionStringData getRoadTileString(TileShape shape, IPoint tile)
{
    constexpr int kFirstCode = 97;
    // By code, from kFirstCode on, and number of quarter turns. Names that end in "v" have four pictures each.
    constexpr const char* kSuffixes[][4] = {
        {"06", "07", "08", "05"}, {"10", "11", "12", "09"},     {"38", "39", "40", "37"},
        {"42", "42", "42", "42"}, {"17", "18", "19", "20"},     {"13", "14", "15", "16"},
        {"43", "44", "45", "46"}, {"36", "33", "34", "35"},     {"01v", "02v", "04v", "03v"},
        {"21", "22", "23", "24"}, {"25", "26", "27", "28"},     {"41", "41", "41", "41"},
        {"30", "29", "29", "30"}, {"31v", "32v", "33v", "34v"}, {"47v", "47v", "47v", "47v"},
    };
    const int row = shape.code - kFirstCode;
    // The cast turns a negative row into a huge number, so one comparison covers codes below and
    // above the table.
    if (size_t(row) >= std::size(kSuffixes)) return {};
    std::string name = std::string("environment_road-set_1x1_") + kSuffixes[row][shape.rotation / 90];
    // The "v" stays in the name: a straight road from north to south has code 110 and the suffix
    // "31v", and variant 3 makes it "31v03".
    if (name.back() == 'v') name += digits(TileVariant(tile).oneToFour, 2);
    return {Terrain, name};
}

std::vector<Rock> findRocks(const Shard& shard)
{
    std::vector<Rock> rocks;
    std::array<bool, ShardLayout::kNumTiles> taken{};
    for (const IPoint corner : allTiles()) {
        const logicType type = shard.tile(corner).type();
        // A rock's tiles share one type, so the first one reached stands for the whole square, and
        // marking the square as taken keeps the others from being counted as rocks. This needs
        // allTiles() to reach the north-west tile first.
        if (!isBetween(type, logicType::Mountain, logicType::Mountain4) || taken[tileIndexOf(corner)]) continue;
        const int size = toInt(type) - toInt(logicType::Mountain) + 1;
        TileRect(corner, size).forEachTile([&](IPoint tile) { taken[tileIndexOf(tile)] = true; });
        // Stores the south-west tile, where pictures are placed: a rock of size 3 found at (10,
        // 20) is kept with the tile (10, 22).
        rocks.push_back({corner + IPoint(0, size - 1), size});
    }
    return rocks;
}

SpriteCollectionStringData getRockString(const Rock& rock)
{
    // Numbered in blocks of four by size, as plateaus are: size 2 uses 5 to 8.
    const int number = TileVariant(rock.tile).oneToFour + 4 * (rock.size - 1);
    return {Terrain, "environment_city-edge-stone_" + sizeSign(rock.size) + "_" + digits(number, 4)};
}
