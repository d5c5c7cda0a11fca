/*
 * Switches the workers in front of buildings between their playing clip and its first frame, which
 * is shown while they rest. A worker is kept under the index of his tile, points to frames in the
 * cache and waits for changesAt, a moment on the clock that advance() moves on. clear() leaves the
 * cache filled, so that clips needn't be looked up again.
 */
#include "screens/city/map/BuildingWorkers.h"

#include "client/city/BuildingAnimation.h"
#include "model/shard/Tiles.h"
#include "ui/Text.h"

namespace {

constexpr double kFramesPerSecond = 8;
constexpr int kLoopsPerClip = 6;  // a clip is this many rounds through its frames

}

const std::vector<engine::PicturePtr>& BuildingWorkers::frames(const QString& collection, const QString& start)
{
    const auto [found, isNew] = m_frames.try_emplace((collection + '/' + start).toStdString());
    if (isNew) found->second = m_sheets.frames(collection, start);
    return found->second;
}

void BuildingWorkers::add(IPoint tile, const std::string& clip, QPointF position, float depth, engine::MapScene& things)
{
    Worker worker;
    worker.frames = &frames("Idle", ui::Text(clip) + '_');
    if (worker.frames->empty()) return;
    worker.clip = clip;
    worker.sprite = things.add(worker.frames->front(), position, depth);
    const double firstRest = std::uniform_real_distribution(0.0, 90.0)(m_random);  // so that they don't start together
    worker.changesAt = m_time + firstRest;
    m_workers[tileIndexOf(tile)] = std::move(worker);
}

void BuildingWorkers::remove(IPoint tile) { m_workers.erase(tileIndexOf(tile)); }

void BuildingWorkers::advance(double seconds)
{
    m_time += seconds;
    for (auto& [tile, worker] : m_workers) {
        if (worker.changesAt > m_time) continue;
        const double clipSeconds = kLoopsPerClip * double(worker.frames->size()) / kFramesPerSecond;
        const AnimationCycle cycle = animationCycle(worker.clip, clipSeconds, m_random);
        // Flipped before the new time is set, as the new state decides how long it lasts. A worker
        // is added with rests = true, so his first change starts the work.
        worker.rests = !worker.rests;
        worker.changesAt = m_time + (worker.rests ? cycle.pauseSeconds : cycle.times * clipSeconds);
        if (worker.rests) worker.sprite.show(worker.frames->front());
        else worker.sprite.play(*worker.frames, kFramesPerSecond);
    }
}
