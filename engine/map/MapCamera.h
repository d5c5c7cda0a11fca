#pragma once

#include <QMatrix4x4>
#include <QRectF>
#include <QVector3D>

#include <cmath>
#include <functional>
#include <optional>

namespace engine {

inline double lengthOf(QPointF offset) { return std::hypot(offset.x(), offset.y()); }

/// The camera's position: the point of the ground in the middle of the screen, the zoom, and the direction.
struct Pose {
    QPointF target;
    double zoom = 1;   // pixels to a world unit, at the target
    double yaw = 0;    // degrees; 0 looks north, 90 east
    double tilt = 90;  // degrees below the horizon; 90 looks straight down

    bool operator==(const Pose&) const = default;
};

/// The camera of all maps. In the world, x is east, y north, and z height; each view has its own unit. The city is seen
/// straight from above, battles are tilted and can be turned, and the empire has a perspective, too.
class MapCamera {
public:
    double fov = 0;  // vertical field of view in degrees; 0 is orthographic
    QRectF bounds;   // limits of the target; null: none
    // Keeps the whole picture within the bounds, not only the target; when tilted, the picture may reach beyond them.
    bool holdsEdges = false;
    QRectF diamond;  // bounds of diamond-shaped land that must stay partly in view; null: none
    // Limits of the zoom
    double farthest = 0.01;
    double nearest = 100;
    std::function<double(double zoom)> tiltFor;  // returns the tilt for a zoom; empty: the tilt is free

    /// `size` is in Qt's pixels. On screens with a high resolution, one of them consists of several dots.
    void setScreen(QSizeF size, double dotsPerPixel = 1);
    QSizeF screen() const { return m_screen; }
    const Pose& pose() const { return m_now; }
    const Pose& wanted() const { return m_wanted; }  // the position to which the camera is gliding

    void jumpTo(const Pose& pose);
    void glideTo(const Pose& pose);
    void flyTo(const Pose& pose);  // rises on a long way
    void zoomTo(double zoom) { glideTo({m_wanted.target, zoom, m_wanted.yaw, m_wanted.tilt}); }
    void turnBy(double degrees) { m_wanted.yaw += degrees; }
    void drag(QPointF from, QPointF to);  // moves the ground with the finger
    void fling(QPointF pixelsPerSecond)   // continues a drag after its end
    {
        endFlight();
        m_speed = pixelsPerSecond;
    }
    // The ground below the pixel stays in place.
    void zoomBy(double factor, QPointF pixel);  // glides
    void zoomAtOnce(double factor, QPointF pixel);
    void stop();

    /// Moves the camera. Returns false if it has stopped.
    bool advance(double seconds);

    // The screen's axes in the world; `ahead` is horizontal.
    QVector3D right() const;
    QVector3D up() const;
    QVector3D ahead() const;

    QMatrix4x4 matrix() const;  // from the world to pixels, which must be divided by w
    QPointF toScreen(QVector3D world) const;
    QPointF toScreen(QPointF ground) const { return toScreen(QVector3D(ground)); }
    QPointF toGround(QPointF pixel) const { return toGround(pixel, m_now); }

    /// Returns the bounds of the visible ground, including `margin` pixels around the screen.
    QRectF visibleGround(double margin = 0) const;

    /// Returns the visible area in units along right() and up(). Null in perspective, where it isn't a rectangle.
    QRectF visiblePlane() const;

private:
    Pose limited(Pose pose) const;
    double perspective(const Pose& pose) const;  // 1 / distance between camera and target; 0 if orthographic
    QPointF toGround(QPointF pixel, const Pose& pose) const;
    void fly(double seconds);
    void endFlight();

    struct Flight {
        Pose from;
        double rise = 0;     // added to 1 / zoom in the middle of the way
        double seconds = 0;  // duration
        double passed = 0;   // seconds since the start
    };
    std::optional<Flight> m_flight;  // the flight to m_wanted, if there is one
    Pose m_now;
    Pose m_wanted;
    QPointF m_speed;  // of the fling, in pixels a second
    QSizeF m_screen{1, 1};
    double m_dotsPerPixel = 1;
};

}
