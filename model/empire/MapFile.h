#pragma once

#include "base/Bytes.h"
#include "model/layer/IPoint.h"
#include "model/records/Empire.h"

#include <optional>
#include <string>
#include <vector>

/// A place where barbarians gather for invasions.
struct InvasionMarkerData {
    int x = 0;
    int y = 0;
    int invasionMarker = 0;  // number of the marker
    int textRotation = 0;
    int textSize = 0;
    int textCurve = 0;
    bool shouldBeShown = true;
    bool isOnLand = true;
    std::vector<int> targets;  // province IDs
};

/// The contents of the file of an empire map. The game uses MapDefinition, which is created from it; the map generator
/// writes this structure.
struct MapFile {
    static constexpr int kNewestVersion = 12;

    struct Triangle {
        IPoint corners[3];
    };

    /// The kinds of nodes. Both kinds of cities mean the same.
    enum Kind { City = 1, OtherCity, Town, Stronghold, BarbarianCapital, Capital = 7, SacredSpace = 13 };
    struct Node {
        int kind = City;
        IPoint position;
        int provinceID = 0;
        int level = 0;
        int provinceLevel = 0;
        int resource = 0;  // commodity of a town
        IPoint tradeNode;  // the capital that it trades with
    };
    struct Settlement {
        IPoint position;
        int level = 0;
        int provinceID = -1;
        int provinceLevel = -1;
    };
    struct Link {
        IPoint from;
        IPoint to;
    };
    /// Coordinates are whole units, except for the triangles around a node or settlement, which are in half units.
    struct Polygon {
        int id = 0;   // province ID, or index of the settlement
        IPoint node;  // for a polygon around a node
        int provinceID = 0;
        int regionID = 0;
        int logic = 0;  // not used by the game
        std::string regionName;
        std::string regionCapitalName;
        std::vector<Triangle> triangles;
        std::vector<IPoint> border;
    };
    struct Province : Polygon {
        IPoint label;  // centre of the name
        int textRotation = 0;
        int textSize = 0;
        int textCurve = 0;
        bool isBackup = false;  // looks like wild land until it opens
        // Positions in the order in which provinces open, from Rome outwards; -1 = never. Unused.
        int openOrder = -1;
        int feedinOrder = -1;
        std::vector<int> neighbours;
    };
    struct Decoration {
        float x = 0;
        float y = 0;
        int frame = 0;
        int facing = 0;
        float scale = 1;
        int zoomTrigger = 0;  // the zoom that shows it: 0 = far out, 1 = medium
    };

    int version = kNewestVersion;
    int width = 0;
    int height = 0;
    // The newcomers' island. Files before version 10 don't contain these values.
    int feedInProvinceID = 48;
    IPoint feedInHome{1052, 1318};
    IPoint feedInVillages[kNumFeedInVillages] = {{1038, 1314}, {1062, 1306}, {1062, 1325}};

    std::vector<Node> nodes;
    std::vector<Settlement> settlements;
    std::vector<Link> links;
    std::vector<InvasionMarkerData> markers;

    bool hasPolygons = true;
    std::vector<Province> provinces;
    std::vector<Polygon> nodeZones;
    std::vector<Polygon> settlementZones;
    std::vector<Polygon> landZones;
    int furthestDistance = 0;  // between two cities of players
    std::vector<Decoration> decorations;

    /// Writes the newest version.
    Bytes encode() const;
    /// Reads all versions. Returns nothing for a damaged file and stores the position of the fault in `error`.
    static std::optional<MapFile> decode(std::span<const uint8_t> bytes, std::string* error = nullptr);
};
