#pragma once

#include <QPointF>
#include <QRectF>

#include <cstdint>
#include <functional>
#include <unordered_map>
#include <vector>

class MapDefinition;

/// The grounds of all places and of wild land as meshes, with the lines between them. The map's file has straight lines
/// from corner to corner; here coasts and borders get their bends, the same for the grounds on both sides.
class GroundShapes {
public:
    static constexpr double kWide = 3000, kHigh = 2500;  // of the drawn world

    /// `tolerance`: how far a bent line may be beside its place, in map units. It saves corners where nobody sees it.
    explicit GroundShapes(const MapDefinition& map, double tolerance = 0);

    /// There are a hundred thousand of them: half as large as Qt's.
    struct Point {
        float x, y;
        Point(QPointF p) : x(float(p.x())), y(float(p.y())) {}
        operator QPointF() const { return {x, y}; }
    };

    /// The ground of a place by its xyID, or 0 for wild land.
    struct Zone {
        int32_t xyID = 0;
        int provinceID = -1;
        std::vector<Point> points;
        std::vector<quint32> triangles;  // counter-clockwise
        QRectF box;                      // around them
    };
    const std::vector<Zone>& zones() const { return m_zones; }
    int provinceOf(int zone) const { return m_zones[size_t(zone)].provinceID; }
    /// Its place in zones(); -1: the sea.
    int zoneAt(QPointF at) const;

    /// A piece of a zone's outline, which two neighbours share. The zone lies on the left of the way from a to b.
    struct Edge {
        Point a, b;
        int zone;
        int beyond;  // the zone on the other side, -1 = water
    };
    const std::vector<Edge>& edges() const { return m_edges; }

    /// An edge with the directions in which its ends move when the whole line is widened.
    struct Piece {
        const Edge* edge;
        Point outA, outB;
    };
    /// The edges of each group (-1: left out) as lines that join where they meet.
    std::vector<Piece> lines(const std::function<int(const Edge&)>& groupOf) const;

private:
    struct Side {  // of a triangle, on a zone's outline
        quint32 a, b;
        int edge;  // -1: at the map's end
    };
    struct Outlines {                          // while the edges are straight
        std::vector<std::vector<Side>> sides;  // by zone
        std::vector<double> room;              // by edge: how far it may bend into its own triangle
        std::vector<int> beyond;               // by edge: the same line as the neighbour has it, -1 = none
    };

    void readZones(const MapDefinition& map);
    Outlines findNeighbours();
    void bend(const Outlines& outlines, double tolerance);

    std::vector<Zone> m_zones;
    std::vector<Edge> m_edges;
};
