/*
 * Checks how a city is turned into pictures and how the player's touches on the map are read. Most
 * tests set up a Grassland, change its tiles or buildings, and compare what processTileElement
 * returns for a viewer at the fixed time kNow. The CityPicturesTest group instead runs through
 * large ranges of types, ranks and neighbours and looks for the picture files on disk. The last
 * tests cover taps, the drawing of roads and the search for a building place, which work on tiles
 * without looking at pictures.
 */
#include "base/Files.h"
#include "base/Find.h"
#include "client/city/BuildingOverlays.h"
#include "client/city/BuildingSprites.h"
#include "client/city/ForumLook.h"
#include "client/city/MapTap.h"
#include "client/city/MonumentLooks.h"
#include "client/city/PlacementSearch.h"
#include "client/city/RoadLines.h"
#include "client/city/TileMapManager.h"
#include "client/city/TileSprites.h"
#include "client/city/Walkers.h"
#include "client/city/pages/BuildingPicture.h"
#include "model/city/BuildingPlacement.h"
#include "model/layer/Directions.h"
#include "model/rules/Buildings.h"
#include "model/rules/Houses.h"
#include "model/rules/Production.h"
#include "model/shard/PlayerSlots.h"
#include "model/shard/Shard.h"
#include "model/tests/city/CityFixture.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <set>

using testing::ElementsAre;
using enum SpriteCollection;

namespace {

constexpr int64_t kNow = 20'000'000;  // game ticks
constexpr PlayerID kPlayer{1};
constexpr PlayerID kNeighbour{4};

// A test city whose ground can be painted. Both corners of fill() are included, and it writes the
// data together with the type, so that nothing is left over from an earlier fill.
struct Grassland : TestCity {
    using TestCity::TestCity;

    void fill(IPoint from, IPoint to, logicType type, int data = 0)
    {
        for (int y = from.y; y <= to.y; ++y)
            for (int x = from.x; x <= to.x; ++x) {
                tile(x, y).set_type(type);
                tile(x, y).set_data(uint8_t(data));
            }
    }
    std::string spriteAt(int x, int y) const
    {
        return processTileElement(*this, {x, y}, {kPlayer}, kNow).mapGraphicCollectionData.spriteName;
    }
};

/// Returns whether the game's pictures and icons contain the sprite.
bool hasPicture(const SpriteCollectionStringData& sprite)
{
    // The path is relative, so the tests must be run from a folder that lies next to the assets.
    const std::filesystem::path assets = "../assets";
    const std::string& name = sprite.spriteName;
    if (sprite.collection == Icons) return exists(assets / "icons/Icons" / (name + ".svg"));
    if (sprite.collection == ResourceIcons62) {
        // These names end with a size that the files don't have: "x_62" is looked up as "x.svg".
        constexpr std::string_view kSizeEnding = "_62";
        return exists(assets / "icons/ResourceIconsSheet" /
                      (name.substr(0, name.size() - kSizeEnding.size()) + ".svg"));
    }
    return exists(assets / "sprites" / nameOf(sprite.collection) / (name + ".png"));
}

/// Everything that a city can contain must have a picture.
struct CityPicturesTest : testing::Test {
    // Gaps are collected here and reported together in TearDown, so one run lists them all instead
    // of stopping at the first. As it is a set, a picture that many tiles share is listed once.
    std::set<std::string> missing;
    const std::string clips = contentOf("../assets/sprites/Idle/idle.json");  // the list of all animations

    void TearDown() override { EXPECT_THAT(missing, testing::IsEmpty()); }

    void check(const SpriteCollectionStringData& sprite)
    {
        // A sprite that isn't shown needs no file, so callers can pass empty results without
        // checking them first.
        if (sprite.isShown() && !hasPicture(sprite))
            missing.insert(wordOf(sprite.collection) + "/" + sprite.spriteName);
    }
    void checkTile(const Shard& shard, IPoint tile, const CityViewer& viewer)
    {
        const TileSpriteData record = processTileElement(shard, tile, viewer, kNow);
        check(record.mapGraphicCollectionData);
        for (const SpritePiece& piece : record.pieces) check(piece.sprite);
        check(GetCommodityImageCollectionSmall(record.commodityType));
        check(GetCommodityImageCollectionSmall(record.missingCommodity));
        // The list is searched as plain text, not parsed. The quotation marks and the ending "_0"
        // make sure that the whole name of a clip's first frame is found, not a part of a longer
        // name.
        if (!record.animation.empty() && clips.find('"' + record.animation + "_0\"") == clips.npos)
            missing.insert("Idle/" + record.animation);
    }
};

TEST_F(CityPicturesTest, existForAllBuildings)
{
    Grassland city;
    for (const buildingTypes type : allBetween(buildingTypes::House, buildingTypes::Colony)) {
        constexpr int kTopRank = 50;
        for (int rank = 0; rank <= kTopRank + 1; ++rank) {  // parks have another picture above the top
            // Each rank also tries another viewer, place and stock, and whether the building is complete.
            CityViewer viewer{.player = kPlayer, .isNewcomersIsland = rank > kTopRank, .paxRomanaStatue = rank / 5};
            viewer.isPirateArmy = [rank](int) { return rank % 2 == 0; };
            check(GetBuildingString(type, rank, viewer, &city));
            if (getBuildingSize(type) < 1) continue;
            // The remainders vary independently. Rank 7 stands at x = 100, holds 50'000 and is
            // complete; rank 8 stands at x = 60, holds 100'000 and is still being built until 2 *
            // kNow.
            Building building = city.place(type, {60 + 40 * (rank % 2), 90}, 700);
            building.set_buildingUpgradeRank(int16_t(rank));
            building.set_storedCommodities(rank % 3 * 50'000);
            building.set_B5_CompletionTime(rank % 4 ? 0 : 2 * kNow);
            checkTile(city, anchorOf(building), viewer);
            // Clears the ground for the next rank, which is placed with the same ID again. The
            // area covers both places.
            city.fill({40, 60}, {130, 130}, logicType::Grass);
        }
        check(GetPlotSpriteStringCollection(type));
    }
}

TEST_F(CityPicturesTest, existForAllGround)
{
    for (const ShardType place :
         {ShardType::PLAYER_LEVEL_1_MAINLAND, ShardType::RESOURCE_nothing, ShardType::BARB_STRONGHOLD_2_INNER}) {
        Grassland shard(place);
        for (const auto& [name, number] : enumNames<logicType>().entries())
            for (int data = 0; data < 256; data += 5)
                for (int spot = 0; spot < 12; ++spot) {  // variants depend on the place
                    // The spots are three tiles apart, so the blocks of two by two tiles in a row
                    // don't touch.
                    const IPoint corner(10 + spot * 3, 10 + data % 7);
                    // The whole block gets the same type, because some ground, such as a wood, has
                    // one picture for four tiles. The corner is the south-west tile, which carries
                    // that picture; y grows towards the south.
                    for (const IPoint& step : {IPoint(0, 0), IPoint(1, 0), IPoint(0, -1), IPoint(1, -1)}) {
                        Tile tile = shard.tile(corner + step);
                        tile.set_type(logicType(number));
                        tile.set_data(uint8_t(data));
                        tile.set_building(0);
                    }
                    checkTile(shard, corner, {kPlayer});
                }
    }
    // Rocks are also asked for directly, in four sizes and at 20 places, since the single blocks
    // above can't form the larger ones.
    for (int size = 1; size <= 4; ++size)
        for (int x = 0; x < 20; ++x) check(getRockString({{x, 40}, size}));
}

/// Tries all ways in which roads and rivers continue on the neighbouring tiles.
TEST_F(CityPicturesTest, existForAllRoadsAndRivers)
{
    constexpr int kFirstShape = 97;
    constexpr int kLastShape = 111;
    for (int code = kFirstShape; code <= kLastShape; ++code)
        for (int rotation = 0; rotation < 360; rotation += 90)
            for (int spot = 0; spot < 40; ++spot) {
                check(getRoadTileString({code, rotation}, {spot, spot * 3}));
                check(getRiverTileString({code, rotation}, {spot, spot * 3}));
            }
    Grassland city;
    for (const logicType type : {logicType::River, logicType::Road1})
        for (int grassMask = 0; grassMask < 256; ++grassMask) {  // all combinations of neighbours; a bit for each
            // The previous mask has left grass behind, so the whole square is painted again before
            // the next one.
            city.fill({59, 59}, {61, 61}, type);
            // Bit i stands for the neighbour in direction kClockwise[i]. Mask 5, with bits 0 and
            // 2, turns the first and the third neighbour into grass and leaves the other ones
            // joined to the middle tile.
            for (size_t i = 0; i < kClockwise.size(); ++i)
                if (grassMask >> i & 1) city.tile(IPoint(60, 60) + stepOf(kClockwise[i])).set_type(logicType::Grass);
            checkTile(city, {60, 60}, {kPlayer});
        }
}

TEST_F(CityPicturesTest, existForAllPillars)
{
    for (int rank = 0; rank <= 220; ++rank) {
        // Ranks 0 to 62 go with the toppers 1000 to 1062; from 63 on the number is 0.
        const auto topper = ForumTopperIDs(rank < 63 ? 1000 + rank : 0);  // each forum topper once, then none
        for (const SpritePiece& piece : pillarPieces(rank, topper)) check(piece.sprite);
    }
}

TEST(CityTiles, monumentsRiseLevelByLevel)
{
    // Only the pieces of the look are counted. An empty prefix fits every name and so gives the
    // number of all pieces.
    const auto count = [](buildingTypes type, int level, std::string_view prefix) {
        const MonumentLook look = lookOfMonument(type, level);
        return std::ranges::count_if(
            look.pieces, [prefix](const SpritePiece& piece) { return piece.sprite.spriteName.starts_with(prefix); });
    };
    using enum buildingTypes;
    // The levels show how work proceeds: stone blocks give way to scaffolding, and statues come
    // near the end. At level 50 the scaffolding is gone, and the column and the circus have no
    // separate pieces left.
    const struct {
        buildingTypes type;
        int level;
        const char* prefix;  // of the pictures to count; "" = all
        int count;
    } cases[] = {
        {Vavurod_column, 1, "", 0},
        {Vavurod_column, 20, "column_building_", 4},
        {Vavurod_column, 20, "Coliseum_Scaffolding", 6},
        {Vavurod_column, 23, "column_relief_1", 1},
        {Vavurod_column, 23, "column_blank_2", 1},
        {Vavurod_column, 49, "column_relief_", 12},
        {Vavurod_column, 50, "", 0},
        {Coliseum, 0, "", 0},
        {Coliseum, 7, "Coliseum_stone_blocks", 10},
        {Coliseum, 7, "Coliseum_Scaffolding", 2},
        {Coliseum, 12, "Coliseum_stone_blocks", 0},
        {Coliseum, 12, "Coliseum_Scaffolding", 10},
        {Coliseum, 46, "Coliseum_9x9_0005", 1},
        {Coliseum, 46, "Coliseum_statues_", 4},
        {Coliseum, 49, "Coliseum_statues_", 15},
        {Coliseum, 50, "", 1},
        {CircusMaximum, 7, "bench-", 2},
        {CircusMaximum, 7, "building-wood_", 8},
        {CircusMaximum, 25, "Coliseum_Scaffolding", 16},
        {CircusMaximum, 25, "Coliseum_stone_blocks", 0},
        {CircusMaximum, 39, "Coliseum_Scaffolding", 32},
        {CircusMaximum, 49, "statue-", 31},
        {CircusMaximum, 50, "", 0},
    };
    for (const auto& sample : cases)
        EXPECT_EQ(count(sample.type, sample.level, sample.prefix), sample.count)
            << nameOf(sample.type) << " " << sample.level << " " << sample.prefix;
}

TEST(CityTiles, housesSendOutTheirResidents)
{
    // Each line is one house level, starting with 1. The number in the first column becomes the
    // ending of the clip's name, as in "BaseMale_2", but the dog has no such ending.
    const WalkerTable table("Class,BaseMale,Kid,MuttDog\n2,3,2,2\n1,7,0,0\n1,70,0,0\n");
    EXPECT_EQ(table.GetSpawnDelay(1), 8);  // 60 / (3 + 2 + 2), rounded down
    // The first kind whose threshold reaches the random number comes out. A threshold is the kind's share, that is its
    // residents * delay / 60, plus all earlier thresholds: .4, .667 and 1.333 in the first row, .933 in the second.
    EXPECT_EQ(table.pickResident(1, 0.39f).clips, "BaseMale_2");
    EXPECT_EQ(table.pickResident(1, 0.66f).clips, "Kid_2");
    // The last threshold of this row is above 1, so somebody comes out for every random number up
    // to 1.
    EXPECT_EQ(table.pickResident(1, 1).clips, "MuttDog");
    EXPECT_EQ(table.pickResident(2, 0.93f).clips, "BaseMale_1");
    // 0.94 lies above the row's only useful threshold of .933, so this time nobody comes.
    EXPECT_EQ(table.pickResident(2, 0.94f).clips, "");
    EXPECT_EQ(table.pickResident(3, 0.5f).clips, "");   // 60 / 70 is rounded down to 0, which means that nobody comes
    EXPECT_EQ(table.pickResident(10, 0.5f).clips, "");  // the last line is used for all higher levels
    // A table without lines must give nobody instead of failing.
    EXPECT_EQ(WalkerTable("").pickResident(1, 0.5f).clips, "");
}

TEST(CityTiles, buildingsGrowAtTheirRanks)
{
    // Pairs of neighbouring ranks mark the step to the next picture: 5 and 6 for the academy, 14
    // and 15 for the hospital. Park 51 is one above the top rank and goes back to picture 0000.
    const struct {
        buildingTypes type;
        int rank;
        const char* name;
    } cases[] = {
        {buildingTypes::House_Insula_3, -1, "housing_4x4_0025"},  // houses have no rank
        {buildingTypes::Academy, 5, "academy_6x6_0001"},
        {buildingTypes::Academy, 6, "academy_6x6_0002"},
        {buildingTypes::Academy, 36, "academy_6x6_0005"},
        {buildingTypes::SenateChamber, 6, "Senate_6x6_2"},
        {buildingTypes::SenateChamber, 36, "Senate_6x6_5"},
        {buildingTypes::Hospital, 14, "hospital_6x6_set_0001"},
        {buildingTypes::Hospital, 15, "hospital_6x6_set_0002"},
        {buildingTypes::Hospital, 45, "hospital_6x6_set_0005"},
        {buildingTypes::Cistern, 1, "cistern_4x4_0000"},
        {buildingTypes::Cistern, 7, "cistern_4x4_0000_lv3"},
        {buildingTypes::Cistern, 10, "cistern_4x4_0001"},
        {buildingTypes::Park, 2, "park_2x2_0001"},
        {buildingTypes::Park, 50, "park_2x2_0016"},
        {buildingTypes::Park, 51, "park_2x2_0000"},
        {buildingTypes::BarbHall19, 0, "barbarian_3x3_01"},
        {buildingTypes::Wharf_Wood, 9, ""},
    };
    for (const auto& [type, rank, name] : cases) EXPECT_EQ(GetBuildingString(type, rank).spriteName, name);
    // Wharf_Wood has no name in the table above because the wharf's picture is chosen by its own
    // function.
    EXPECT_EQ(GetWharfSprite(4).spriteName, "wharf_2x2_0001");
    EXPECT_EQ(GetWharfSprite(50).spriteName, "wharf_2x2_0011");
}

TEST(CityTiles, tilesJoinTheirNeighbours)
{
    Grassland city;
    city.fill({20, 20}, {20, 20}, logicType::Road1);
    EXPECT_EQ(city.spriteAt(20, 20), "environment_road-set_1x1_41");  // without neighbours
    city.fill({19, 19}, {21, 21}, logicType::Road1);
    EXPECT_THAT(city.spriteAt(20, 20), testing::StartsWith("environment_road-set_1x1_47v0"));  // surrounded by roads
    // Two sides of this tile have no neighbours on the map, and looking for them must still end in
    // a picture.
    city.fill({0, 161}, {5, 161}, logicType::Road1);
    EXPECT_NE(city.spriteAt(0, 161), "");  // at the map's corner

    city.fill({39, 39}, {41, 41}, logicType::River);
    // Only the north-east tile, which touches the middle one diagonally, becomes land. The four
    // direct neighbours remain water, yet the picture must change.
    city.fill({41, 39}, {41, 39}, logicType::Grass);
    EXPECT_EQ(city.spriteAt(40, 40), "environment_dock_coast_L_1x1_0001");  // one corner is land

    // The data of a wood rises while it is cut down, and from 180 on nothing is left of it.
    city.fill({60, 60}, {61, 61}, logicType::Wood, 100);
    EXPECT_THAT(city.spriteAt(60, 61), testing::MatchesRegex("environment_trees_2x2_000[3-6]"));
    EXPECT_EQ(city.spriteAt(61, 61), "");  // one picture for four tiles
    city.fill({60, 60}, {61, 61}, logicType::Wood, 180);
    EXPECT_EQ(city.spriteAt(60, 61), "");

    // The data of a ruin holds the material and the size in one number: the material's base value
    // plus 5 means five by five tiles.
    city.fill({70, 70}, {70, 70}, logicType::RuinAnchor, kStoneRubble + 5);
    EXPECT_EQ(city.spriteAt(70, 70), "rubble_stone_5x5_0001");
    city.fill({70, 70}, {70, 70}, logicType::RuinAnchor, kWoodRubble + 5);
    EXPECT_EQ(city.spriteAt(70, 70), "rubble_wood_5x5_0001");
}

TEST(CityTiles, aBuildingShowsItsState)
{
    Grassland city;
    Building house = city.place(buildingTypes::House_Hovel_5, {40, 58}, 500);
    house.set_B1_GotRoadRoute(true);
    // The owner's viewer finds a road for every building, so a missing road can only come from the
    // house's own flag. The neighbour's viewer has no such function.
    const CityViewer owner{.player = kPlayer, .hasRoad = [](int) { return true; }};
    const CityViewer neighbour{kNeighbour};
    const auto tileFor = [&](const CityViewer& viewer) {
        return processTileElement(city, anchorOf(house), viewer, kNow);
    };
    EXPECT_EQ(tileFor(owner).xWidth, 3);
    EXPECT_EQ(tileFor(owner).overlayStatus, BuildingOverlayType::None);
    EXPECT_EQ(tileFor(owner).buildingRank, 5);
    house.set_B1_GotRoadRoute(false);
    EXPECT_EQ(tileFor(owner).overlayStatus, BuildingOverlayType::NeedsRoad);
    // A missing road is the owner's business and stays hidden from others, while a building that
    // is switched off is seen by the neighbour too.
    EXPECT_EQ(tileFor(neighbour).overlayStatus, BuildingOverlayType::None);
    house.set_turnedOn(false);
    EXPECT_EQ(tileFor(neighbour).overlayStatus, BuildingOverlayType::Disabled);

    house.set_B5_CompletionTime(kNow - 2000);  // just completed; the scaffolding stays for three seconds
    // The tile reports the end of the scaffolding, not of the work: kNow - 2000 + 3000 = kNow +
    // 1000. With kNow - 4000 that moment has passed, and the pieces are gone.
    EXPECT_EQ(tileFor(owner).completionTime, kNow + 1000);
    EXPECT_EQ(tileFor(owner).pieces.front().sprite.spriteName, "under_construction_scaffolding_3x3_back");
    house.set_B5_CompletionTime(kNow - 4000);
    EXPECT_TRUE(tileFor(owner).pieces.empty());

    Building yard = city.place(buildingTypes::TimberYard, {50, 58}, 501);
    yard.set_buildingUpgradeRank(2);
    yard.set_B5_CompletionTime(kNow + 1000);
    // The yard already has rank 2, but until the upgrade is complete the capacity of rank 1
    // counts. Stock is kept in thousandths, hence the factor.
    yard.set_storedCommodities(getLocalStorageBasedOnUpgrade(Commodities::Wood, 1) * Building::kThousandths);
    EXPECT_TRUE(processTileElement(city, anchorOf(yard), owner, kNow).isFull()) << "the upgrade isn't complete yet";

    // Houses and forums have a type for each level.
    city.setPlayerZoneMapping(city.getZone(40, 58), kPlayer);
    house.set_B5_CompletionTime(kNow + 1000);
    // The same rule without a rank: a Hovel_5 that is still being built is full at the cap of
    // Hovel_4, and the Forum_2 below at the capacity of Forum_1.
    house.set_B4_StoredPrestige(getPrestigeCap(buildingTypes::House_Hovel_4, city.ShardID));
    EXPECT_TRUE(tileFor(owner).isFull());
    Building forum = city.place(buildingTypes::Forum_2, {30, 58}, 3);
    forum.set_B5_CompletionTime(kNow + 1000);
    forum.set_B4_Stored_Forum_Tax(getForumTaxCapacity(buildingTypes::Forum_1) *
                                  GameSettings::forumTaxFixedPointMultiplier);
    EXPECT_TRUE(processTileElement(city, anchorOf(forum), owner, kNow).isFull());

    // Computes the tile anew on each call, so the second check sees the card. The viewer is the
    // neighbour, which shows that the owner's cards count, not those of whoever is looking.
    const auto isYardFull = [&] { return processTileElement(city, anchorOf(yard), neighbour, kNow).isFull(); };
    EXPECT_TRUE(isYardFull());
    addCard(*city.getPlayerSlot(kPlayer), {.duration = kNow, .cardType = Cards::Wood_Production_Rate_Boost_Level_1});
    EXPECT_FALSE(isYardFull()) << "the owner's card doubles the capacity";
}

TEST(CityTiles, pagesShowTheSamePicturesAsTheMap)
{
    using enum buildingTypes;
    constexpr IPoint kNorthWest(40, 40);
    constexpr IPoint kNorthEast(120, 40);
    // The arch is tried in two corners of the map, as its picture depends on the place. The
    // cushions are the one case with a second piece, for the goods.
    for (const auto& [type, tile, hasGoods] : {std::tuple(ExitArch, kNorthWest, false),
                                               {ExitArch, kNorthEast, false},
                                               {Production_Wood, kNorthWest, false},
                                               {Production_Cushions, kNorthWest, true}}) {
        // A new shard for each case lets all of them use the same ID and the same ground.
        Grassland shard(ShardType::RESOURCE_nothing);
        const Building building = shard.place(type, tile, 500);
        const auto pieces = picturePieces(type, 1, pictureStateOf(building, shard, /*isOwn=*/true));
        const TileSpriteData onMap = processTileElement(shard, anchorOf(building), {kPlayer}, kNow);
        // The page and the map reach their picture by different functions, so this comparison
        // keeps them in step when one of them changes.
        EXPECT_EQ(pieces.front().sprite, onMap.mapGraphicCollectionData) << nameOf(type);
        EXPECT_EQ(pieces.size(), hasGoods ? 2u : 1u) << nameOf(type);
    }
}

TEST(CityTiles, fortsAndColoniesShowTheirState)
{
    Grassland city;
    const CityViewer owner{kPlayer};
    const CityViewer neighbour{kNeighbour};
    const auto tileFor = [&](const CityViewer& viewer) {
        // Looks the building up by its ID each time, because the colony below takes over the
        // fort's ID 500.
        return processTileElement(city, anchorOf(*city.getBuildingPtr(500)), viewer, kNow);
    };
    Building fort = city.place(buildingTypes::Fort, {40, 58}, 500);
    const auto pictureFor = [&](const CityViewer& viewer) {
        // The viewer is recognised by its address, so pictureFor must be called with the owner
        // object itself; a copy would count as a neighbour.
        const int state = pictureStateOf(fort, city, /*isOwn=*/&viewer == &owner);
        const std::string onMap = tileFor(viewer).mapGraphicCollectionData.spriteName;
        EXPECT_EQ(picturePieces(buildingTypes::Fort, 1, state).front().sprite.spriteName, onMap)
            << "on the fort's page";
        return onMap;
    };
    EXPECT_EQ(pictureFor(neighbour), "Fort_01_with_banner");
    fort.set_B1_FortDamaged(40);  // only the owner still sees the banner
    EXPECT_EQ(pictureFor(neighbour), "Fort_02_without_banner");
    EXPECT_EQ(pictureFor(owner), "Fort_02_with_banner");
    EXPECT_TRUE(tileFor(owner).isBurning);
    // Setting the time is enough to put out the fire, although the damage of 40 is still recorded.
    fort.set_B5_RepairCompleteTime(2 * kNow);  // the repair has begun
    EXPECT_FALSE(tileFor(owner).isBurning);

    Building colony = city.place(buildingTypes::Colony, {40, 58}, 500);
    // The value 5 would be read as an attacker if the type of the building weren't checked first.
    colony.set_B4_Wharf_Wood(5);  // wood for the next level; other buildings keep their attacker's ID in these bytes
    EXPECT_FALSE(tileFor(neighbour).isTintedRed);
}

TEST(CityTiles, forumsAndPillarsAreStackedByRank)
{
    // Cuts each name after its first underscore, so the lists below show just the shape and the
    // step of a piece.
    const auto names = [](const std::vector<SpritePiece>& pieces) {
        return partOfEach(pieces, [](const SpritePiece& piece) {
            return piece.sprite.spriteName.substr(piece.sprite.spriteName.find('_') + 1);  // without the prefix
        });
    };
    // The pieces come in the order in which they are drawn. At rank 12 the north side is one step
    // ahead of the other three; at rank 51 the ground alone is left.
    EXPECT_THAT(names(forumPieces(12)), ElementsAre("3x3_bit_ground_2", "3x3_bit_N_3", "3x3_bit_E_2", "3x3_bit_S_2",
                                                    "3x3_bit_W_2", "3x3_bit_middles_1"));
    EXPECT_THAT(names(forumPieces(51)), ElementsAre("3x3_bit_ground_6"));
    // Pillars are listed from the bottom to the top, with the topper as the last piece. Rank 0 has
    // no base or middle yet but can already carry a statue.
    EXPECT_THAT(names(pillarPieces(14, {})), ElementsAre("v3_base", "v3_middle-ABAB", "v2_middle-A", "v2_top"));
    EXPECT_THAT(names(pillarPieces(0, ForumTopperIDs::alphaGold)), ElementsAre("v1_top", "statue_A_gold"));
    EXPECT_EQ(pillarPieces(205, {}).size(), 23u);
    // Rank 300 lies far above the ranks whose pictures are checked, and it must still give a
    // pillar with a middle part.
    EXPECT_THAT(names(pillarPieces(300, {}))[1], "v12_middle-C");
}

TEST(CityTiles, onlyChangedTilesAreReturned)
{
    Grassland city;
    // The manager remembers what it returned last. The first call therefore gives the whole city,
    // and the second gives nothing, as no tile has changed in between.
    TileMapManager tiles;
    const CityViewer viewer{kPlayer};
    city.place(buildingTypes::Well, {40, 60}, 500);
    EXPECT_FALSE(tiles.generateTileMap(city, viewer, kNow).empty());
    EXPECT_TRUE(tiles.generateTileMap(city, viewer, kNow).empty());
    city.tile(80, 80).set_type(logicType::Road1);
    // The area around (10, 10) doesn't reach the new road. The change must stay pending, so that
    // the full run after it still reports (80, 80).
    EXPECT_THAT(tiles.regeneratePartialTileMap(city, viewer, kNow, {10, 10}, 5), testing::IsEmpty());
    EXPECT_THAT(tiles.generateTileMap(city, viewer, kNow), ElementsAre(IPoint(80, 80)));
    city.getBuildingPtr(500)->set_turnedOn(false);
    EXPECT_THAT(tiles.regeneratePartialTileMapForBuilding(city, viewer, kNow, 500), ElementsAre(IPoint(40, 61)));
}

TEST(CityTiles, aTapPrefersThePlayersOwnBuildings)
{
    Grassland city;
    city.setPlayerZoneMapping(city.getZone(40, 40), kPlayer);
    // The forum is needed: a player without one can't tap anything, as the last check shows.
    city.place(buildingTypes::Forum, {30, 30}, 3);
    // A tap hits a building at its south-west tile, for example the first well at (40, 41).
    city.place(buildingTypes::Well, {40, 40}, 500);                        // the player's building
    city.place(buildingTypes::Well, {44, 40}, 501, kNeighbour);            // a neighbour's building
    city.place(buildingTypes::Well, {100, 120}, 502, kNeighbour);          // a neighbour's building on foreign ground
    city.place(buildingTypes::BarbHall, {48, 40}, 503, PlayerID::Nobody);  // in the player's suburb
    city.fill({38, 45}, {38, 45}, logicType::Scrub);
    city.fill({100, 125}, {100, 125}, logicType::Scrub);
    city.fill({38, 46}, {38, 46}, logicType::Road1);
    city.fill({100, 126}, {100, 126}, logicType::Road1);
    const IPoint kNoTile = IPoint::minusOne();
    const struct {
        // The hits run from front to back. In the first case the neighbour's well lies in front,
        // but the player's own well behind it wins; in the second, even scrub on the player's
        // ground wins against it. The barbarians' hall in the player's suburb isn't passed over
        // like this.
        std::vector<IPoint> hits;
        IPoint bubble;  // the tile whose bubble of goods was hit
        MapTap expected;
    } cases[] = {
        {{{44, 41}, {40, 41}}, kNoTile, {MapTap::Building, {40, 41}, 500}},
        {{{44, 41}, {38, 45}}, kNoTile, {MapTap::Clearable, {38, 45}}},
        {{{100, 121}}, kNoTile, {MapTap::Building, {100, 121}, 502}},
        {{{48, 41}, {38, 45}}, kNoTile, {MapTap::Building, {48, 41}, 503}},
        {{{40, 41}}, {40, 41}, {MapTap::Commodity, {40, 41}, 500}},
        {{{60, 60}}, kNoTile, {}},
        {{{100, 125}}, kNoTile, {}},  // scrub on a neighbour's ground can't be tapped …
        // … and doesn't hide the building behind it.
        {{{100, 125}, {100, 121}}, kNoTile, {MapTap::Building, {100, 121}, 502}},
        {{{38, 46}}, kNoTile, {MapTap::Clearable, {38, 46}}},
        {{{100, 126}}, kNoTile, {}},  // only the owner can remove a road
        {{}, kNoTile, {}},
    };
    for (const auto& [hits, bubble, expected] : cases)
        EXPECT_EQ(readTap(city, {kPlayer}, hits, bubble, /*canBuildInTown=*/false), expected) << hits.size();
    // A player without a forum.
    EXPECT_EQ(readTap(city, {PlayerID(9)}, std::vector<IPoint>{{40, 41}}, kNoTile, /*canBuildInTown=*/false), MapTap());
}

TEST(CityTiles, roadsAreDrawnInStraightStrokes)
{
    const auto isOwn = [](IPoint tile) { return tile.x <= 50; };
    const auto isFree = [](IPoint tile) { return tile != IPoint(43, 40); };
    // The player owns the ground up to x = 50, can't build on (43, 40) and can pay for 4 tiles.
    // Markers include tiles that can't be built on; the number of valid tiles doesn't.
    RoadLines lines({.isOwnGround = isOwn, .isValid = isFree, .affordable = [] { return 4; }});
    const auto markedTiles = [&] { return partOfEach(lines.markers(), &RoadLines::Marker::tile); };
    const struct {
        IPoint pointer;  // on a diagonal from the first tile, the line is turned counterclockwise
        IPoint last;
        // The pointer's longer side gives the direction: (42, 41) is two steps east and one south,
        // so the line ends at (42, 40) with 3 tiles. The pointer at x = 70 is cut off at the
        // border, which leaves the 11 tiles from 40 to 50.
        size_t count;
    } cases[] = {{{42, 41}, {42, 40}, 3}, {{42, 38}, {40, 38}, 3}, {{42, 42}, {42, 40}, 3},
                 {{38, 38}, {38, 40}, 3}, {{40, 40}, {40, 40}, 1}, {{70, 42}, {50, 40}, 11}};
    lines.SetFirstRoadPoint({40, 40});
    for (const auto& [pointer, last, count] : cases) {
        // Each new end replaces the line drawn so far, since the first point stays the same. The
        // cases therefore don't add up.
        lines.SetRoadEndPoint(pointer);
        ASSERT_EQ(markedTiles().size(), count) << pointer.ToString();
        EXPECT_EQ(markedTiles().back(), last);
    }
    lines.SetRoadEndPoint({44, 40});
    lines.SetFirstRoadPoint({44, 40});  // the next line begins where the first one has ended
    lines.SetRoadEndPoint({44, 41});
    // The first line gives 4 valid tiles, 40 to 42 and 44, and the second adds (44, 41). Their
    // common tile (44, 40) counts once.
    EXPECT_EQ(lines.GetNumValidRoadTiles(), 5);
    EXPECT_FALSE(lines.markers().back().isGood);  // one tile more than the player can pay for
    // The coordinates follow each other as x, y pairs, and the blocked tile (43, 40) is left out.
    EXPECT_THAT(lines.GetRoadPositionsAsBatchArray(), ElementsAre(40, 40, 41, 40, 42, 40, 44, 40, 44, 41));
    // Drawing back to the start of the second line leaves 4 tiles, which the player can pay for
    // again.
    lines.SetRoadEndPoint({44, 40});
    EXPECT_TRUE(lines.markers().back().isGood);
}

TEST(CityTiles, onlyNewTilesCountTowardsTheLimitOfAnOrder)
{
    const auto isRoad = [](IPoint tile) { return tile.y == 40; };
    RoadLines lines({.isOwnGround = [](IPoint) { return true; },
                     .isValid = [&](IPoint tile) { return !isRoad(tile); },
                     .affordable = [] { return 100; },
                     .hasNothingToDo = isRoad});
    // Draws a complete line and closes it, so the result is the total of all lines up to now, not
    // the length of the last one.
    const auto draw = [&](IPoint from, IPoint to) {
        lines.SetFirstRoadPoint(from);
        lines.SetRoadEndPoint(to);
        lines.EndCurrentRoadLine();
        return lines.GetNumValidRoadTiles();
    };
    EXPECT_EQ(draw({10, 40}, {65, 40}), 0);
    // The line has 21 tiles, but the first one is already road and costs nothing of the limit.
    EXPECT_EQ(draw({10, 40}, {10, 60}), 20);
    EXPECT_EQ(draw({10, 40}, {65, 40}), 20) << "along the road again";
    EXPECT_FALSE(lines.isFull());
    // This line has 79 new tiles. With the 20 from before that makes 99, which the player could
    // pay for, so it is the limit of an order that cuts it short.
    EXPECT_EQ(draw({12, 41}, {90, 41}), GameSettings::ROAD_MAX_BATCH);
    EXPECT_TRUE(lines.isFull());
    // Takes back the whole last line, not one tile, which brings the total back to 20.
    EXPECT_TRUE(lines.takeBackLine());
    EXPECT_EQ(lines.GetNumValidRoadTiles(), 20);
    EXPECT_FALSE(lines.isFull());
}

TEST(CityTiles, theNearestPlaceForABuildingIsFound)
{
    Grassland city;
    city.setPlayerZoneMapping(city.getZone(40, 40), kPlayer);
    city.place(buildingTypes::Forum, {30, 30}, 3);
    constexpr int kSize = 2;
    const auto fits = [](IPoint tile) { return tile.x >= 36 && tile.y >= 36; };
    // The search starts from a south-west tile and returns a north-west one.
    EXPECT_EQ(findClosestValidPlacement(city, kPlayer, {40, 41}, kSize, logicType::Empty, fits), IPoint(40, 40));
    EXPECT_EQ(findClosestValidPlacement(city, kPlayer, {33, 41}, kSize, logicType::Empty, fits), IPoint(36, 40));
    EXPECT_EQ(findClosestValidPlacement(city, kPlayer, {33, 41}, kSize, logicType::Empty, [](IPoint) { return false; }),
              std::nullopt);
    // The ground would fit here too, but this player has no suburb to build in, so the search
    // finds nothing.
    EXPECT_EQ(findClosestValidPlacement(city, PlayerID(9), {33, 41}, kSize, logicType::Empty, fits), std::nullopt);
}

}
