#pragma once

#include "screens/battle/map/BattleSprites.h"

#include <QVector3D>

/// What everything on the battle map draws itself with, anew each frame. Things that stand are kept back until all are
/// known, since the nearer cover the farther.
class BattleBrush {
public:
    BattleBrush(BattleSprites& sprites, engine::MapLayer& marks, engine::MapLayer& shadows, engine::MapLayer& things,
                engine::MapLayer& effects, engine::MapLayer& bars, engine::MapLayer& signs)
        : sprites(sprites),
          marks(marks),
          effects(effects),
          bars(bars),
          signs(signs),
          m_shadows(shadows),
          m_things(things)
    {
    }

    void begin(const engine::MapCamera& camera, double seconds);
    void end();

    bool isInView(QVector3D at) const { return m_inView.contains(at.toPointF()); }

    struct Thing {
        float scale = 1;
        quint32 tint = 0xffffffff;
        float shadow = 1;  // part of the usual darkness
        float nearer = 0;  // cells towards the camera, for its order alone
        bool mirrored = false;
    };
    /// `facing` in degrees: 0 to row 0, 90 to growing x.
    void stand(const Sides& sides, QVector3D at, double facing, const Thing& look);
    void stand(const Sides& sides, QVector3D at, double facing = 0) { stand(sides, at, facing, Thing()); }

    /// A sign over a point, facing the camera; sizes are cells.
    void sign(const engine::Picture* picture, QVector3D at, QPointF offset, double size, quint32 tint = 0xffffffff);
    /// Seconds with one decimal place.
    void countdown(QVector3D at, double seconds, double size);

    // Shapes of smoke, fire and light
    void puff(QVector3D at, double size, QColor colour, double alpha, double glow = 0);
    /// A streak between two points of the air.
    void streak(QVector3D from, QVector3D to, double width, quint32 tint);
    void fire(QVector3D at, double size, int seed);
    void smoke(QVector3D at, double size, int seed, double density = 1);
    /// What a foot or a hoof leaves behind; `ahead` is the way it goes.
    void dust(QVector3D at, QVector3D way, double size, int seed);
    /// A flag on a pole: whose cohort this is can be seen over everybody's heads.
    void standard(QVector3D foot, double height, QColor cloth, QColor trim, int seed);
    /// A cloth that the wind runs through. Its place and size are cells on the screen, beside the foot of its pole.
    void banner(QVector3D foot, QRectF box, QColor cloth, QColor trim, int seed);
    void ring(QPointF at, double radius, double thickness, QColor colour, double alpha = 1);
    void disc(QPointF at, double radius, QColor colour, double alpha);

    BattleSprites& sprites;
    engine::MapLayer& marks;    // on the ground
    engine::MapLayer& effects;  // over all that stands
    engine::MapLayer& bars;
    engine::MapLayer& signs;
    QVector3D right, up, ahead;
    double yaw = 0;
    double zoom = 1;  // pixels a cell
    double time = 0;
    bool hasShadows = true;  // the player may do without

private:
    struct Waiting {
        float depth;
        const engine::Picture* picture;
        QVector3D at;
        Thing look;
    };
    std::vector<Waiting> m_waiting;
    engine::MapLayer &m_shadows, &m_things;
    QRectF m_inView;
};

/// A number from 0 to 1 that looks like chance and is always the same for the same `n`.
inline float lot(int n) { return float((quint32(n) * 2654435761u >> 8) & 0xffff) / 0xffff; }
