#include "screens/empire/map/GroundShapes.h"

#include "base/Find.h"
#include "engine/map/Ground.h"
#include "model/empire/MapDefinition.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/empire/map/Thinned.h"

#include <QPolygonF>

#include <algorithm>
#include <cmath>

namespace {

/// Returns a key for a point, exact to a sixteenth of a map unit as bends aren't on whole units.
quint64 keyOf(QPointF p) { return quint64(std::lround(p.x() * 16)) << 20 | quint64(std::lround(p.y() * 16)); }

/// Returns a key for a straight edge; its corners are on whole units.
quint64 keyOf(QPointF a, QPointF b)
{
    const auto corner = [](QPointF p) { return quint64(std::lround(p.x())) << 12 | quint64(std::lround(p.y())); };
    return corner(a) << 24 | corner(b);
}

/// Returns whether an edge lies on the map's rim, where the land continues unseen.
bool isRim(QPointF a, QPointF b)
{
    const auto areBeyond = [](double p, double q, double end) { return (p <= 0 && q <= 0) || (p >= end && q >= end); };
    return areBeyond(a.x(), b.x(), GroundShapes::kWidth) || areBeyond(a.y(), b.y(), GroundShapes::kHeight);
}

/// Returns whether a point lies in a counter-clockwise triangle or on its edge.
bool isInTriangle(QPointF p, QPointF a, QPointF b, QPointF c)
{
    return cross(b - a, p - a) >= 0 && cross(c - b, p - b) >= 0 && cross(a - c, p - c) >= 0;
}

/// Divides the area within a counter-clockwise ring into triangles, by cutting off one convex corner after the other.
void triangulate(GroundShapes::Zone& zone, std::vector<quint32> ring)
{
    // A convex corner can be cut off if no other corner lies in its triangle.
    const auto canBeCutOff = [&](size_t i) {
        const size_t count = ring.size();
        const quint32 before = ring[(i + count - 1) % count];
        const quint32 after = ring[(i + 1) % count];
        const QPointF a = zone.points[before];
        const QPointF b = zone.points[ring[i]];
        const QPointF c = zone.points[after];
        if (cross(b - a, c - b) <= 0) return false;
        return std::ranges::none_of(ring, [&](quint32 corner) {
            return corner != before && corner != ring[i] && corner != after &&
                   isInTriangle(zone.points[corner], a, b, c);
        });
    };
    size_t i = 0;
    size_t failed = 0;  // corners in a row that couldn't be cut off
    while (ring.size() > 2) {
        i %= ring.size();
        if (failed < ring.size() && !canBeCutOff(i)) {  // after a whole round without success any corner is cut off
            ++i;
            ++failed;
            continue;
        }
        zone.triangles.insert(zone.triangles.end(),
                              {ring[(i + ring.size() - 1) % ring.size()], ring[i], ring[(i + 1) % ring.size()]});
        ring.erase(ring.begin() + ptrdiff_t(i));
        failed = 0;
    }
}

/// Removes one ring from an outline and returns its corners. `next` has the following corner of each corner.
std::vector<quint32> takeRing(std::unordered_map<quint32, quint32>& next)
{
    std::vector<quint32> ring;
    auto step = next.begin();
    while (step != next.end()) {
        ring.push_back(step->second);
        next.erase(step);
        step = next.find(ring.back());  // finds nothing when the ring is closed, as its first step is removed
    }
    return ring;
}

/// Returns the points of a winding line between a and b, the same ones in both directions. They stay within `leftRoom`
/// and `rightRoom` of the straight line.
std::vector<QPointF> bends(QPointF a, QPointF b, double leftRoom, double rightRoom, double tolerance)
{
    constexpr double kPiece = 2.2;  // average distance of the points, in map units
    const bool isTurned = keyOf(b) < keyOf(a);
    if (isTurned) {
        std::swap(a, b);
        std::swap(leftRoom, rightRoom);
    }
    const QPointF direction = b - a;
    const double distance = lengthOf(direction);
    const double maxOffset = std::min(distance * 0.24, 3.2);  // from the straight line
    const int pieces = std::clamp(int(std::lround(distance / kPiece)), 1, 10);
    const QPointF toLeft = unitToLeft(direction);
    // From -1 to 1, always the same for this edge
    const auto random = [edge = int(keyOf(a, b))](int number) { return 2 * engine::randomAt(edge, number) - 1; };
    std::vector<QPointF> points{a};
    for (int i = 1; i < pieces; ++i) {
        const double fraction = double(i) / pieces;
        // A random mixture of one wide bow, an S, and small bends.
        const double bow = std::sin(M_PI * fraction);
        const double offset = 0.60 * random(0) * bow + 0.34 * random(1) * std::sin(2 * M_PI * fraction) +
                              0.30 * random(i + 1) * std::min(1.0, 2 * bow);
        // The room on each side is a triangle, which narrows towards both ends of the line.
        const double shareOfRoom = std::min(1.0, 2 * std::min(fraction, 1 - fraction));
        points.push_back(a + direction * fraction +
                         toLeft * std::clamp(offset * maxOffset, -rightRoom * shareOfRoom, leftRoom * shareOfRoom));
    }
    points.push_back(b);
    if (tolerance > 0) points = thinned(points, tolerance);
    if (isTurned) std::ranges::reverse(points);
    return {points.begin() + 1, points.end() - 1};
}

}

GroundShapes::GroundShapes(const MapDefinition& map, double tolerance)
{
    readZones(map);
    bend(findOutlines(), tolerance);
}

void GroundShapes::readZones(const MapDefinition& map)
{
    const auto add = [this](const PolygonData& ground, int32_t xyID, int provinceID) {
        if (ground.triList.empty()) return;
        Zone& zone = m_zones.emplace_back();
        zone.xyID = xyID;
        zone.provinceID = provinceID;
        for (const FPoint& p : ground.pointList) zone.points.emplace_back(QPointF(p.x, p.y));
        for (size_t i = 0; i + 2 < ground.triList.size(); i += 3) {
            quint32 a = quint32(ground.triList[i]);
            quint32 b = quint32(ground.triList[i + 1]);
            const auto c = quint32(ground.triList[i + 2]);
            const QPointF from = zone.points[a];
            if (cross(zone.points[b] - from, zone.points[c] - from) < 0) std::swap(a, b);
            zone.triangles.insert(zone.triangles.end(), {a, b, c});
        }
    };
    for (const auto& [xyID, ground] : map.shardZoneArray) add(ground, xyID, ground.provinceID);
    for (const SettlementDefinition& place : map.settlementLocations)
        add(place.pData, ShardIdentifier::getXYID(place.shardID), place.provinceID);
    constexpr int32_t kWildLand = 0;
    constexpr int kNoProvince = -1;
    for (const PolygonData& ground : map.landZones) add(ground, kWildLand, kNoProvince);
}

/// Makes the edges and finds the neighbour of each. A side that belongs to only one triangle of a zone lies on the
/// zone's outline.
GroundShapes::Outlines GroundShapes::findOutlines()
{
    Outlines outlines;
    std::unordered_map<quint64, int> edgeOf;  // by its end points
    outlines.sides.resize(m_zones.size());
    for (size_t zone = 0; zone < m_zones.size(); ++zone) {
        const Zone& mesh = m_zones[zone];
        std::unordered_map<quint64, quint32> sides;  // the triangle's third corner, by the side's two corners
        for (size_t i = 0; i < mesh.triangles.size(); i += 3)
            for (size_t k = 0; k < 3; ++k) {
                const quint32 a = mesh.triangles[i + k];
                const quint32 b = mesh.triangles[i + (k + 1) % 3];
                const bool isShared = sides.erase(quint64(b) << 32 | a) > 0;  // with a triangle found before
                if (!isShared) sides[quint64(a) << 32 | b] = mesh.triangles[i + (k + 2) % 3];
            }
        for (const auto& [key, third] : sides) {
            const auto a = quint32(key >> 32);
            const auto b = quint32(key);
            const QPointF from = mesh.points[a];
            const QPointF to = mesh.points[b];
            const QPointF direction = to - from;
            const QPointF toThird = mesh.points[third] - from;
            if (isRim(from, to)) {
                outlines.sides[zone].push_back({.a = a, .b = b, .edge = -1});
                continue;
            }
            edgeOf[keyOf(from, to)] = int(m_edges.size());
            outlines.sides[zone].push_back({.a = a, .b = b, .edge = int(m_edges.size())});
            constexpr double kMaxBend = 0.45;  // part of the triangle's height, so that bends of its sides never cross
            outlines.room.push_back(kMaxBend * std::abs(cross(direction, toThird)) /
                                    std::max(1e-6, lengthOf(direction)));
            m_edges.push_back({.a = from, .b = to, .zone = int(zone), .beyond = -1});
        }
    }
    outlines.opposite.assign(m_edges.size(), -1);
    for (size_t i = 0; i < m_edges.size(); ++i) {
        const int* neighbour = findIn(edgeOf, keyOf(m_edges[i].b, m_edges[i].a));
        if (!neighbour) continue;
        outlines.opposite[i] = *neighbour;
        m_edges[i].beyond = m_edges[*neighbour].zone;
    }
    return outlines;
}

void GroundShapes::bend(const Outlines& outlines, double tolerance)
{
    std::vector<Edge> bent;
    for (size_t i = 0; i < m_zones.size(); ++i) {
        Zone& zone = m_zones[i];
        std::unordered_map<quint32, quint32> next;  // the next corner along the outline
        for (const Side& side : outlines.sides[i]) {
            if (side.edge < 0) {
                next[side.a] = side.b;
                continue;
            }
            const Edge& edge = m_edges[side.edge];
            constexpr double kSeaRoom = 9;  // room for bends on the side of the sea
            const int opposite = outlines.opposite[side.edge];
            quint32 previous = side.a;
            const auto addLineTo = [&](quint32 corner) {
                next[previous] = corner;
                if (edge.beyond < edge.zone)  // added once, although both neighbours have this line
                    bent.push_back({zone.points[previous], zone.points[corner], edge.zone, edge.beyond});
                previous = corner;
            };
            const bool isCoast = opposite < 0;
            const bool isWildLand = zone.provinceID < 0;
            const bool staysStraight = isCoast && isWildLand;  // no place lies on such a coast
            std::vector<QPointF> between;
            if (!staysStraight)
                between = bends(edge.a, edge.b, outlines.room[side.edge], isCoast ? kSeaRoom : outlines.room[opposite],
                                tolerance);
            for (const QPointF point : between) {
                zone.points.push_back(point);
                addLineTo(quint32(zone.points.size()) - 1);
            }
            addLineTo(side.b);
        }
        zone.triangles.clear();
        zone.box = QPolygonF(QList<QPointF>(zone.points.begin(), zone.points.end())).boundingRect();
        while (!next.empty()) triangulate(zone, takeRing(next));  // an outline may consist of several rings
        zone.points.shrink_to_fit();
        zone.triangles.shrink_to_fit();
    }
    bent.shrink_to_fit();
    m_edges = std::move(bent);
}

int GroundShapes::zoneAt(QPointF point) const
{
    for (size_t number = 0; number < m_zones.size(); ++number) {
        const Zone& zone = m_zones[number];
        if (!zone.box.contains(point)) continue;
        for (size_t i = 0; i < zone.triangles.size(); i += 3) {
            const auto corner = [&](size_t k) { return zone.points[zone.triangles[i + k]]; };
            if (isInTriangle(point, corner(0), corner(1), corner(2))) return int(number);
        }
    }
    return -1;
}

std::vector<GroundShapes::Piece> GroundShapes::lines(const std::function<int(const Edge&)>& groupOf) const
{
    std::vector<Piece> pieces;
    std::vector<int> groups;
    struct Sum {
        QPointF outward;
        int count = 0;
    };
    std::unordered_map<quint64, Sum> sums;  // sums of outward directions, by group and point
    const auto keyOfPoint = [](int group, QPointF p) { return quint64(group) << 40 ^ keyOf(p); };
    for (const Edge& edge : m_edges) {
        const int group = groupOf(edge);
        if (group < 0) continue;
        const QPointF from = edge.a;
        const QPointF to = edge.b;
        const QPointF outward = -unitToLeft(to - from);
        for (const QPointF p : {from, to}) {
            sums[keyOfPoint(group, p)].outward += outward;
            ++sums[keyOfPoint(group, p)].count;
        }
        pieces.push_back({&edge, QPointF(), QPointF()});  // the directions follow when all sums are complete
        groups.push_back(group);
    }
    const auto outwardAt = [&](int group, QPointF p) -> QPointF {
        const auto& [sum, count] = sums[keyOfPoint(group, p)];
        if (count == 1) return sum;
        const double lengthOfSum = lengthOf(sum);
        constexpr double kOpposite = 0.05;  // shorter sums are of opposite directions, which have no middle
        if (lengthOfSum < kOpposite) return QPointF();
        const QPointF middle = sum / lengthOfSum;
        // The sharper the corner, the farther out its tip must lie, so that the line keeps its width.
        const double cosOfHalfAngle = lengthOfSum / 2;  // between the two directions, whose length is 1
        constexpr double kFarthest = 1.5;
        return middle * std::min(kFarthest, 1 / cosOfHalfAngle);
    };
    for (size_t i = 0; i < pieces.size(); ++i) {
        pieces[i].outA = outwardAt(groups[i], pieces[i].edge->a);
        pieces[i].outB = outwardAt(groups[i], pieces[i].edge->b);
    }
    return pieces;
}
