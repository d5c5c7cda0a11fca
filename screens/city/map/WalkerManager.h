#pragma once

#include "client/city/Walkers.h"
#include "engine/map/MapScene.h"
#include "model/layer/IPoint.h"
#include "model/rules/CityEnums.h"

#include <map>

class Shard;

/// Pictures show walkers on their way to the top right or bottom right. Mirrored, they walk to the left.
constexpr bool walksUp(Dircs direction) { return direction == Dircs::North || direction == Dircs::West; }
constexpr bool walksLeft(Dircs direction) { return direction == Dircs::South || direction == Dircs::West; }

/// The people who come out of buildings, walk the roads for a minute and vanish. They are decoration only, so they use
/// neither the server's random numbers nor its clock.
class WalkerManager {
public:
    WalkerManager();

    static constexpr size_t maxWalkers = 200;

    /// Reads the roads, and the buildings that people come out of. Called after every change of the city.
    /// `things`: the scene to which walkers are added.
    void readCity(const Shard& shard, engine::MapScene& things);
    void RemoveAllWalkers();
    void advance(double seconds);

    std::vector<IPoint> tilesOfWalkers() const;

private:
    enum Way : uint8_t { NoWay, Road, Bridge };
    enum Turn { Forward, Right, Back, Left };  // in quarters, clockwise
    struct Spawner {
        buildingTypes type;
        SpawnerKind kind;
        std::vector<IPoint> starts;
        double delay;  // seconds between two walkers
        double next;   // when the next one appears, compared with m_time
    };
    struct Clips {
        std::vector<engine::PicturePtr> up;
        std::vector<engine::PicturePtr> down;
    };
    struct Walker {
        engine::Sprite sprite;
        std::string kind;  // such as "Litter"; decides on the speed
        const Clips* clips = nullptr;
        IPoint tile;
        Dircs direction = Dircs::North;  // one of the main directions
        Turn turn = Forward;             // at the end of the current step
        int backTurns = 0;               // in a row; a walker that is stuck vanishes
        float moveSpeed = 1;             // seconds per tile: slow walkers have a high value
        double born = 0;
        double lifetime = 0;
        QPointF from;
        QPointF to;
        // Of the current step:
        double secondsLeft = 0;
        double duration = 1;
        double height = 0;  // of its arc over a bridge
    };

    void spawn(Spawner& spawner);
    void addWalker(const std::string& kind, const std::string& clips, IPoint start);
    const Clips& clipsOf(const std::string& name);
    bool isWalkable(IPoint tile) const { return wayAt(tile) != NoWay; }
    Way wayAt(IPoint tile) const;
    void chooseTurn(Walker& walker, bool canGoForwards);
    void step(Walker& walker);
    void face(Walker& walker);
    QPointF besideRoad(const Walker& walker) const;
    float chance() { return std::uniform_real_distribution(0.0f, 1.0f)(m_random); }

    WalkerTable m_table;
    engine::MapScene* m_things = nullptr;
    std::vector<Way> m_ways;
    std::map<int, Spawner> m_spawners;  // by building ID
    std::vector<Walker> m_walkers;
    std::map<std::string, Clips> m_clips;
    std::mt19937 m_random{7};
    double m_time = 0;
};
