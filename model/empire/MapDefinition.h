#pragma once

#include "base/SparseArray.h"
#include "model/empire/MapFile.h"
#include "model/empire/ZoneLinkMap.h"
#include "model/layer/IPoint.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/ShardTypes.h"

#include <optional>
#include <ranges>
#include <string>
#include <vector>

class Resources;

/// A place of the empire map that isn't a village: a city, a town, a capital, a stronghold or a sacred space.
struct MapDefinitionData {
    int64_t shardID = 0;
    int32_t XYID = 0;
    int mapX = 0;
    int mapY = 0;
    ShardType type = ShardType::OLD_PLAYER;
    int provinceID = -1;
    int level = 0;
    int provinceLevel = -1;
    int resource = 0;       // commodity of a town
    int32_t tradeLink = 0;  // xyID of the capital that it trades with
};

/// An area of the map as a mesh of triangles.
struct PolygonData {
    int32_t polygonShardID = -1;  // province ID, xyID, or index of the settlement
    int provinceID = -1;
    int regionID = -1;
    int ProvinceLevel = -1;
    int logic = 0;  // not used by the game
    std::vector<FPoint> pointList;
    std::vector<int> triList;  // three indexes of points for each triangle, in the reverse order of the file
    std::vector<FPoint> borderPointList;
    std::string regionName;
    std::string regionCapitalName;
    bool isInActiveProvince = true;  // false for the newcomers' province, except in a newcomers' world

    // Only for provinces
    IPoint label;  // centre of the name
    int provinceTextRotation = 0;
    int provinceTextSize = 0;
    int provinceTextCurve = 0;
    std::vector<int> connectedProvinceIDs;
    bool backupProvince = false;  // looks like wild land until it opens
    int provinceOpenOrder = -1;
    int provinceFeedinOrder = -1;
};

/// A village.
struct SettlementDefinition {
    int64_t shardID = 0;
    int index = 0;  // position in MapDefinition::settlementLocations
    int x = 0;
    int y = 0;
    int level = 0;
    int provinceLevel = -1;
    int provinceID = -1;
    PolygonData pData;
    bool isInActiveProvince = true;  // not used by the game
};

/// Outside of the newcomers' island, the levels of settlements are derived from their position. They are higher in
/// distant provinces.
int settlementLevel(int x, int y, int provinceLevel, int fileLevel);

/// The empire map of a world: positions, connections and shapes. It never changes while a world exists.
class MapDefinition {
public:
    struct Options {
        bool feedin = false;       // a newcomers' world, in which their province is open
        bool loadPolyInfo = true;  // also read the shapes, which servers don't need
        int worldID = 0;
    };
    /// Returns nothing for a damaged file and stores a sentence about the fault in `error`.
    static std::optional<MapDefinition> read(std::span<const uint8_t> file, const std::string& mapName,
                                             const Options& options, std::string* error = nullptr);
    /// Reads one of the program's own maps.
    static std::optional<MapDefinition> load(const Resources& resources, const std::string& mapName,
                                             const Options& options, std::string* error = nullptr);
    MapDefinition() = default;
    MapDefinition(const MapFile& file, const std::string& mapName, const Options& options);

    std::string MapName;
    int WorldMapWidth = 0;
    int WorldMapHeight = 0;
    int feedInProvinceID = -1;
    IPoint feedInHome;
    IPoint feedInVillages[kNumFeedInVillages];
    int furthestDistanceBetweenTwoPlayerCities = 0;

    SparseArray<int32_t, MapDefinitionData> mapData;  // by xyID
    std::vector<SettlementDefinition> settlementLocations;
    SparseArray<int, PolygonData> provinceData;        // by province ID
    SparseArray<int32_t, PolygonData> shardZoneArray;  // by xyID
    std::vector<PolygonData> landZones;
    std::vector<InvasionMarkerData> invasionMarkers;
    std::vector<MapFile::Decoration> mapDefinitionDecorations;
    ZoneLinkMap zoneLinkMap;

    // Places are identified by their xyID, the low half of a shard's ID: see ShardIdentifier::getXYID().

    const MapDefinitionData* getMapData(int32_t xyID) const { return mapData.find(xyID); }
    const MapDefinitionData* getMapDataShard(int64_t shardID) const
    {
        return getMapData(ShardIdentifier::getXYID(shardID));
    }
    /// Returns all cities, towns …: `map.placesOf(isPlayerShard)`.
    auto placesOf(auto isOfType) const
    {
        return std::views::values(mapData) |
               std::views::filter([=](const MapDefinitionData& place) { return isOfType(place.shardID); });
    }
    const SettlementDefinition* getSettlement(int32_t xyID) const;
    int32_t getTradeNodeXY(int32_t xyID) const { return mapData[xyID].tradeLink; }
    /// Returns the full ID, or 0 for an empty place.
    int64_t getShardIDFromXY(int32_t xyID) const { return m_shardIDs[xyID]; }
    /// Also true for villages.
    bool hasShard(int64_t shardID) const { return getShardIDFromXY(ShardIdentifier::getXYID(shardID)) == shardID; }
    /// These return -1 for an empty place.
    int getProvinceLevel(int32_t xyID) const;
    int levelOf(int64_t shardID) const { return getProvinceLevel(ShardIdentifier::getXYID(shardID)); }
    int getProvinceID(int32_t xyID) const;
    int provinceOf(int64_t shardID) const { return getProvinceID(ShardIdentifier::getXYID(shardID)); }

    /// Returns the number of the newcomers' village at this position (1 … 3), or 0.
    int getFeedInSettlementID(int x, int y) const;
    /// Returns the position of the newcomers' village with this number, or (0, 0).
    IPoint getFeedInSettlementXY(int number) const;
    int32_t getFeedInSettlementXYID(int number) const
    {
        return ShardIdentifier::makeXYID(getFeedInSettlementXY(number));
    }
    /// Returns the city of the homeland that is nearest to the newcomers' island, or -1 if none of the shards is one.
    int64_t findCloseShardToFeedIn(std::span<const int64_t> knownShards) const;

private:
    void addNodes(const MapFile& file);
    void addSettlements(const MapFile& file, bool feedin);
    void addPolygons(const MapFile& file, const Options& options);
    void addIDsAndLinks(const MapFile& file, const Options& options);

    SparseArray<int32_t, int64_t> m_shardIDs;      // by xyID
    SparseArray<int32_t, size_t> m_settlementsAt;  // by xyID
};
