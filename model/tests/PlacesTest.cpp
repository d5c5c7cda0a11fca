/*
 * Checks how places and tiles are turned into numbers and back, and how maps are divided into
 * areas. Identifiers, user IDs and stored buildings are encoded and then decoded, while expected
 * numbers written out here pin the formats themselves. Areas are measured by asking for the owner
 * number of tile after tile and summing up the answers. The last test runs many searches over one
 * shared LayerData, where marks of earlier searches must not show up in later ones.
 */
#include "model/layer/Directions.h"
#include "model/layer/LayerData.h"
#include "model/rules/OwnershipAreas.h"
#include "model/rules/PlaceOfType.h"
#include "model/shard/ShardLayout.h"
#include "model/shard/Tiles.h"

#include <gmock/gmock.h>

#include <map>
#include <memory>

using namespace ShardIdentifier;

namespace {

TEST(Places, idsCanBeDecoded)
{
    const int64_t shard = createIdentifier(12, 100, 40'000, ShardType::RESOURCE_Wood, 3);
    EXPECT_LT(getXYID(shard), 0);  // so large a y sets the sign bit, and must still be readable
    EXPECT_EQ(getYPos(getXYID(shard)), 40'000);
    EXPECT_EQ(createIdentifier(12, makeXYID(100, 250), ShardType::RESOURCE_Wood, 3),
              createIdentifier(12, 100, 250, ShardType::RESOURCE_Wood, 3));
    // The call doesn't name world 12, so it has to come from the given shard, while the position
    // is replaced: y was 40,000 there and is 250 here.
    EXPECT_EQ(ToShortString(createIdentifierFromOther(shard, 100, 250, ShardType::RESOURCE_Wood, 3)),
              "03:0012:101:0100:0250");
    EXPECT_EQ(ToString(createIdentifier(12, 1, 2, ShardType::RESOURCE_Exotic_plants, 7)),
              "Live(feedin):  World:12  Type:Barb Town - Exotic_plants X:1 Y:2");
    EXPECT_TRUE(isFeedInShard(createIdentifier(0, 0, 0, ShardType::OLD_PLAYER, SYSTEM_TYPE_FEEDIN_DEV_EXP)) &&
                !isFeedInShard(shard));

    const int64_t user = encodeUserID(12, 3, 77);
    EXPECT_EQ(getWorldIDFromUserID(user), 12);
    EXPECT_EQ(getSystemIDFromUserID(user), 3);
    EXPECT_EQ(getBaseUserIDfromFullUserID(user), 77);
    // A base ID alone doesn't tell the world and the system. They are taken from a shard or from
    // another user, both of world 12 and system 3, so both ways lead to the same full ID.
    EXPECT_EQ(createFullUserIDFrombaseUserIDAndKnownShardID(77, shard), user);
    EXPECT_EQ(createFullUserIDFrombaseUserIDAndKnownUserID(77, encodeUserID(12, 3, 5)), user);
}

TEST(Places, typesDetermineTheKindOfPlace)
{
    // Numbers of ShardType, among them the first and the last one of several kinds of places.
    const struct {
        int type;
        bool isCity;
        bool isTown;
        bool isClaimable;
        bool isVillage;
        int map;          // number of the kind of map
        int mapAtLevel3;  // the same in a province of level 3
    } cases[] = {
        {0, true, false, false, false, 1, 1},    {16, true, false, false, false, 6, 6},
        {39, true, false, false, false, 6, 6},   {40, false, false, true, false, 10, 10},
        {51, false, false, true, false, 16, 16}, {62, false, false, false, false, 20, 20},
        {100, false, true, true, false, 10, 12}, {149, false, true, true, false, 10, 12},
        {150, false, false, true, true, 10, 10}, {174, false, false, false, false, 10, 10},
    };
    for (const auto& [number, isCity, isTown, isClaimable, isVillage, map, mapAtLevel3] : cases) {
        const int64_t shard = placeOfType(ShardType(number));
        EXPECT_EQ(isPlayerShard(shard), isCity) << number;
        EXPECT_EQ(isResourceShard(shard), isTown) << number;
        EXPECT_EQ(isClaimableShard(shard), isClaimable) << number;
        EXPECT_EQ(isSettlement(shard), isVillage) << number;
        EXPECT_EQ(getMapFileType(shard, 0), map) << number;
        EXPECT_EQ(getMapFileType(shard, 3), mapAtLevel3) << number;
    }

    // Starts from the type and not from the levels, because different levels can share a type:
    // province level 5 gives SETTLEMENT4_20 below.
    for (const ShardType type : allBetween(ShardType::SETTLEMENT0_0, ShardType::SETTLEMENT4_20)) {
        int provinceLevel = -1;
        int settlementLevel = -1;
        ASSERT_TRUE(isSettlementType(type, provinceLevel, settlementLevel));
        EXPECT_EQ(generateSettlementTypeID(provinceLevel, settlementLevel), type);
        EXPECT_EQ(nameOf(type), "SETTLEMENT" + std::to_string(provinceLevel) + "_" + std::to_string(settlementLevel));
    }
    EXPECT_EQ(generateSettlementTypeID(5, 20), ShardType::SETTLEMENT4_20) << "Rome has the frontier's types";
    EXPECT_EQ(generateSettlementTypeID(2, 5), ShardType::SETTLEMENT_START) << "stands for a level that doesn't exist";
    EXPECT_EQ(GetCommodityFromShardType(ShardType(106)), Commodities::nothing);
}

TEST(Places, consistOfAreasOfFixedSizes)
{
    // Number of tiles and the inclusive bounds around them. The tiles needn't fill the bounds: 8
    // to 54 by 130 to 153 is 47 * 24 = 1128, a full rectangle, but area 17 of the sacred space has
    // 502 tiles within 24 * 24 = 576.
    struct Area {
        int size = 0;
        int left = 999;
        int right = 0;
        int top = 999;
        int bottom = 0;
        bool operator==(const Area&) const = default;
    };
    const auto areasOf = [](ShardType type) {
        std::map<int, Area> areas;
        const int64_t shard = placeOfType(type);
        for (const auto [x, y] : allTiles()) {
            Area& area = areas[getOwnerDataXY(shard, x, y, 1)];
            // The braces build a new Area from the old values before anything is assigned. The
            // start values 999 and 0 give way to the first tile: one at 8, 130 makes {1, 8, 8,
            // 130, 130}.
            area = {area.size + 1, std::min(area.left, x), std::max(area.right, x), std::min(area.top, y),
                    std::max(area.bottom, y)};
        }
        areas.erase(0);
        return areas;
    };

    const auto city = areasOf(ShardType::PLAYER_LEVEL_1_MAINLAND);
    EXPECT_EQ(city.size(), 16u);
    for (const auto& [number, area] : city) EXPECT_EQ(area.size, 1128) << number;
    EXPECT_EQ(city.at(1), (Area{1128, 8, 54, 130, 153}));
    const auto rome = areasOf(ShardType::PLAYER_LEVEL_5_ROME);
    EXPECT_EQ(rome.size(), 8u) << "numbered from 9 to 16";
    EXPECT_EQ(rome.at(9), (Area{2256, 58, 105, 107, 153}));
    EXPECT_EQ(areasOf(ShardType::RESOURCE_Wood), (std::map<int, Area>{{1, {13'085, 1, 160, 4, 160}}}));
    // The bounds of areas 1 to 4 are quarter turns of each other: x, y becomes y, 161 - x, so 91
    // to 158 by 34 to 160 turns into 34 to 160 by 3 to 70.
    EXPECT_EQ(areasOf(ShardType::BARB_STRONGHOLD_2_INNER), (std::map<int, Area>{{1, {3384, 91, 158, 34, 160}},
                                                                                {2, {3384, 34, 160, 3, 70}},
                                                                                {3, {3384, 3, 70, 1, 127}},
                                                                                {4, {3384, 1, 127, 91, 158}},
                                                                                {5, {400, 71, 90, 71, 90}}}));
    const auto sacred = areasOf(ShardType::SACRED_SPACE_3_INNER);
    EXPECT_EQ(sacred.size(), 17u);
    EXPECT_EQ(sacred.at(1).size, 431);
    EXPECT_EQ(sacred.at(16).size, 504);
    EXPECT_EQ(sacred.at(17), (Area{502, 69, 92, 69, 92}));
}

TEST(Places, tilesStoreFormerBuildings)
{
    using enum logicType;
    const struct {
        TileMemory memory;
        int stored;
        TileMemory read;
    } cases[] = {
        {{Building, 120, 3}, 23'503, {Building, 120, 3}},
        {{Building, 120, 50}, 23'549, {Building, 120, 49}},    // the highest level that can be stored
        {{Building, 250, 3}, 250, {Building, 250, 0}},         // the level is stored only for types below 250
        {{Ruin, 120, 0}, 120, {Building, 120, 0}},             // a ruin is stored as the building that it was
        {{BarbHutRuins, 5, 9}, 12'755, {BarbHutRuins, 5, 0}},  // without a level
    };
    for (const auto& [memory, stored, read] : cases) {
        // The level is added to a number that depends on the type: 23,503 and 23,549 are 23,500
        // plus 3 and 49, as level 50 is cut to 49.
        EXPECT_EQ(encodeMemoryLayer(memory), stored);
        const TileMemory decoded = decodeMemoryLayer(int16_t(stored));
        EXPECT_EQ(decoded.logic, read.logic) << stored;
        EXPECT_EQ(decoded.value, read.value) << stored;
        EXPECT_EQ(decoded.buildingLevel, read.buildingLevel) << stored;
    }
    EXPECT_EQ(decodeMemoryLayer(5000, Scrub).logic, Scrub)
        << "5000 doesn't determine the kind of tile, so the given one stays";
}

TEST(Places, directionsKeepTheirOrder)
{
    EXPECT_THAT(bestDircTable[0], testing::ElementsAre(0, 4, 7, 1, 3, 5, 6, 2));
    EXPECT_EQ(getDircToTarget({5, 5}, {6, 4}), Dircs::NE);
    EXPECT_EQ(getDircToTarget({5, 5}, {5, 5}), Dircs::None);
    EXPECT_EQ(getDistToTarget({3, 9}, {5, 2}), 7);
    for (int direction = 0; direction < 8; ++direction) {
        // Tiles are numbered row by row, so a step in y moves the index by a whole map width and a
        // step in x by one. The three tables must be changed together.
        EXPECT_EQ(sdircOfsets[direction], dircYAdjusts[direction] * ShardLayout::kMapWidth + dircXAdjusts[direction]);
        EXPECT_EQ(stepOf(Dircs(direction)) + stepOf(Dircs(reverseDirections[direction])), IPoint());
    }
    // The tiles around a building of two by two tiles, from its first tile
    const IPoint ring[] = {{0, -1}, {1, -1}, {2, 0}, {2, 1}, {1, 2}, {0, 2}, {-1, 1}, {-1, 0}};
    // These are eight of the twelve tiles around the building; the four corners, such as {-1, -1},
    // are left out.
    for (int i = 0; i < 8; ++i) EXPECT_EQ(getBuildingOffset(2, i), ring[i]) << i;

    EXPECT_EQ(IPoint(FPoint(2.9f, -2.9f)), IPoint(2, -2));
    // A plain cast of NaN or of a number beyond the range of int is undefined in C++, so the
    // conversion has to catch both; they become 0.
    EXPECT_EQ(IPoint(FPoint(NAN, 1e20f)), IPoint());
    EXPECT_EQ(IPoint(3, 4).GetHashCode(), 9066);
    EXPECT_EQ(IPoint::Distance({0, 0}, {3, 4}), 5.0f);
}

TEST(Places, searchesDontSeeOlderResults)
{
    const auto data = std::make_unique<LayerData>();
    constexpr int kNumSearches = 70'000;  // more than there are numbers for searches, so that these are used again
    for (int search = 0; search < kNumSearches; ++search) {
        LayerData::Spread spread(*data);
        ASSERT_FALSE(spread.isReached(5)) << search;
        spread.reach(LayerData::Layer::First, 5, search % 100);
        spread.addToNodeList({5, 0, 5});
        // The operands run from left to right: the first next() takes the node that was just
        // added, and the second one must find the list empty.
        ASSERT_TRUE(spread.isReached(5) && spread.next()->x == 5 && !spread.next());
    }
    // The last search is number 69,999 and stored 99. The value outlives its Spread, because it is
    // kept in the LayerData.
    EXPECT_EQ(data->getSpreadData(LayerData::Layer::First, {5, 0}), (kNumSearches - 1) % 100);
}

}
