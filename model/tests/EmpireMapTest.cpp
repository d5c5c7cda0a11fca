/*
 * Checks how the bytes of a map file become a MapDefinition that answers questions about places,
 * and how ways are found along links. smallMap() fills a MapFile that encodes itself, while
 * oldFile() writes the layouts of several versions by hand; both go through MapDefinition::read(),
 * which returns nothing and fills in an error text when it rejects a file. Places are looked up by
 * an ID made from their position, whereas shard IDs also contain the type and the world. The test
 * of routes needs no file and adds its links directly.
 */
#include "base/ByteStream.h"
#include "base/Find.h"
#include "base/tests/Flipped.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/PlaceOfType.h"
#include "model/rules/ShardIdentifier.h"

#include <gmock/gmock.h>

using testing::ElementsAre;
using namespace ShardIdentifier;

namespace {

constexpr MapFile::Triangle kTriangle{{{10, 20}, {30, 20}, {10, 40}}};

MapFile smallMap()
{
    MapFile map;
    map.width = 3000;
    map.height = 2500;
    // The last of the nodes lies in this province, which is why it's read as PLAYER_LEVEL_0_FEEDIN
    // although its kind is City.
    map.feedInProvinceID = 9;
    map.feedInHome = {100, 100};
    // Kind, position, province, level, level of the province, resource, capital
    map.nodes = {{MapFile::City, {10, 20}, 1, 2, 1, 0, {10, 30}},
                 {MapFile::Capital, {10, 30}, 1, 5, 1, 0, {10, 30}},
                 {MapFile::Town, {10, 40'000}, 2, 1, 3, toInt(Commodities::Amber), {10, 30}},
                 {MapFile::City, {90, 100}, 9, 1, 4, 0, {10, 30}}};
    map.settlements = {{.position = {100, 40}, .level = 1, .provinceID = 2, .provinceLevel = 2}};
    map.links = {{{10, 20}, {10, 30}}, {{10, 30}, {100, 40}}, {{10, 30}, {7, 7}}};
    map.markers = {{.x = 5, .y = 6, .invasionMarker = 3, .targets = {71, 72}}};

    MapFile::Province province;
    province.id = 1;
    province.regionName = "MoesiaS  ";  // files have short names, padded with spaces
    // The triangles share the edge from (30, 20) to (10, 40), so their six corners are only four
    // different points, the number expected in pointList.
    province.triangles = {kTriangle, {{{30, 20}, {10, 40}, {30, 40}}}};
    province.border = {{10, 20}, {30, 40}};
    province.neighbours = {2};
    province.openOrder = 4;
    map.provinces = {province};
    MapFile::Polygon zone;
    zone.provinceID = 1;
    zone.triangles = {kTriangle};
    map.settlementZones = {zone};
    // Set after settlementZones has taken its copy: a settlement's zone is matched by its ID,
    // while the zones below carry the position of their node.
    zone.node = {10, 20};
    map.nodeZones = {zone};
    map.landZones = {zone};
    map.furthestDistance = 77;
    map.decorations = {{1.5f, 2.5f, 3, 1, 0.5f, 2}};
    return map;
}

TEST(EmpireMap, containsTheDataOfItsFile)
{
    const auto map = MapDefinition::read(smallMap().encode(), "EmpireMap2", {.worldID = 5});
    ASSERT_TRUE(map);

    const int32_t city = makeXYID(10, 20);
    const int32_t capital = makeXYID(10, 30);
    // Files store coordinates in 16 bits since version 10. Read with a sign, 40'000 would become
    // -25'536 and the town couldn't be found.
    const int32_t town = makeXYID(10, 40'000);
    const int32_t settlement = makeXYID(100, 40);
    EXPECT_EQ(map->getMapData(city)->type, ShardType::PLAYER_LEVEL_1_MAINLAND);
    EXPECT_EQ(map->getMapData(town)->type, ShardType::RESOURCE_Amber);
    EXPECT_EQ(map->getMapData(makeXYID(90, 100))->type, ShardType::PLAYER_LEVEL_0_FEEDIN);
    EXPECT_EQ(map->getTradeNodeXY(city), capital);
    EXPECT_EQ(map->getShardIDFromXY(city), placeOfType(ShardType::PLAYER_LEVEL_1_MAINLAND, {10, 20}, 5));
    EXPECT_EQ(map->getSettlement(settlement)->level, 9);  // derived from its position, not the level of the file
    EXPECT_EQ(getType(map->getShardIDFromXY(settlement)), ShardType::SETTLEMENT2_9);
    EXPECT_EQ(map->getProvinceLevel(settlement), 2);
    // A position without a place has the level -1 rather than 0.
    EXPECT_EQ(map->getProvinceLevel(makeXYID(1, 1)), -1);
    EXPECT_THAT(map->zoneLinkMap.getXYLinks(capital), ElementsAre(city, settlement));  // the third link has no target
    EXPECT_THAT(map->invasionMarkers.front().targets, ElementsAre(71, 72));

    // The index is the ID of the province, not its position in the file.
    const PolygonData& province = map->provinceData[1];
    // The short name "MoesiaS" is expanded, and its padding is gone.
    EXPECT_EQ(province.regionName, "Moesia Sup");
    EXPECT_EQ(province.ProvinceLevel, 1);
    EXPECT_EQ(province.pointList.size(), 4u);
    // With the points numbered in order of appearance, the file has the triangles 0, 1, 2 and 1,
    // 2, 3. The whole list is reversed, not each triangle by itself.
    EXPECT_THAT(province.triList, ElementsAre(3, 2, 1, 2, 1, 0)) << "in the reverse order of the file";
    EXPECT_EQ(map->shardZoneArray[city].pointList[1], FPoint(15, 10));  // stored in half units
    EXPECT_EQ(map->settlementLocations.front().pData.pointList.size(), 3u);
    EXPECT_EQ(map->furthestDistanceBetweenTwoPlayerCities, 77);

    const int64_t townID = map->getShardIDFromXY(town);
    const int64_t cityShardID = map->getShardIDFromXY(city);
    EXPECT_EQ(map->findCloseShardToFeedIn(std::array{townID, cityShardID}), cityShardID);
    // The result is -1 if none of the given places is suitable.
    EXPECT_EQ(map->findCloseShardToFeedIn(std::array{townID}), -1);
}

/// Returns a map with one city, one town, one settlement and one link, as files of this version stored it.
Bytes oldFile(int version)
{
    ByteWriter file;
    const auto writePosition = [&](int x, int y) { version < 10 ? file.int32(x).int32(y) : file.int16(x).int16(y); };
    // Version 0 has no version number and starts with the width. The negative sign lets a reader
    // tell the two apart.
    if (version > 0) file.int32(-version);
    file.int32(3000).int32(2500);
    if (version >= 10) {  // the newcomers' province, home and villages
        file.int32(48);
        for (int i = 0; i < 8; ++i) file.int16(i);
    }

    file.int32(2);  // city and town
    for (const auto& [kind, y] : {std::pair(MapFile::City, 20), {MapFile::Town, 30}}) {
        file.int32(kind);
        writePosition(10, y);
        // Files before version 10 number the commodities differently. readsAllVersions expects the
        // reader to translate 24 into today's number of wood.
        constexpr int kOldNumberOfWood = 24;
        file.int32(1).int32(1).int32(1).int32(version < 10 ? kOldNumberOfWood : toInt(Commodities::Wood));
        writePosition(10, 20);
        // readsAllVersions expects a single link from the city, the one written further below, so
        // these numbers have to be read past without adding another.
        if (version < 10) file.int32(1).int32(99);  // a link in its former form
    }
    file.int32(1);  // settlements
    writePosition(100, 40);
    version < 10 ? file.int32(2) : file.int16(2);
    if (version >= 7) writePosition(1, 1);  // province and its level, which are stored like a position
    file.int32(1);                          // links
    writePosition(10, 20);
    writePosition(10, 30);
    if (version >= 10) file.int16(0);      // markers
    if (version >= 9) file.boolean(true);  // the file has polygons

    file.int32(1);  // provinces
    if (version >= 10) {
        file.int32(0).int32(0).int32(0).text("Latium").text("Roma").int16(1).int16(2);
        for (int i = 0; i < 4; ++i) file.int32(0);
        if (version >= 12) file.boolean(false).int32(0).int32(0);
    }
    file.int32(1);  // triangles
    // The corners are (0, 0), (1, 1) and (2, 4): three different points that don't lie on one
    // line.
    for (int i = 0; i < 3; ++i) writePosition(i, i * i);
    if (version >= 10) file.int32(0).int16(0);           // border and neighbours
    file.int32(0).int32(0);                              // zones of nodes and settlements
    if (version >= 10) file.int32(0).int32(0).int32(0);  // land, furthest distance, decorations
    file.int32(0);                                       // unused
    // A member of a local variable isn't moved implicitly on return; without std::move the bytes
    // would be copied.
    return std::move(file.bytes);
}

TEST(EmpireMap, readsAllVersions)
{
    // oldFile() changes its layout at versions 7, 9, 10 and 12, and at the first numbered one. The
    // list has each of these and the versions just before 7, 10 and 12.
    for (const int version : {0, 6, 7, 9, 10, 11, 12}) {
        SCOPED_TRACE(version);
        std::string error;
        const auto map = MapDefinition::read(oldFile(version), "old", {}, &error);
        ASSERT_TRUE(map) << error;
        EXPECT_EQ(map->WorldMapWidth, 3000);
        EXPECT_EQ(map->getMapData(makeXYID(10, 30))->type, ShardType::RESOURCE_Wood);
        EXPECT_EQ(map->getMapData(makeXYID(10, 30))->resource, toInt(Commodities::Wood));
        // The province level of a settlement is only stored since version 7; before that it's
        // unknown.
        EXPECT_EQ(map->settlementLocations.front().provinceLevel, version < 7 ? -1 : 1);
        EXPECT_EQ(map->provinceData[0].pointList.size(), 3u);
        EXPECT_EQ(map->zoneLinkMap.getShardLinksFromXY(makeXYID(10, 20)).size(), 1u);
    }
}

TEST(EmpireMap, rejectsDamagedFiles)
{
    const Bytes file = smallMap().encode();
    for (size_t length = 0; length < file.size(); ++length) {
        // Declared inside the loop, so that the message of an earlier cut can't pass for one of
        // this cut.
        std::string error;
        EXPECT_FALSE(MapDefinition::read(std::span(file).first(length), "cut", {}, &error)) << length;
        EXPECT_FALSE(error.empty());
    }
    // Any result is fine, as long as nothing crashes.
    for (size_t i = 0; i < file.size(); ++i) (void)MapDefinition::read(flipped(file, i), "damaged", {});
    MapFile map = smallMap();
    // The file is well-formed here, and only the reference is wrong, so the reader has to check
    // IDs as well as lengths.
    map.settlementZones.front().id = 1;  // only settlement 0 exists
    EXPECT_FALSE(MapDefinition::read(map.encode(), "lost", {}));
}

TEST(EmpireMap, findsWaysBetweenPlaces)
{
    // 1 - 2 - 3 - 4, and a longer route 1 - 5 - 6 - 3. There is no place 9.
    ZoneLinkMap map;
    // With y = 0 the ID of a position equals its x, so the numbers in the drawing serve as both.
    const auto shardIDOf = [](int32_t xyID) { return placeOfType(ShardType::TRADE, {xyID, 0}); };
    // Each link is added once but can be used in both directions, as the way from 1 to 2 and back
    // shows below.
    for (const auto& [from, to] : {std::pair(1, 2), {2, 3}, {3, 4}, {1, 5}, {5, 6}, {6, 3}})
        map.addNewLink(shardIDOf(from), shardIDOf(to));
    const auto places = [](const std::vector<int64_t>& shards) { return partOfEach(shards, getXYID); };

    const int64_t owned[] = {shardIDOf(1)};
    EXPECT_THAT(places(map.getNeighbouringShards(owned, /*depth=*/0)), ElementsAre(2, 5)) << "at least one step";
    // Places come in order of their distance: 2 and 5 after one step, 3 and 6 after two. The owned
    // place 1 isn't among them.
    EXPECT_THAT(places(map.getNeighbouringShards(owned, /*depth=*/2)), ElementsAre(2, 5, 3, 6));
    // routeToTargetZone() counts the places between the two.
    EXPECT_EQ(map.routeToTargetZone(1, std::vector{2}), 0);
    EXPECT_EQ(map.routeToTargetZone(1, std::vector{4}), 2);
    // 0 means a direct neighbour, so a place that can't be reached needs a different result, -1.
    EXPECT_EQ(map.routeToTargetZone(1, std::vector{9}), -1);

    // A route leaves out its start and ends with its target.
    EXPECT_THAT(places(*map.generateRoute(1, 4)), ElementsAre(2, 3, 4));
    const std::vector waypoints{6};
    // The waypoint forces the longer way through 5 and 6, although 1 - 2 - 3 - 4 has fewer steps.
    EXPECT_THAT(places(*map.generateRoute(1, 4, waypoints)), ElementsAre(5, 6, 3, 4));
    EXPECT_THAT(places(*map.generateRoute(1, 1)), ElementsAre(2, 1)) << "to the nearest place and back";
    EXPECT_FALSE(map.generateRoute(1, 9));
}

}
