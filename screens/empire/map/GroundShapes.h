#pragma once

#include "engine/map/MapCamera.h"

#include <QPointF>
#include <QRectF>

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

class MapDefinition;

using engine::lengthOf;
/// Returns the vector of length 1 that points to the left of a direction.
inline QPointF unitToLeft(QPointF direction)
{
    return QPointF(-direction.y(), direction.x()) / std::max(1e-6, lengthOf(direction));
}
/// Positive when b points to the left of a.
inline double cross(QPointF a, QPointF b) { return a.x() * b.y() - a.y() * b.x(); }

/// The grounds of all places and of wild land as meshes, and the lines between them. The map's file only has straight
/// lines; here coasts and borders get bends, the same ones for both neighbours.
class GroundShapes {
public:
    // Size of the drawn world
    static constexpr double kWidth = 3000;
    static constexpr double kHeight = 2500;

    /// `tolerance`: how far a bent line may be simplified, in map units.
    explicit GroundShapes(const MapDefinition& map, double tolerance = 0);

    /// A point in half the memory of a QPointF, as there are a hundred thousand.
    struct Point {
        float x;
        float y;
        Point(QPointF p) : x(float(p.x())), y(float(p.y())) {}
        operator QPointF() const { return {x, y}; }
    };

    /// The ground of a place; xyID 0 is wild land.
    struct Zone {
        int32_t xyID = 0;
        int provinceID = -1;
        std::vector<Point> points;
        std::vector<quint32> triangles;  // counter-clockwise
        QRectF box;                      // bounding box
    };
    const std::vector<Zone>& zones() const { return m_zones; }
    int provinceOf(int zone) const { return m_zones[zone].provinceID; }
    /// Returns an index of zones(); -1 = sea.
    int zoneAt(QPointF point) const;

    /// A straight part of a coast, or of the border between two zones. `zone` is on the left when going from a to b.
    struct Edge {
        Point a;
        Point b;
        int zone;
        int beyond;  // the zone on the other side; -1 = water
    };
    const std::vector<Edge>& edges() const { return m_edges; }

    /// An edge with the directions in which its ends move when the line gets wider.
    struct Piece {
        const Edge* edge;
        Point outA;
        Point outB;
    };
    /// Returns the edges for lines of any width, without gaps where edges of the same group meet. Leaves out group -1.
    std::vector<Piece> lines(const std::function<int(const Edge&)>& groupOf) const;

private:
    struct Side {  // a triangle's side on a zone's outline
        quint32 a;
        quint32 b;
        int edge;  // index of the edge; -1 = end of the map
    };
    struct Outlines {                          // before the edges are bent
        std::vector<std::vector<Side>> sides;  // by zone
        std::vector<double> room;              // by edge: how far it may bend into its own triangle
        std::vector<int> opposite;             // by edge: the neighbour's edge of the same line; -1 = none
    };

    void readZones(const MapDefinition& map);
    Outlines findOutlines();
    void bend(const Outlines& outlines, double tolerance);

    std::vector<Zone> m_zones;
    std::vector<Edge> m_edges;
};
