#pragma once

#include "engine/map/MapLayer.h"
#include "model/layer/IPoint.h"

#include <vector>

/// Draws smoke, lights, sparks and glints on the water.
class StreetLife {
public:
    /// Where a city has water, smoke and stone circles. `middle` is in map units.
    struct Places {
        std::vector<IPoint> water;
        struct Hearth {
            QPointF middle;
            float strength;  // of the smoke; 1 = usual
        };
        std::vector<Hearth> hearths;
        struct Circle {
            QPointF middle;
            int lightsPerSecond;
        };
        std::vector<Circle> stoneCircles;  // only active ones
    };
    void setPlaces(Places places) { m_places = std::move(places); }
    void clear()
    {
        m_places = {};
        m_bursts.clear();
    }

    /// Shows sparks over a forum after `delay` seconds, when goods arrive there.
    void PlayForumParticle(QPointF middle, double delay) { m_bursts.push_back({middle, m_time + delay}); }
    void stopForumParticles() { m_bursts.clear(); }

    /// Advances the time and draws what lies in `view`.
    void advance(double seconds, const QRectF& view, engine::MapLayer& air, engine::MapLayer& water);

private:
    // Nothing outside `area` is drawn.
    void drawSmoke(const QRectF& area, engine::MapLayer& layer) const;
    void drawLights(const QRectF& area, engine::MapLayer& layer) const;
    void drawGlints(const QRectF& area, engine::MapLayer& layer) const;
    void drawBursts(engine::MapLayer& layer) const;

    Places m_places;
    struct Burst {
        QPointF middle;
        double start;
    };
    std::vector<Burst> m_bursts;
    double m_time = 0;
};
