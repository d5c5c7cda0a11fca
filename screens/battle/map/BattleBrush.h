#pragma once

#include "screens/battle/map/BattleSprites.h"

#include <QVector3D>

#include <algorithm>
#include <cmath>

/// Returns an offset from the middle of a cloud. `turn` is the direction, from 0 to 1.
inline QVector3D offsetInCloud(double turn, double distance, double height)
{
    const double angle = turn * 2 * M_PI;
    return {float(std::cos(angle) * distance), float(std::sin(angle) * distance), float(height)};
}

/// Collects everything that is drawn on the battle map in a frame. Upright things are sorted before they are drawn, as
/// nearer ones cover those behind.
class BattleBrush {
public:
    BattleBrush(BattleSprites& sprites, engine::MapLayer& marks, engine::MapLayer& shadows, engine::MapLayer& things,
                engine::MapLayer& effects, engine::MapLayer& bars, engine::MapLayer& signs, engine::MapLayer& numbers)
        : sprites(sprites),
          marks(marks),
          effects(effects),
          bars(bars),
          signs(signs),
          m_shadows(shadows),
          m_things(things),
          m_numbers(numbers)
    {
    }

    void begin(const engine::MapCamera& camera, double seconds);
    void end();

    bool isInView(QVector3D position) const { return m_inView.contains(position.toPointF()); }

    /// How an upright thing is drawn.
    struct Look {
        float scale = 1;
        quint32 tint = engine::kUntinted;
        float shadow = 1;  // 0 = none, 1 = normal
        float nearer = 0;  // sorts the thing as if it stood this many cells nearer to the camera
    };
    /// Adds an upright thing. `facing` is in degrees: 0 looks towards row 0, 90 towards growing x.
    void stand(const Sides& sides, QVector3D position, double facing, const Look& look);

    /// Draws a sign over a point, facing the camera. Sizes are in cells.
    void sign(const engine::Picture* picture, QVector3D position, QPointF offset, double size,
              quint32 tint = engine::kUntinted);
    /// Draws a number of seconds with one decimal place. Its digits are `height` cells high.
    void countdown(QVector3D position, double seconds, double height);

    // ---- Smoke, fire, dust and flags. Different seeds keep neighbours from moving in step.
    /// Draws a soft, round cloud or light. `size`: radius in cells. `glow`: 0 covers what is behind, 1 only adds light.
    void puff(QVector3D position, double size, QColor colour, double alpha, double glow = 0);
    /// Draws a line between two points in the air.
    void streak(QVector3D from, QVector3D to, double width, quint32 tint);
    void fire(QVector3D position, double size, int seed);
    void smoke(QVector3D position, double size, int seed);
    /// Draws the dust of a foot or hoof. `direction` is the direction of movement.
    void dust(QVector3D position, QVector3D direction, double size, int seed);
    /// Draws a cohort's flag on a pole. `height`: of the pole's top above the ground, in cells.
    void standard(QVector3D foot, double height, QColor cloth, QColor trim, int seed);
    /// Draws a cloth that waves in the wind. `box`: its area on the screen, in cells from the foot of its pole.
    void banner(QVector3D foot, QRectF box, QColor cloth, QColor trim, int seed);

    // ---- Marks on the ground
    /// The usual width of lines, which stay visible from far away.
    double lineWidth() const { return std::max(0.08, 3 / zoom); }
    void ring(QPointF position, double radius, double thickness, QColor colour, double alpha = 1);
    void disc(QPointF position, double radius, QColor colour, double alpha);
    void area(QRectF cells, QColor colour, double alpha);
    void outline(QRectF cells, double lineWidth, QColor colour, double alpha);

    BattleSprites& sprites;
    engine::MapLayer& marks;    // flat on the ground
    engine::MapLayer& effects;  // in front of all things
    engine::MapLayer& bars;
    engine::MapLayer& signs;
    // The screen's axes in the world; `ahead` is horizontal.
    QVector3D right;
    QVector3D up;
    QVector3D ahead;
    double yaw = 0;          // the camera's rotation in degrees
    double zoom = 1;         // pixels per cell
    double time = 0;         // seconds since the view was opened
    bool hasShadows = true;  // a setting of the player

private:
    struct QueuedThing {
        float depth;
        const engine::Picture* picture;
        QVector3D position;
        Look look;
    };
    std::vector<QueuedThing> m_queue;
    engine::MapLayer& m_shadows;
    engine::MapLayer& m_things;
    engine::MapLayer& m_numbers;
    QRectF m_inView;
};
