#include "engine/map/MapCamera.h"

#include "base/Share.h"
#include "engine/map/Ground.h"

#include <QPolygonF>

#include <algorithm>
#include <cmath>

namespace engine {
namespace {

constexpr double kDegree = M_PI / 180;
constexpr double kGlide = 14;         // speed of gliding: 97% of the way take a quarter of a second
constexpr double kFriction = 4;       // slows a fling down
constexpr double kSlowestFling = 15;  // in pixels a second; a slower one ends
// Duration of a flight, in seconds
constexpr double kShortestFlight = 0.3;
constexpr double kLongestFlight = 1.5;

QVector3D rightOf(const Pose& pose)
{
    return QVector3D(std::cos(pose.yaw * kDegree), -std::sin(pose.yaw * kDegree), 0);
}
QVector3D aheadOf(const Pose& pose) { return QVector3D(std::sin(pose.yaw * kDegree), std::cos(pose.yaw * kDegree), 0); }

}

QVector3D MapCamera::right() const { return rightOf(m_now); }
QVector3D MapCamera::ahead() const { return aheadOf(m_now); }
QVector3D MapCamera::up() const
{
    return ahead() * std::sin(m_now.tilt * kDegree) + QVector3D(0, 0, std::cos(m_now.tilt * kDegree));
}

double MapCamera::perspective(const Pose& pose) const
{
    return 2 * std::tan(fov / 2 * kDegree) * pose.zoom / m_screen.height();
}

void MapCamera::setScreen(QSizeF size, double dotsPerPixel)
{
    m_screen = {std::max(1.0, size.width()), std::max(1.0, size.height())};
    m_dotsPerPixel = dotsPerPixel;
    m_now = limited(m_now);
    m_wanted = limited(m_wanted);
}

QMatrix4x4 MapCamera::matrix() const
{
    const double cosine = std::cos(m_now.tilt * kDegree);
    const double sine = std::sin(m_now.tilt * kDegree);
    const QVector3D forward = ahead() * cosine - QVector3D(0, 0, sine);
    const QVector3D target(m_now.target);
    // A row of the matrix that gives `atTarget` for the target, and changes by `slope` for each unit away from it
    const auto row = [&](QVector3D slope, double atTarget) {
        return QVector4D(slope, atTarget - QVector3D::dotProduct(slope, target));
    };
    // `w` is the distance from the camera, relative to that of the target.
    const QVector4D w = row(forward * perspective(m_now), 1);
    QVector4D x = row(right() * m_now.zoom, 0) + w * m_screen.width() / 2;
    QVector4D y = row(up() * -m_now.zoom, 0) + w * m_screen.height() / 2;
    const bool isSeenFromAbove = fov == 0 && m_now.tilt == 90;
    if (isSeenFromAbove) {  // pictures are sharp only if the map's origin lies on a whole pixel
        x.setW(std::round(x.w() * m_dotsPerPixel) / m_dotsPerPixel);
        y.setW(std::round(y.w() * m_dotsPerPixel) / m_dotsPerPixel);
    }
    QMatrix4x4 matrix;
    matrix.setRow(0, x);
    matrix.setRow(1, y);
    matrix.setRow(2, {});  // without a depth of its own, so that the item's depth in the window is used
    matrix.setRow(3, w);
    return matrix;
}

QPointF MapCamera::toScreen(QVector3D world) const { return matrix().map(world).toPointF(); }

QPointF MapCamera::toGround(QPointF pixel, const Pose& pose) const
{
    const double sine = std::sin(pose.tilt * kDegree);
    const double cosine = std::cos(pose.tilt * kDegree);
    // Position on the screen in world units, from its middle
    const double right = (pixel.x() - m_screen.width() / 2) / pose.zoom;
    const double up = (m_screen.height() / 2 - pixel.y()) / pose.zoom;
    // Distance from the target along the view. At this distance, the pixel shows a point at the height
    // up * w * cosine - depth * sine, with w = 1 + depth * perspective; on the ground the height is 0. For pixels above
    // the horizon, the limit gives a distant point instead of one behind the camera.
    constexpr double kLeastSlope = 0.05;
    const double depth = up * cosine / std::max(kLeastSlope, sine - up * cosine * perspective(pose));
    const double w = 1 + depth * perspective(pose);
    return pose.target + rightOf(pose).toPointF() * (right * w) +
           aheadOf(pose).toPointF() * (up * w * sine + depth * cosine);
}

QRectF MapCamera::visibleGround(double margin) const
{
    const double right = m_screen.width() + margin;
    const double bottom = m_screen.height() + margin;
    const QPolygonF corners({toGround({-margin, -margin}), toGround({right, -margin}), toGround({right, bottom}),
                             toGround({-margin, bottom})});
    return corners.boundingRect();
}

QRectF MapCamera::visiblePlane() const
{
    if (fov != 0) return {};
    const QVector3D target(m_now.target);
    const QSizeF size = m_screen / m_now.zoom;
    return {QVector3D::dotProduct(target, right()) - size.width() / 2,
            QVector3D::dotProduct(target, up()) - size.height() / 2, size.width(), size.height()};
}

Pose MapCamera::limited(Pose pose) const
{
    // The farthest zoom is the smallest number.
    pose.zoom = std::clamp(pose.zoom, farthest, std::max(farthest, nearest));
    if (!diamond.isNull()) {
        // 0 is the middle of the land, 1 its edge.
        const auto distance = [this](double x, double y) {
            return 2 * (std::abs(x) / diamond.width() + std::abs(y) / diamond.height());
        };
        const QPointF offset = pose.target - diamond.center();
        const double cornerOfScreen = distance(m_screen.width() / pose.zoom / 2, m_screen.height() / pose.zoom / 2);
        // At this distance, the land's edge is halfway between the middle of the screen and its corner.
        const double greatest = 1 + cornerOfScreen / 2;
        const double current = distance(offset.x(), offset.y());
        if (current > greatest) pose.target = diamond.center() + offset * (greatest / current);
    }
    if (!bounds.isNull()) {
        const QSizeF margin = holdsEdges ? m_screen / pose.zoom / 2 : QSizeF(0, 0);
        const auto clampOrCentre = [](double value, double low, double high) {
            return low > high ? (low + high) / 2 : std::clamp(value, low, high);
        };
        pose.target = {
            clampOrCentre(pose.target.x(), bounds.left() + margin.width(), bounds.right() - margin.width()),
            clampOrCentre(pose.target.y(), bounds.top() + margin.height(), bounds.bottom() - margin.height())};
    }
    if (tiltFor) pose.tilt = tiltFor(pose.zoom);
    return pose;
}

void MapCamera::jumpTo(const Pose& pose)
{
    glideTo(pose);
    m_now = m_wanted;
}
void MapCamera::glideTo(const Pose& pose)
{
    m_wanted = limited(pose);
    m_speed = {};
    m_flight.reset();
}
void MapCamera::stop()
{
    m_wanted = m_now;
    m_speed = {};
    m_flight.reset();
}
void MapCamera::endFlight()
{
    if (m_flight) stop();
}

void MapCamera::flyTo(const Pose& pose)
{
    if (m_screen.height() <= 1) return jumpTo(pose);  // the view has no size yet
    stop();
    m_wanted = limited(pose);
    const double distance = lengthOf(m_wanted.target - m_now.target);
    // The heights of the visible part of the map, before and after the flight.
    const double heightBefore = m_screen.height() / m_now.zoom;
    const double heightAfter = m_screen.height() / m_wanted.zoom;
    const double greaterHeight = std::max(heightBefore, heightAfter);
    // The camera rises until most of the way is visible. On a short way it doesn't rise.
    constexpr double kVisibleShare = 0.8;
    const double rise = std::max(0.0, distance * kVisibleShare - greaterHeight) / m_screen.height();
    // Grows with the change of the zoom and with the distance.
    const double effort = std::abs(std::log(heightAfter / heightBefore)) + distance / greaterHeight / 2;
    constexpr double kSecondsPerEffort = 0.25;
    const double seconds = std::clamp(kShortestFlight + kSecondsPerEffort * effort, kShortestFlight, kLongestFlight);
    m_flight = {.from = m_now, .rise = rise, .seconds = seconds};
}

void MapCamera::fly(double seconds)
{
    Flight& flight = *m_flight;
    flight.passed += seconds;
    const double shareOfTime = shareOf(flight.passed, flight.seconds);
    const double shareOfWay = ease(shareOfTime);
    const auto between = [shareOfWay](auto from, auto to) { return from + (to - from) * shareOfWay; };
    // World units to a pixel: the inverse of the zoom
    const double size = std::pow(flight.from.zoom / m_wanted.zoom, shareOfWay) / flight.from.zoom;
    const double rise = flight.rise * std::pow(std::sin(M_PI * shareOfWay), 2);
    m_now = limited({between(flight.from.target, m_wanted.target), 1 / (size + rise),
                     between(flight.from.yaw, m_wanted.yaw), between(flight.from.tilt, m_wanted.tilt)});
    if (shareOfTime >= 1) {
        m_now = m_wanted;
        m_flight.reset();
    }
}

void MapCamera::drag(QPointF from, QPointF to)
{
    endFlight();
    const QPointF before = m_now.target;
    m_now.target += toGround(from) - toGround(to);
    m_now = limited(m_now);
    m_wanted.target += m_now.target - before;  // by the same distance, so that a running zoom goes on
    m_wanted = limited(m_wanted);
}

void MapCamera::zoomBy(double factor, QPointF pixel)
{
    endFlight();
    Pose next = m_wanted;  // based on m_wanted, so that several steps of the wheel add up
    next.zoom *= factor;
    next = limited(next);
    next.target += toGround(pixel, m_wanted) - toGround(pixel, next);
    m_speed = {};
    m_wanted = limited(next);
}

void MapCamera::zoomAtOnce(double factor, QPointF pixel)
{
    zoomBy(factor, pixel);
    m_now = m_wanted;
}

bool MapCamera::advance(double seconds)
{
    if (m_flight) {
        fly(seconds);
        return true;
    }
    if (!m_speed.isNull()) {
        const QPointF slowedSpeed = m_speed * std::exp(-kFriction * seconds);
        const QPointF before = m_now.target;
        const QPointF middle(m_screen.width() / 2, m_screen.height() / 2);
        const QPointF covered = (m_speed - slowedSpeed) / kFriction;  // in pixels: the integral of the falling speed
        drag(middle, middle + covered);
        const bool isStoppedByBounds = (m_now.target - before).manhattanLength() * m_now.zoom < 0.01;
        m_speed = isStoppedByBounds || slowedSpeed.manhattanLength() < kSlowestFling ? QPointF() : slowedSpeed;
    }
    if (m_now == m_wanted) return !m_speed.isNull();

    // Interpolates the size of a pixel together with the target, so that the point below the pointer stays in place
    // during the zoom.
    const double share = 1 - std::exp(-kGlide * seconds);
    const double size = 1 / m_now.zoom;
    const double wantedSize = 1 / m_wanted.zoom;
    const QPointF remaining = m_wanted.target - m_now.target;
    const double turning = m_wanted.yaw - m_now.yaw;
    const double tilting = m_wanted.tilt - m_now.tilt;
    // The last part of the way would take many frames, although it is less than a third of a pixel.
    const bool isNear = remaining.manhattanLength() * m_now.zoom < 0.3 && std::abs(wantedSize / size - 1) < 0.0005;
    const bool arrives = isNear && std::abs(turning) < 0.05 && std::abs(tilting) < 0.05;
    if (arrives) m_now = m_wanted;
    else
        m_now = {.target = m_now.target + remaining * share,
                 .zoom = 1 / (size + (wantedSize - size) * share),
                 .yaw = m_now.yaw + turning * share,
                 .tilt = m_now.tilt + tilting * share};
    return !arrives || !m_speed.isNull();
}

}
