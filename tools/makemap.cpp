// Converts the empire's tables into the map files that the game loads.
//     makemap assets/empire map-with-ground.map map-without.map
#include "base/Files.h"
#include "base/Find.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"

#include <filesystem>
#include <fstream>
#include <map>

namespace fs = std::filesystem;

namespace {

using Row = std::map<std::string, std::string>;

[[noreturn]] void stop(const std::string& reason)
{
    logError(reason);
    std::exit(1);
}

std::vector<Row> readTable(const fs::path& file)
{
    std::ifstream stream(file);
    std::string line;
    if (!std::getline(stream, line)) stop(file.string() + " can't be read");
    const std::string headings = line;
    const std::vector<std::string_view> columns = split(headings, '\t');
    std::vector<Row> rows;
    while (std::getline(stream, line)) {
        const std::vector<std::string_view> cells = split(line, '\t');
        if (cells.size() != columns.size()) stop("a damaged row in " + file.string() + ": " + line);
        Row& row = rows.emplace_back();
        for (size_t i = 0; i < columns.size(); ++i) row[std::string(columns[i])] = cells[i];
    }
    return rows;
}

template <class Number> Number numberOf(std::string_view text)
{
    const auto number = numberIn<Number>(text);
    if (!number) stop("\"" + std::string(text) + "\" isn't a number");
    return *number;
}

int number(const Row& row, const char* name)
{
    const std::string* cell = findIn(row, name);
    if (!cell) stop(std::string("no column ") + name);
    return numberOf<int>(*cell);
}

float decimal(const Row& row, const char* name) { return numberOf<float>(row.at(name)); }

IPoint point(const Row& row, const char* x = "x", const char* y = "y") { return {number(row, x), number(row, y)}; }

std::vector<int> numbers(std::string_view text, char separator = ' ')
{
    if (text.empty()) return {};
    return partOfEach(split(text, separator), numberOf<int>);
}

/// Returns the number of a decoration's picture. Mountains, woods and palms follow each other in one row of pictures.
int reliefFrame(const Row& row)
{
    constexpr int kFirstWood = 5;
    constexpr int kFirstPalm = 8;
    const std::string& kind = row.at("what");
    const int frame = number(row, "frame");
    if (kind == "mountain") return frame;
    return frame + (kind == "wood" ? kFirstWood : kFirstPalm);
}

// The map files have the triangles of places in half units, and all others in whole units.
constexpr int kToWholeUnits = 1;
constexpr int kToHalfUnits = 2;

/// Adds the triangles of a piece of land. A polygon can have several pieces, a main land and islands; the outline of
/// the main land becomes the polygon's border, in map units.
void addShape(MapFile::Polygon& polygon, const Row& shape, int scale)
{
    std::vector<IPoint> ring;
    for (const std::string_view corner : split(shape.at("ring"), ' ')) {
        const std::vector<int> xy = numbers(corner, ',');
        ring.push_back({xy.at(0), xy.at(1)});
    }
    constexpr int kMainLand = 0;
    if (number(shape, "part") == kMainLand) polygon.border = ring;
    for (const std::string_view corners : split(shape.at("triangles"), ' ')) {
        MapFile::Triangle& triangle = polygon.triangles.emplace_back();
        const std::vector<int> indices = numbers(corners, ',');
        for (size_t i = 0; i < 3; ++i) triangle.corners[i] = ring.at(size_t(indices.at(i))) * scale;
    }
}

void addPlaces(MapFile& map, const fs::path& folder)
{
    for (const Row& row : readTable(folder / "nodes.tsv"))
        map.nodes.push_back({.kind = number(row, "kind"),
                             .position = point(row),
                             .provinceID = number(row, "province"),
                             .level = number(row, "level"),
                             .provinceLevel = number(row, "provinceLevel"),
                             .resource = number(row, "commodity"),
                             .tradeNode = point(row, "tradeX", "tradeY")});
    for (const Row& row : readTable(folder / "settlements.tsv"))
        map.settlements.push_back({.position = point(row),
                                   .level = settlementLevel(number(row, "x"), number(row, "y"),
                                                            number(row, "provinceLevel"), /*fileLevel=*/1),
                                   .provinceID = number(row, "province"),
                                   .provinceLevel = number(row, "provinceLevel")});
    for (const Row& row : readTable(folder / "links.tsv"))
        map.links.push_back({point(row, "x1", "y1"), point(row, "x2", "y2")});
    for (const Row& row : readTable(folder / "markers.tsv"))
        map.markers.push_back({.x = number(row, "x"),
                               .y = number(row, "y"),
                               .invasionMarker = number(row, "id"),
                               .textRotation = number(row, "rotation"),
                               .textSize = number(row, "size"),
                               .textCurve = number(row, "curve"),
                               .shouldBeShown = true,
                               .isOnLand = number(row, "isOnLand") != 0,
                               .targets = numbers(row.at("targets"))});
}

void addGround(MapFile& map, const fs::path& folder)
{
    std::map<std::pair<std::string, int>, std::vector<Row>> shapes;
    for (const Row& row : readTable(folder / "shapes.tsv")) shapes[{row.at("of"), number(row, "id")}].push_back(row);
    const auto addShapes = [&](MapFile::Polygon& polygon, const char* owner, int id, int scale) {
        for (const Row& part : shapes[{owner, id}]) addShape(polygon, part, scale);
        if (polygon.triangles.empty()) stop("no ground for " + std::string(owner) + " " + std::to_string(id));
    };

    for (const Row& row : readTable(folder / "provinces.tsv")) {
        MapFile::Province province;
        province.id = province.regionID = number(row, "id");
        province.regionName = row.at("name");
        province.regionCapitalName = row.at("capital");
        province.label = point(row);
        province.textRotation = number(row, "rotation");
        province.textSize = number(row, "size");
        province.textCurve = number(row, "curve");
        province.isBackup = number(row, "backup") != 0;
        province.openOrder = number(row, "openOrder");
        province.feedinOrder = number(row, "feedinOrder");
        province.neighbours = numbers(row.at("neighbours"));
        addShapes(province, "province", province.id, kToWholeUnits);
        map.provinces.push_back(province);
    }

    constexpr int kPlaceLogic = 1;  // the files have this value, but the game doesn't use it
    const auto zoneOf = [&](const Row& row) {
        MapFile::Polygon zone;
        zone.provinceID = zone.regionID = number(row, "province");
        zone.logic = kPlaceLogic;
        zone.regionName = row.at("name");
        return zone;
    };
    for (const Row& row : readTable(folder / "nodes.tsv")) {
        MapFile::Polygon zone = zoneOf(row);
        zone.node = point(row);
        if (number(row, "kind") == MapFile::Capital) zone.regionCapitalName = zone.regionName;
        addShapes(zone, "node", ShardIdentifier::makeXYID(zone.node), kToHalfUnits);
        map.nodeZones.push_back(zone);
    }
    for (const Row& row : readTable(folder / "settlements.tsv")) {
        MapFile::Polygon zone = zoneOf(row);
        zone.id = number(row, "ordinal");
        addShapes(zone, "settlement", zone.id, kToHalfUnits);
        map.settlementZones.push_back(zone);
    }
    for (const auto& [key, parts] : shapes)
        if (key.first == "land")
            for (const Row& part : parts) addShape(map.landZones.emplace_back(), part, kToWholeUnits);

    for (const Row& row : readTable(folder / "relief.tsv"))
        map.decorations.push_back({.x = decimal(row, "x"),
                                   .y = decimal(row, "y"),
                                   .frame = reliefFrame(row),
                                   .facing = number(row, "facing"),
                                   .scale = decimal(row, "scale"),
                                   .zoomTrigger = number(row, "zoomTrigger")});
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
    if (argc != 4) stop("Usage: makemap FOLDER FILE FILE-WITHOUT-GROUND");
    const fs::path folder = argv[1];

    std::map<std::string, int> head;
    for (const Row& row : readTable(folder / "head.tsv")) head[row.at("key")] = number(row, "value");
    MapFile map{.width = head.at("width"),
                .height = head.at("height"),
                .feedInProvinceID = head.at("feedInProvinceID"),
                .feedInHome = {head.at("feedInHomeX"), head.at("feedInHomeY")}};
    for (int i = 0; i < kNumFeedInVillages; ++i) {
        const std::string village = "feedInVillage" + std::to_string(i + 1);
        map.feedInVillages[i] = {head.at(village + "X"), head.at(village + "Y")};
    }
    map.furthestDistance = head.at("furthestDistanceBetweenTwoPlayerCities");

    addPlaces(map, folder);
    addGround(map, folder);
    write(map, argv[2]);

    // The newcomers' world needs more cities, but no ground.
    map.hasPolygons = false;
    addNewcomersCities(map);
    write(map, argv[3]);
    return 0;
}
