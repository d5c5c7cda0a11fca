#pragma once

#include "engine/map/MapCanvas.h"

#include <QColor>
#include <unordered_map>
#include <vector>

class MapDefinition;
class Resources;

/// Sea, coasts, land, rivers and borders of the empire. Everything is written once; zooming only fades parts in and
/// out, and a change of owners writes colours anew.
class EmpireGround {
public:
    EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map);

    /// The ground of a place by its xyID, or 0 for wild land.
    struct Zone {
        int32_t xyID = 0;
        int provinceID = -1;
    };
    const std::vector<Zone>& zones() const { return m_zones; }
    /// None for the sea.
    const Zone* zoneAt(QPointF at) const;

    /// One colour for each zone, in their order.
    void paint(const std::vector<QColor>& colours);
    /// Seen from far away the map shows its regions instead.
    void paintProvinces(const std::function<QColor(int provinceID)>& colourOf);
    /// Draws a bright line around these zones.
    void outline(const std::function<bool(const Zone&)>& isInside);

    /// Before each frame. `height`: of the picture, in map units; `pixel`: how large one is.
    void update(double height, double pixel);

private:
    using Regions = std::vector<engine::MapLayer*>;  // so that only those in view are drawn

    /// A piece of a zone's outline. Its land lies on the left of the way from a to b.
    struct Edge {
        QPointF a, b;
        int zone;
        int beyond;  // the zone on the other side, -1 = water
    };
    /// An edge with the directions in which its ends move when the whole line is widened.
    struct Piece {
        const Edge* edge;
        QPointF outA, outB;
    };

    void readZones(const MapDefinition& map);
    void findNeighbours();
    std::vector<Piece> line(const std::function<int(const Edge&)>& groupOf) const;
    void layCoasts();
    void layLand();
    void layDusk();
    void layBorders();
    void layRivers(const Resources& resources);
    Regions addRegions(engine::MapCanvas& canvas, const engine::TexturesPtr& textures = {}) const;
    static engine::MapLayer& in(const Regions& regions, QPointF at);

    struct Mesh {
        std::vector<QPointF> points;
        std::vector<quint32> triangles;  // counter-clockwise
        quint32 first = 0;               // of its corners in the region's layer
    };
    std::vector<Zone> m_zones;
    std::vector<Mesh> m_meshes;  // by zone
    std::vector<Edge> m_edges;
    std::vector<std::pair<int, quint32>> m_provinces;  // id and number of corners, in the order of m_far

    engine::MapLayer& m_water;
    std::array<Regions, 4> m_shallows;  // the lighter ones lie over all the darker ones
    Regions m_land;
    engine::MapLayer& m_far;  // all provinces, in the colours of their regions
    Regions m_rims, m_zoneLines, m_borders, m_rivers;
    engine::MapLayer &m_dusk, &m_outline;
};
