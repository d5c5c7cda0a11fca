/*
 * Builds the lookup tables of a world's map from a decoded map file. The constructor adds places
 * first, then villages, shapes, and finally IDs and links, and this order matters: shapes take
 * province levels from the places and are attached to villages by index, and an ID contains the
 * type that was chosen earlier. Places and villages are kept apart, but both are found by their
 * xyID, and the getters for either kind try the places first.
 */
#include "model/empire/MapDefinition.h"

#include "base/Find.h"
#include "base/Resources.h"
#include "base/Texts.h"
#include "base/ValueAt.h"

#include <algorithm>
#include <climits>
#include <map>

using namespace ShardIdentifier;

namespace {

/// Before version 10 resources were numbered in another order, starting from 1.
constexpr int kCommodityOfOldResource[] = {0,  9,  10, 5,  8,  47, 46, 41, 19, 42, 22, 24, 45, 26, 44, 30,
                                           35, 36, 48, 43, 39, 3,  4,  2,  1,  11, 12, 13, 14, 15, 16, 25,
                                           18, 20, 21, 23, 17, 27, 28, 29, 31, 32, 33, 34, 37, 38, 40};

/// Returns the type for a province level. `first` is the type for `firstLevel` and all lower levels; each higher level
/// has the next type.
ShardType typeOfLevel(ShardType first, int firstLevel, int level)
{
    // Relies on consecutive values in the enumeration. With `firstLevel` 2, level 5 gives the
    // third type after `first`, while levels 1 and 2 both give `first` itself.
    return ShardType(toInt(first) + std::max(level, firstLevel) - firstLevel);
}

// Expects `provinceLevel` and `resource` to be set already. For towns it may also replace
// `resource` by the present number of the commodity.
void chooseType(MapDefinitionData& node, int kind, int fileVersion)
{
    const int level = node.provinceLevel;
    switch (kind) {
    case MapFile::City:
    case MapFile::OtherCity: node.type = typeOfLevel(ShardType::PLAYER_LEVEL_0_FEEDIN, 0, level); break;
    case MapFile::Town: {
        node.type = ShardType(kind);  // stays if the town has no valid commodity
        int commodity = node.resource;
        // For example, the old resource 3 is commodity 5 today.
        if (fileVersion < 10) commodity = valueAt(kCommodityOfOldResource, commodity);
        const ShardType town{toInt(ShardType::RESOURCE_nothing) + commodity};
        // The number from the file is tested by converting it to a type and back. If that yields
        // no commodity, `resource` stays as it was in the file.
        if (GetCommodityFromShardType(town) == Commodities::nothing) break;
        node.type = town;
        node.resource = commodity;
        break;
    }
    case MapFile::Stronghold: node.type = typeOfLevel(ShardType::BARB_STRONGHOLD_2_INNER, 2, level); break;
    case MapFile::BarbarianCapital: node.type = ShardType::BARB_CAPITAL; break;
    case MapFile::Capital: node.type = ShardType::TRADE; break;
    // The type for level 1 has a 2 in its name.
    case MapFile::SacredSpace: node.type = typeOfLevel(ShardType::SACRED_SPACE_2_MAINLAND, 1, level); break;
    // The remaining kinds have the same numbers in the file as in ShardType.
    default: node.type = ShardType(kind);
    }
}

/// Replaces the shortened names of regions in the file.
std::string processNames(std::string name)
{
    constexpr std::pair<std::string_view, std::string_view> kNames[] = {
        {"MauretaniaT", "Mauretania Tin"}, {"MauretaniaC", "Mauretania Cae"}, {"MoesiaS", "Moesia Sup"},
        {"MoesiaI", "Moesia Inf"},         {"PannoniaI", "Pannonia Inf"},     {"PannoniaS", "Pannonia Sup"},
        {"GermaniaS", "Germania Sup"},     {"GermaniaI", "Germania Inf"},     {"BritanniaS", "Britannia Sup"},
        {"BritanniaI", "Britannia Inf"},
    };
    // The pairs are applied one after the other. Since the results have a space where the short
    // forms have none, a later pair can't match what an earlier one has inserted.
    for (const auto& [from, to] : kNames) name = replaced(std::move(name), from, to);
    return name;
}

/// Only the coordinates of triangles are multiplied by `unit`. The border is stored in whole units.
PolygonData makePolygon(const MapFile::Polygon& polygon, int32_t id, float unit, const MapDefinition::Options& options,
                        int feedInProvinceID)
{
    PolygonData data{.polygonShardID = id,
                     .provinceID = polygon.provinceID,
                     .regionID = polygon.regionID,
                     .logic = polygon.logic,
                     .regionName = processNames(std::string(trimmed(polygon.regionName))),
                     .regionCapitalName = std::string(trimmed(polygon.regionCapitalName)),
                     .isInActiveProvince = options.feedin || polygon.provinceID != feedInProvinceID};
    // Without shapes, the IDs and names are still set, but the lists of points and triangles stay
    // empty.
    if (!options.loadPolyInfo) return data;

    // Triangles share their corners.
    std::map<std::pair<int, int>, int> corners;
    for (const MapFile::Triangle& triangle : polygon.triangles)
        for (const IPoint corner : triangle.corners) {
            // The size is the index that a new corner is about to get; a known corner keeps its
            // earlier one. Two triangles with a common edge thus give 4 points and 6 indexes.
            // Comparing the whole numbers from the file, before scaling, makes the match exact.
            const auto [entry, isNew] = corners.emplace(std::pair(corner.x, corner.y), int(data.pointList.size()));
            if (isNew) data.pointList.emplace_back(float(corner.x) * unit, float(corner.y) * unit);
            data.triList.push_back(entry->second);
        }
    // Turns the direction of rotation of the triangles and also their order: 0 1 2, 2 1 3 becomes
    // 3 1 2, 2 1 0. The groups of three stay intact.
    std::ranges::reverse(data.triList);
    for (const IPoint point : polygon.border) data.borderPointList.emplace_back(point);
    return data;
}

}

// The result becomes part of a village's ID in addIDsAndLinks(), so another formula would give
// existing villages other IDs. For positions that aren't negative, the ranges are 3 … 6, 6 … 10,
// 10 … 15 and 15 … 20 for rising province levels. For example, x = 100 and y = 50 give 6 ^ 25 =
// 31, which is level 6 in a province of level 1 and level 11 in one of level 3.
int settlementLevel(int x, int y, int provinceLevel, int fileLevel)
{
    // The shifts make it the same within a block 4 wide and 8 high.
    const int variation = (y >> 3) ^ (x >> 2);  // differs from place to place
    switch (provinceLevel) {
    case 1: return variation % 4 + 3;
    case 2: return variation % 5 + 6;
    case 3: return variation % 6 + 10;
    case 4:
    case 5: return variation % 6 + 15;
    default: return fileLevel;
    }
}

std::optional<MapDefinition> MapDefinition::read(std::span<const uint8_t> file, const std::string& mapName,
                                                 const Options& options, std::string* error)
{
    const auto map = MapFile::decode(file, error);
    return map ? std::optional<MapDefinition>(std::in_place, *map, mapName, options) : std::nullopt;
}

std::optional<MapDefinition> MapDefinition::load(const Resources& resources, const std::string& mapName,
                                                 const Options& options, std::string* error)
{
    // The texts in `error` tell a missing file from a damaged one, for which read() passes on the
    // message of the decoder.
    if (const auto file = resources.bytes("empire/" + mapName)) return read(*file, mapName, options, error);
    if (error) *error = "it is missing";
    return {};
}

MapDefinition::MapDefinition(const MapFile& file, const std::string& mapName, const Options& options)
    : MapName(mapName),
      WorldMapWidth(file.width),
      WorldMapHeight(file.height),
      feedInProvinceID(file.feedInProvinceID),
      feedInHome(file.feedInHome),
      furthestDistanceBetweenTwoPlayerCities(file.furthestDistance),
      invasionMarkers(file.markers)
{
    std::ranges::copy(file.feedInVillages, feedInVillages);
    addNodes(file);
    addSettlements(file, options.feedin);
    addPolygons(file, options);
    addIDsAndLinks(file, options);
}

void MapDefinition::addNodes(const MapFile& file)
{
    for (const MapFile::Node& node : file.nodes) {
        MapDefinitionData data{.XYID = makeXYID(node.position),
                               .mapX = node.position.x,
                               .mapY = node.position.y,
                               .provinceID = node.provinceID,
                               .level = node.level,
                               .provinceLevel = node.provinceID == feedInProvinceID ? 0 : node.provinceLevel,
                               .resource = node.resource,
                               .tradeLink = makeXYID(node.tradeNode)};
        // The newcomers' province already has level 0 here, whatever the file says, so its cities
        // get the type for level 0. The ID has to wait for this type and remains 0 until
        // addIDsAndLinks().
        chooseType(data, node.kind, file.version);
        mapData.set(data.XYID, data);
    }
}

void MapDefinition::addSettlements(const MapFile& file, bool feedin)
{
    for (const MapFile::Settlement& settlement : file.settlements) {
        SettlementDefinition data{.index = int(settlementLocations.size()),
                                  .x = settlement.position.x,
                                  .y = settlement.position.y,
                                  .provinceLevel = settlement.provinceLevel,
                                  .provinceID = settlement.provinceID};
        constexpr int kHighestLevel = 20;
        const int level =
            feedin ? settlement.level : settlementLevel(data.x, data.y, data.provinceLevel, settlement.level);
        // Also limits levels that come straight from the file, as in a newcomers' world or for
        // province levels outside 1 … 5.
        data.level = std::clamp(level, 1, kHighestLevel);
        // Must come after the choice of the level, which depends on the province level in the
        // file. With 0, settlementLevel() would return the level from the file instead of deriving
        // it.
        if (data.provinceID == feedInProvinceID) data.provinceLevel = 0;
        data.isInActiveProvince = file.version >= 10;  // older files know no active provinces
        // Stores an index, because pointers into the vector would become invalid as it grows.
        // Before the village is appended, the size is its future index.
        m_settlementsAt.set(makeXYID(data), settlementLocations.size());
        settlementLocations.push_back(std::move(data));
    }
}

void MapDefinition::addPolygons(const MapFile& file, const Options& options)
{
    constexpr int kNoID = -1;
    constexpr float kWholeUnits = 1;
    constexpr float kHalfUnits = 0.5f;
    std::map<int, int> levels;  // by province: the level of its first place
    // emplace() keeps the first entry of a province, so later places don't change its level. The
    // lookup needs the result of addNodes(), by which the newcomers' province has level 0.
    for (const MapFile::Node& node : file.nodes)
        if (node.provinceID > 0) levels.emplace(node.provinceID, getProvinceLevel(makeXYID(node.position)));

    for (const MapFile::Province& province : file.provinces) {
        PolygonData data = makePolygon(province, province.id, kWholeUnits, options, feedInProvinceID);
        // In the file a province has only an `id`, no `provinceID`, so makePolygon() couldn't set these two.
        data.provinceID = province.id;
        data.isInActiveProvince = options.feedin || province.id != feedInProvinceID;
        // A province without any place keeps -1.
        if (const int* level = findIn(levels, province.id)) data.ProvinceLevel = *level;
        data.label = province.label;
        data.provinceTextRotation = province.textRotation;
        data.provinceTextSize = province.textSize;
        data.provinceTextCurve = province.textCurve;
        data.connectedProvinceIDs = province.neighbours;
        data.backupProvince = province.isBackup;
        data.provinceOpenOrder = province.openOrder;
        data.provinceFeedinOrder = province.feedinOrder;
        provinceData.set(province.id, std::move(data));
    }
    for (const MapFile::Polygon& zone : file.nodeZones) {
        const int32_t xyID = makeXYID(zone.node);
        // Corners are stored in halves here, so that 7 in the file means 3.5 on the map.
        shardZoneArray.set(xyID, makePolygon(zone, xyID, kHalfUnits, options, feedInProvinceID));
    }
    // The ID of such a zone is the position of its village in the list. The cast turns a negative
    // ID into a huge number, so one comparison rejects it as well as one past the end.
    for (const MapFile::Polygon& zone : file.settlementZones)
        if (size_t(zone.id) < settlementLocations.size())
            settlementLocations[zone.id].pData = makePolygon(zone, zone.id, kHalfUnits, options, feedInProvinceID);
    for (const MapFile::Polygon& zone : file.landZones)
        landZones.push_back(makePolygon(zone, kNoID, kWholeUnits, options, feedInProvinceID));
    if (options.loadPolyInfo) mapDefinitionDecorations = file.decorations;
}

void MapDefinition::addIDsAndLinks(const MapFile& file, const Options& options)
{
    const int system = options.feedin ? SYSTEM_TYPE_FEEDIN_LIVE : SYSTEM_TYPE_LIVE;
    // Places and villages go into the same table of IDs, which is why getShardIDFromXY() and
    // hasShard() work for both.
    for (auto& [xyID, node] : mapData) {
        node.shardID = createIdentifier(options.worldID, node.mapX, node.mapY, node.type, system);
        m_shardIDs.set(xyID, node.shardID);
    }
    for (SettlementDefinition& settlement : settlementLocations) {
        // Uses the final levels, after the limits and the 0 for the newcomers' province have been
        // applied.
        const ShardType type = generateSettlementTypeID(settlement.provinceLevel, settlement.level);
        settlement.shardID = createIdentifier(options.worldID, settlement.x, settlement.y, type, system);
        m_shardIDs.set(getXYID(settlement.shardID), settlement.shardID);
    }
    // Links can join places with villages, so this has to follow both loops. A link with an end
    // where nothing stands is dropped.
    for (const MapFile::Link& link : file.links) {
        const int64_t* from = m_shardIDs.find(makeXYID(link.from));
        const int64_t* to = m_shardIDs.find(makeXYID(link.to));
        if (from && to) zoneLinkMap.addNewLink(*from, *to);
    }
}

// The pointer is valid as long as no village is added to the list.
const SettlementDefinition* MapDefinition::getSettlement(int32_t xyID) const
{
    const size_t* index = m_settlementsAt.find(xyID);
    return index ? &settlementLocations[*index] : nullptr;
}

int MapDefinition::getProvinceLevel(int32_t xyID) const
{
    if (const auto* node = getMapData(xyID)) return node->provinceLevel;
    const auto* settlement = getSettlement(xyID);
    return settlement ? settlement->provinceLevel : -1;
}

int MapDefinition::getProvinceID(int32_t xyID) const
{
    if (const auto* node = getMapData(xyID)) return node->provinceID;
    const auto* settlement = getSettlement(xyID);
    return settlement ? settlement->provinceID : -1;
}

// A position that isn't in the list has index -1, which becomes 0, while the first village gets
// number 1.
int MapDefinition::getFeedInSettlementID(int x, int y) const { return indexIn(feedInVillages, IPoint(x, y)) + 1; }

IPoint MapDefinition::getFeedInSettlementXY(int number) const { return valueAt(feedInVillages, number - 1); }

int64_t MapDefinition::findCloseShardToFeedIn(std::span<const int64_t> knownShards) const
{
    // INT_MAX is both the limit and the distance of unsuitable shards, so these are never chosen.
    // That includes villages, since only places are looked up here. Squared distances have the
    // same order as real ones and need no root.
    const int64_t* nearest = findNearest(knownShards, INT_MAX, [this](int64_t shardID) {
        const auto* node = getMapDataShard(shardID);
        return node && isInHomeland(shardID) ? distanceSquared(feedInHome, {node->mapX, node->mapY}) : INT_MAX;
    });
    return nearest ? *nearest : -1;
}
