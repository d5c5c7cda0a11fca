#pragma once
#include <QMatrix4x4>
#include <QRectF>
#include <QVector3D>

#include <functional>
#include <optional>

namespace engine {

/// Where the ground is looked at from: the point in the middle of the screen, how large and from which side.
struct Pose {
    QPointF target;
    double zoom = 1;   // pixels a world unit, measured at the target
    double yaw = 0;    // degrees; 0 looks north, 90 east
    double tilt = 90;  // degrees below the horizon; 90 looks straight down

    bool operator==(const Pose&) const = default;
};

/// The one camera of all maps. World units are the view's own: x east (right), y north (up), z height.
/// City: straight down. Battle: tilted and turning. Empire: the same with a field of view, that is in perspective.
class MapCamera {
public:
    double fov = 0;           // degrees from the top of the screen to its bottom; 0 is orthographic
    QRectF bounds;            // where the target may lie. Null: anywhere
    bool holdsEdges = false;  // the whole picture stays inside the bounds, not only its middle; for untilted maps
    double farthest = 0.01, nearest = 100;       // limits of the zoom
    std::function<double(double zoom)> tiltFor;  // lets the tilt follow the zoom

    void setScreen(QSizeF size, double dotsPerPixel = 1);
    QSizeF screen() const { return m_screen; }
    const Pose& pose() const { return m_now; }
    const Pose& wanted() const { return m_wanted; }  // where it glides to

    void jumpTo(const Pose& pose);
    void glideTo(const Pose& pose);
    void flyTo(const Pose& pose);  // a long way is seen from above
    void turnBy(double degrees) { m_wanted.yaw += degrees; }
    void drag(QPointF from, QPointF to);  // the ground follows the finger
    void fling(QPointF pixelsPerSecond)   // and runs on after it
    {
        land();
        m_speed = pixelsPerSecond;
    }
    void zoomBy(double factor, QPointF pixel, bool smoothly = true);  // what lies under the pixel stays there
    void stop();

    /// Moves on; false when it has come to rest.
    bool advance(double seconds);

    // Axes of the screen in the world; `ahead` lies on the ground.
    QVector3D right() const;
    QVector3D up() const;
    QVector3D ahead() const;

    QMatrix4x4 matrix() const;  // from the world to pixels, times w
    QPointF toScreen(QVector3D world) const;
    QPointF toScreen(QPointF ground) const { return toScreen(QVector3D(ground)); }
    QPointF toGround(QPointF pixel) const { return toGround(pixel, m_now); }

    /// The corners' box on the ground, with so many pixels around the screen.
    QRectF visibleGround(double margin = 0) const;

    /// The screen in units along right() and up(). Null in perspective, where no such rectangle exists.
    QRectF visiblePlane() const;

private:
    Pose limited(Pose pose) const;
    double perspective(const Pose& pose) const;  // 1 / distance of the eye
    QPointF toGround(QPointF pixel, const Pose& pose) const;
    void fly(double seconds);
    void land();

    struct Flight {
        Pose from;
        double rise = 0;  // how much smaller a pixel gets on the way
        double seconds = 0, passed = 0;
    };
    std::optional<Flight> m_flight;  // to m_wanted
    Pose m_now, m_wanted;
    QPointF m_speed;  // of the fling, pixels a second
    QSizeF m_screen{1, 1};
    double m_dots = 1;
};

}
