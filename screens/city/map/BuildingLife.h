#pragma once

#include "engine/map/MapScene.h"
#include "model/layer/IPoint.h"

#include <random>
#include <unordered_map>

/// The people at work in front of buildings. Each clip plays a few times and then rests.
class BuildingLife {
public:
    explicit BuildingLife(engine::SpriteSheets& sheets) : m_sheets(sheets) {}

    /// Someone starts to work at `at`, or rests before he does. `tile` tells whose place it is.
    void add(IPoint tile, const std::string& clip, QPointF at, float depth, engine::MapScene& things);
    void remove(IPoint tile);
    void clear() { m_works.clear(); }

    void live(double seconds);

    /// Frames by name, looked up once.
    const std::vector<engine::PicturePtr>& frames(const QString& collection, const QString& start);

private:
    struct Work {
        engine::Sprite sprite;
        const std::vector<engine::PicturePtr>* frames = nullptr;
        std::string clip;
        bool rests = true;
        double until = 0;  // on m_time
    };

    engine::SpriteSheets& m_sheets;
    std::unordered_map<int, Work> m_works;  // by tile
    std::unordered_map<std::string, std::vector<engine::PicturePtr>> m_frames;
    std::mt19937 m_chance{11};
    double m_time = 0;
};
