#include "screens/empire/map/Rivers.h"

#include "base/Log.h"
#include "base/Share.h"
#include "base/Texts.h"
#include "model/rules/RuleTables.h"
#include "screens/empire/map/GroundCorners.h"
#include "screens/empire/map/Thinned.h"

#include <algorithm>
#include <cmath>

namespace {

RULE_ROW(River, (std::string, name), (double, width), (std::string, course))
const RuleTable<River> kRivers("empire/rivers");

/// Reads "1200.5,980 1201,982".
std::vector<QPointF> pointsOf(const std::string& course)
{
    std::vector<QPointF> points;
    for (const std::string_view point : split(course, ' ')) {
        const std::vector<std::string_view> xy = split(point, ',');
        const auto x = numberIn<double>(xy.front());
        const auto y = numberIn<double>(xy.back());
        if (xy.size() == 2 && x && y) points.emplace_back(*x, *y);
        else logError("Invalid point of a river: " + std::string(point));
    }
    return points;
}

/// Rounds the bends of a course by cutting off its corners three times.
std::vector<QPointF> rounded(std::vector<QPointF> points)
{
    for (int pass = 0; pass < 3 && points.size() > 2; ++pass) {
        std::vector<QPointF> finer{points.front()};
        for (size_t i = 0; i + 1 < points.size(); ++i) {
            finer.push_back(points[i] * 0.75 + points[i + 1] * 0.25);
            finer.push_back(points[i] * 0.25 + points[i + 1] * 0.75);
        }
        finer.push_back(points.back());
        points = std::move(finer);
    }
    return points;
}

/// Makes a river that widens from its source and fades out at its mouth.
Rivers::Course river(const std::vector<QPointF>& points, double width)
{
    constexpr size_t kMouth = 5;         // points of the mouth, which are all kept for an even fade
    constexpr double kInvisible = 0.04;  // map units: half a pixel at the closest zoom
    const size_t inland = points.size() - std::min(kMouth, points.size());
    const std::vector<QPointF> bends = thinned({points.begin(), points.begin() + ptrdiff_t(inland)}, kInvisible);
    Rivers::Course course;
    size_t nextBend = 0;
    for (size_t i = 0; i < points.size(); ++i) {
        const bool isBend = nextBend < bends.size() && points[i] == bends[nextBend];
        if (isBend) ++nextBend;
        const bool isInMouth = i >= inland;
        if (!isBend && !isInMouth) continue;  // not needed for the river's shape
        const double fraction = double(i) / double(points.size());
        // The river reaches its full width after about half the way.
        const double halfWidth = width / 2 * std::lerp(0.25, 1, std::min(1.0, fraction * 1.8));
        const double opacity = shareOf(points.size() - 1 - i, kMouth - 1);
        course.push_back({points[i], halfWidth, halfWidth, opacity});
    }
    return course;
}

/// Makes a lake with an uneven shore along its middle line.
Rivers::Course lake(std::vector<QPointF> points, double width)
{
    const QPointF direction = points.back() - points.front();
    // Both ends are moved outwards by half the width, so that they can be round. A lake of a single point lies
    // roughly from west to east.
    const QPointF ahead = lengthOf(direction) < 0.1 ? QPointF(1, 0.3) : direction / lengthOf(direction);
    const QPointF beyond = ahead * (width / 2);
    points.insert(points.begin(), points.front() - beyond);
    points.push_back(points.back() + beyond);
    double length = 0;
    for (size_t i = 1; i < points.size(); ++i) length += lengthOf(points[i] - points[i - 1]);

    constexpr int kPieces = 28;
    const double phase = points.front().x() * 0.7 + points.front().y();  // of the bays, so that lakes differ
    Rivers::Course course;
    size_t next = 1;
    double lengthBefore = 0;  // length up to the point before `next`
    for (int i = 0; i <= kPieces; ++i) {
        const double fraction = double(i) / kPieces;
        double step = lengthOf(points[next] - points[next - 1]);
        while (next + 1 < points.size() && lengthBefore + step < fraction * length) {
            lengthBefore += step;
            ++next;
            step = lengthOf(points[next] - points[next - 1]);
        }
        const QPointF position =
            points[next - 1] + (points[next] - points[next - 1]) * shareOf(fraction * length - lengthBefore, step);
        // Half an oval with shallow bays. `variation` lets the left and the right shore differ.
        const auto distanceToShore = [&](double variation) {
            return width / 2 * std::pow(std::sin(M_PI * fraction), 0.6) *
                   (0.95 + 0.20 * std::sin(fraction * 9 + phase * variation) + 0.10 * std::sin(fraction * 23 + phase));
        };
        course.push_back({position, distanceToShore(1), distanceToShore(2.3), 1});
    }
    return course;
}

}

Rivers::Rivers(engine::MapCanvas& canvas) : m_layers(canvas)
{
    for (const auto& [name, waterWidth, course] : kRivers.rows()) {
        const std::vector<QPointF> points = pointsOf(course);
        if (points.empty()) continue;
        constexpr double kLakeWidth = 5;  // map units; from this width on, water is a lake
        m_courses.push_back(waterWidth < kLakeWidth ? river(rounded(points), waterWidth) : lake(points, waterWidth));
    }
    for (size_t region = 0; region < MapRegions::kCount; ++region)
        m_layers.at(region).write = [this, region] {
            for (const Course& course : m_courses) {
                constexpr double kBankWidth = 0.28;
                constexpr double kNoBank = 0;
                write(region, course, "#4c7a5c", 0.42, kBankWidth);
                write(region, course, "#7cc4c0", 1, kNoBank);
            }
        };
}

/// Draws those sections of a course that start in a region. `rim`: how far the colour extends beyond the water, in map
/// units.
void Rivers::write(size_t region, const Course& course, const QColor& colour, double alpha, double rim) const
{
    const auto normalAt = [&](size_t i) {
        return unitToLeft(course[std::min(i + 1, course.size() - 1)].position - course[i ? i - 1 : 0].position);
    };
    const auto corner = [&](size_t i, int side) {
        const Section& section = course[i];
        const double reach = (side > 0 ? section.widthToLeft : section.widthToRight) + rim;
        return worldCorner(section.position + normalAt(i) * (reach * side),
                           engine::tint(colour, alpha * section.opacity));
    };
    for (size_t i = 0; i + 1 < course.size(); ++i)
        if (MapRegions::of(course[i].position) == region)
            m_layers.at(region).quad(corner(i, 1), corner(i + 1, 1), corner(i, -1), corner(i + 1, -1));
}
