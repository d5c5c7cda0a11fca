#pragma once

#include "engine/map/MapLayer.h"
#include "model/layer/IPoint.h"

#include <vector>

/// What stirs in the air and on the water: smoke, lights, sparks, glints. Each is a function of time.
class StreetLife {
public:
    /// The waters of a city, and where smoke rises (map units, and how thick it is).
    struct Places {
        std::vector<IPoint> water;
        struct Hearth {
            QPointF at;
            float strength;
        };
        std::vector<Hearth> hearths;
        struct Circle {
            QPointF at;
            int perSecond;  // lights that rise from it
        };
        std::vector<Circle> circles;  // of stones, awake
    };
    void settle(Places places) { m_places = std::move(places); }
    void clear()
    {
        m_places = {};
        m_bursts.clear();
    }

    /// Sparks over a forum when goods arrive there, in so many seconds. They can be called off.
    void PlayForumParticle(QPointF at, double delay) { m_bursts.push_back({at, m_time + delay}); }
    void stopForumParticles() { m_bursts.clear(); }

    /// Moves on. `view` is what the screen shows.
    void live(double seconds, const QRectF& view, engine::MapLayer& smoke, engine::MapLayer& water);

private:
    void draw(const QRectF& view, engine::MapLayer& smoke, engine::MapLayer& water) const;
    void drawBursts(engine::MapLayer& layer) const;

    Places m_places;
    struct Burst {
        QPointF at;
        double start;
    };
    std::vector<Burst> m_bursts;
    double m_time = 0;
};
