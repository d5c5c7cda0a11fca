#pragma once

#include "engine/map/MapScene.h"
#include "model/layer/IPoint.h"

#include <random>
#include <vector>

/// What moves without a reason: people on the roads, smoke over hearths, glints on the water. Only for the eye, so it
/// needs neither the server's chance nor its clock.
class StreetLife {
public:
    /// The roads and waters of a city, and where smoke rises (map units, and how thick it is).
    struct Places {
        std::vector<bool> isRoad;  // by y · 162 + x
        std::vector<IPoint> water;
        struct Hearth {
            QPointF at;
            float strength;
        };
        std::vector<Hearth> hearths;
        int houses = 0;
    };
    void settle(Places places, engine::MapScene& things);
    void clear();

    /// Sparks over a forum when goods arrive there, in so many seconds. They can be called off.
    void PlayForumParticle(QPointF at, double delay) { m_bursts.push_back({at, m_time + delay}); }
    void stopForumParticles() { m_bursts.clear(); }

    /// Moves on. `view` is what the screen shows.
    void live(double seconds, const QRectF& view, engine::MapLayer& smoke, engine::MapLayer& water);

private:
    /// A figure on its way up the screen and down; to the left both are mirrored.
    struct Figure {
        std::vector<engine::PicturePtr> up, down;
    };
    struct Walker {
        engine::Sprite sprite;
        const Figure* figure = nullptr;
        IPoint tile, next;
        float way = 0;    // from one tile's middle to the next, 0 … 1
        float speed = 1;  // tiles a second
        float side = 0;   // how far beside the road's middle
    };
    void dressFigures(engine::MapScene& things);
    void turn(Walker& walker);
    void walk(double seconds);
    IPoint onwards(const Walker& walker);
    bool isRoad(IPoint tile) const;
    void draw(const QRectF& view, engine::MapLayer& smoke, engine::MapLayer& water) const;
    void drawBursts(engine::MapLayer& layer) const;

    std::vector<Figure> m_citizens, m_carriers;
    Places m_places;
    std::vector<Walker> m_walkers;
    struct Burst {
        QPointF at;
        double start;
    };
    std::vector<Burst> m_bursts;
    std::mt19937 m_chance{7};
    double m_time = 0;
};
