#pragma once

#include "engine/map/MapScene.h"
#include "model/layer/IPoint.h"

#include <random>
#include <unordered_map>

/// Animates the people at work in front of buildings. Each clip plays a few times and then rests.
class BuildingWorkers {
public:
    explicit BuildingWorkers(engine::SpriteSheets& sheets) : m_sheets(sheets) {}

    /// Adds a worker, who rests at first. `tile` identifies the building, `position` is the worker's place on the map.
    void add(IPoint tile, const std::string& clip, QPointF position, float depth, engine::MapScene& things);
    void remove(IPoint tile);
    void clear() { m_workers.clear(); }

    void advance(double seconds);

    /// Returns the pictures whose names begin with `start`: the frames of a clip. Each clip is looked up once.
    const std::vector<engine::PicturePtr>& frames(const QString& collection, const QString& start);

private:
    struct Worker {
        engine::Sprite sprite;
        const std::vector<engine::PicturePtr>* frames = nullptr;
        std::string clip;
        bool rests = true;
        double changesAt = 0;  // when work or rest ends, compared with m_time
    };

    engine::SpriteSheets& m_sheets;
    std::unordered_map<int, Worker> m_workers;  // by tile
    std::unordered_map<std::string, std::vector<engine::PicturePtr>> m_frames;
    std::mt19937 m_random{11};
    double m_time = 0;
};
