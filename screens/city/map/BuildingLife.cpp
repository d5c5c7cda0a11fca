/*
 * Lets the people in front of buildings alternate between work and rest. add() takes a clip's
 * frames from the cache behind frames(), puts a still sprite on the map and draws a random time
 * for the first change; live() moves the clock m_time on and switches whoever is due. Each work
 * points into the cache, which holds because an unordered_map doesn't move its elements when it
 * grows.
 */
#include "screens/city/map/BuildingLife.h"

#include "client/city/BuildingAnimation.h"

namespace {

constexpr double kFramesPerSecond = 8;
constexpr int kStrokes = 6;  // strokes of work in a clip; the frames show one of them

int keyOf(IPoint tile) { return tile.y * 1000 + tile.x; }

}

const std::vector<engine::PicturePtr>& BuildingLife::frames(const QString& collection, const QString& start)
{
    const auto [found, isNew] = m_frames.try_emplace((collection + '/' + start).toStdString());
    if (isNew) found->second = m_sheets.frames(collection, start);
    return found->second;
}

void BuildingLife::add(IPoint tile, const std::string& clip, QPointF at, float depth, engine::MapScene& things)
{
    Work work;
    work.frames = &frames("Idle", QString::fromStdString(clip) + '_');
    if (work.frames->empty()) return;
    work.clip = clip;
    work.sprite = things.add(work.frames->front(), at, depth);
    work.until = m_time + std::uniform_real_distribution(0., 90.)(m_chance);  // so that they don't all start at once
    m_works[keyOf(tile)] = std::move(work);
}

void BuildingLife::remove(IPoint tile) { m_works.erase(keyOf(tile)); }

void BuildingLife::live(double seconds)
{
    m_time += seconds;
    for (auto& [tile, work] : m_works) {
        if (work.until > m_time) continue;
        const double clip = kStrokes * double(work.frames->size()) / kFramesPerSecond;
        const AnimationCycle cycle = animationCycle(work.clip, clip, m_chance);
        work.rests = !work.rests;
        // With 16 frames a clip lasts 6 * 16 / 8 = 12 seconds, so a cycle of 3 times means 36
        // seconds of work.
        work.until = m_time + (work.rests ? cycle.waitYSecs : cycle.times * clip);
        if (work.rests) work.sprite.show(work.frames->front());
        else work.sprite.play(*work.frames, kFramesPerSecond);
    }
}
