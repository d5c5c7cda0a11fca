// Converts the empire's tables into the map files that the game loads.
//     makemap map-with-ground.map map-without.map
#include "base/Files.h"
#include "base/Find.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/RuleTables.h"
#include "model/rules/ShardIdentifier.h"

#include <map>

namespace {

RULE_ROW(HeadRow, (std::string, key), (int, value))
RULE_ROW(NodeRow, (int, x), (int, y), (int, kind), (int, province), (int, level), (int, provinceLevel),
         (int, commodity), (int, tradeX), (int, tradeY), (std::string, name))
RULE_ROW(SettlementRow, (int, ordinal), (int, x), (int, y), (int, province), (int, provinceLevel), (std::string, name))
RULE_ROW(LinkRow, (int, x1), (int, y1), (int, x2), (int, y2))
RULE_ROW(MarkerRow, (int, id), (int, x), (int, y), (int, rotation), (int, size), (int, curve), (int, isOnLand),
         (std::string, targets))
RULE_ROW(ProvinceRow, (int, id), (std::string, name), (std::string, capital), (int, x), (int, y), (int, rotation),
         (int, size), (int, curve), (int, backup), (int, openOrder), (int, feedinOrder), (std::string, neighbours))
RULE_ROW(ShapeRow, (std::string, of), (int, id), (int, part), (std::string, ring), (std::string, triangles))
RULE_ROW(ReliefRow, (std::string, what), (float, x), (float, y), (int, frame), (int, facing), (float, scale),
         (int, zoomTrigger))
const RuleTable<HeadRow> kHead("empire/head");
const RuleTable<NodeRow> kNodes("empire/nodes");
const RuleTable<SettlementRow> kSettlements("empire/settlements");
const RuleTable<LinkRow> kLinks("empire/links");
const RuleTable<MarkerRow> kMarkers("empire/markers");
const RuleTable<ProvinceRow> kProvinces("empire/provinces");
const RuleTable<ShapeRow> kShapes("empire/shapes");
const RuleTable<ReliefRow> kRelief("empire/relief");

[[noreturn]] void stop(const std::string& reason)
{
    logError(reason);
    std::exit(1);
}

int numberOf(std::string_view text)
{
    const auto number = numberIn<int>(text);
    if (!number) stop("\"" + std::string(text) + "\" isn't a number");
    return *number;
}

std::vector<int> numbers(std::string_view text, char separator = ' ')
{
    if (text.empty()) return {};
    return partOfEach(split(text, separator), numberOf);
}

/// Returns the number of a decoration's picture. Mountains, woods and palms follow each other in one row of pictures.
int reliefFrame(const ReliefRow& row)
{
    constexpr int kFirstWood = 5;
    constexpr int kFirstPalm = 8;
    if (row.what == "mountain") return row.frame;
    return row.frame + (row.what == "wood" ? kFirstWood : kFirstPalm);
}

// The map files have the triangles of places in half units, and all others in whole units.
constexpr int kToWholeUnits = 1;
constexpr int kToHalfUnits = 2;

/// Adds the triangles of a piece of land. A polygon can have several pieces, a main land and islands; the outline of
/// the main land becomes the polygon's border, in map units.
void addShape(MapFile::Polygon& polygon, const ShapeRow& shape, int scale)
{
    std::vector<IPoint> ring;
    for (const std::string_view corner : split(shape.ring, ' ')) {
        const std::vector<int> xy = numbers(corner, ',');
        ring.push_back({xy.at(0), xy.at(1)});
    }
    constexpr int kMainLand = 0;
    if (shape.part == kMainLand) polygon.border = ring;
    for (const std::string_view corners : split(shape.triangles, ' ')) {
        MapFile::Triangle& triangle = polygon.triangles.emplace_back();
        const std::vector<int> indices = numbers(corners, ',');
        for (size_t i = 0; i < 3; ++i) triangle.corners[i] = ring.at(size_t(indices.at(i))) * scale;
    }
}

void addPlaces(MapFile& map)
{
    for (const NodeRow& row : kNodes.rows())
        map.nodes.push_back({.kind = row.kind,
                             .position = {row.x, row.y},
                             .provinceID = row.province,
                             .level = row.level,
                             .provinceLevel = row.provinceLevel,
                             .resource = row.commodity,
                             .tradeNode = {row.tradeX, row.tradeY}});
    for (const SettlementRow& row : kSettlements.rows())
        map.settlements.push_back({.position = {row.x, row.y},
                                   .level = settlementLevel(row.x, row.y, row.provinceLevel, /*fileLevel=*/1),
                                   .provinceID = row.province,
                                   .provinceLevel = row.provinceLevel});
    for (const LinkRow& row : kLinks.rows()) map.links.push_back({{row.x1, row.y1}, {row.x2, row.y2}});
    for (const MarkerRow& row : kMarkers.rows())
        map.markers.push_back({.x = row.x,
                               .y = row.y,
                               .invasionMarker = row.id,
                               .textRotation = row.rotation,
                               .textSize = row.size,
                               .textCurve = row.curve,
                               .shouldBeShown = true,
                               .isOnLand = row.isOnLand != 0,
                               .targets = numbers(row.targets)});
}

void addGround(MapFile& map)
{
    std::map<std::pair<std::string, int>, std::vector<ShapeRow>> shapes;
    for (const ShapeRow& row : kShapes.rows()) shapes[{row.of, row.id}].push_back(row);
    const auto addShapes = [&](MapFile::Polygon& polygon, const char* owner, int id, int scale) {
        for (const ShapeRow& part : shapes[{owner, id}]) addShape(polygon, part, scale);
        if (polygon.triangles.empty()) stop("no ground for " + std::string(owner) + " " + std::to_string(id));
    };

    for (const ProvinceRow& row : kProvinces.rows()) {
        MapFile::Province province;
        province.id = province.regionID = row.id;
        province.regionName = row.name;
        province.regionCapitalName = row.capital;
        province.label = {row.x, row.y};
        province.textRotation = row.rotation;
        province.textSize = row.size;
        province.textCurve = row.curve;
        province.isBackup = row.backup != 0;
        province.openOrder = row.openOrder;
        province.feedinOrder = row.feedinOrder;
        province.neighbours = numbers(row.neighbours);
        addShapes(province, "province", province.id, kToWholeUnits);
        map.provinces.push_back(province);
    }

    constexpr int kPlaceLogic = 1;  // the files have this value, but the game doesn't use it
    const auto zoneOf = [](const auto& row) {
        MapFile::Polygon zone;
        zone.provinceID = zone.regionID = row.province;
        zone.logic = kPlaceLogic;
        zone.regionName = row.name;
        return zone;
    };
    for (const NodeRow& row : kNodes.rows()) {
        MapFile::Polygon zone = zoneOf(row);
        zone.node = {row.x, row.y};
        if (row.kind == MapFile::Capital) zone.regionCapitalName = zone.regionName;
        addShapes(zone, "node", ShardIdentifier::makeXYID(zone.node), kToHalfUnits);
        map.nodeZones.push_back(zone);
    }
    for (const SettlementRow& row : kSettlements.rows()) {
        MapFile::Polygon zone = zoneOf(row);
        zone.id = row.ordinal;
        addShapes(zone, "settlement", zone.id, kToHalfUnits);
        map.settlementZones.push_back(zone);
    }
    for (const auto& [key, parts] : shapes)
        if (key.first == "land")
            for (const ShapeRow& part : parts) addShape(map.landZones.emplace_back(), part, kToWholeUnits);

    for (const ReliefRow& row : kRelief.rows())
        map.decorations.push_back({.x = row.x,
                                   .y = row.y,
                                   .frame = reliefFrame(row),
                                   .facing = row.facing,
                                   .scale = row.scale,
                                   .zoomTrigger = row.zoomTrigger});
}

/// Adds further cities for newcomers, as copies of the one on their island. The map doesn't show them.
void addNewcomersCities(MapFile& map)
{
    constexpr int kNumCities = 63;
    const auto* home = findIn(map.nodes, map.feedInHome, &MapFile::Node::position);
    if (!home) stop("the newcomers' island has no city");
    const auto original = *home;
    for (int x = 1; x <= kNumCities; ++x) {
        auto city = original;
        city.position = {x, 1};  // in a row at the map's edge
        map.nodes.push_back(city);
    }
}

void write(const MapFile& map, const char* path)
{
    const Bytes bytes = map.encode();
    std::string error;
    if (!MapDefinition::read(bytes, /*mapName=*/{}, /*options=*/{}, &error))
        stop("the map can't be read back: " + error);
    if (!save(path, bytes)) stop(std::string(path) + " can't be written");
}

}

int main(int argc, char** argv)
{
    if (argc != 3) stop("Usage: makemap FILE FILE-WITHOUT-GROUND");
    if (const std::string fault = loadRules(); !fault.empty()) stop(fault);

    std::map<std::string, int> head;
    for (const auto& [key, value] : kHead.rows()) head[key] = value;
    MapFile map{.width = head.at("width"),
                .height = head.at("height"),
                .feedInProvinceID = head.at("feedInProvinceID"),
                .feedInHome = {head.at("feedInHomeX"), head.at("feedInHomeY")}};
    for (int i = 0; i < kNumFeedInVillages; ++i) {
        const std::string village = "feedInVillage" + std::to_string(i + 1);
        map.feedInVillages[i] = {head.at(village + "X"), head.at(village + "Y")};
    }
    map.furthestDistance = head.at("furthestDistanceBetweenTwoPlayerCities");

    addPlaces(map);
    addGround(map);
    write(map, argv[1]);

    // The newcomers' world needs more cities, but no ground.
    map.hasPolygons = false;
    addNewcomersCities(map);
    write(map, argv[2]);
    return 0;
}
