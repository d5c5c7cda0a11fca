/*
 * Draws a city's small effects anew in each frame, into one layer for the air and one for the
 * water. advance() moves the clock, drops bursts that are over, empties the layers and then lets
 * the draw methods fill them. Bursts are stored with a start time on that same clock, while the
 * other effects are computed from the clock and the places alone.
 */
#include "screens/city/map/StreetLife.h"

#include "engine/map/Ground.h"
#include "model/shard/Tiles.h"
#include "screens/city/map/CityMapView.h"

#include <algorithm>
#include <cmath>

using engine::randomAt;
using engine::randomOf;
using engine::Shape;
using engine::shareOfCycle;

namespace {

constexpr double kBurst = 1.5;  // seconds that a burst of sparks lasts

}

void StreetLife::advance(double seconds, const QRectF& view, engine::MapLayer& air, engine::MapLayer& water)
{
    m_time += seconds;
    // A burst with a delay starts in the future, so it stays in the list until its sparks have
    // been shown.
    std::erase_if(m_bursts, [this](const Burst& burst) { return m_time > burst.start + kBurst; });
    // clear() marks even an empty layer as changed, and it would be copied to the graphics card again.
    if (!air.corners.empty()) air.clear();
    if (!water.corners.empty()) water.clear();
    // Map y grows upwards, so the -200 extends the area below the view.
    const QRectF surroundings = view.adjusted(-60, -200, 60, 60);  // smoke and lights rise into view
    drawSmoke(surroundings, air);
    drawLights(surroundings, air);
    drawGlints(surroundings, water);
    drawBursts(air);
}

void StreetLife::drawBursts(engine::MapLayer& layer) const
{
    constexpr int kSparks = 16;
    for (const Burst& burst : m_bursts) {
        if (m_time < burst.start) continue;
        for (uint32_t i = 0; i < kSparks; ++i) {
            // The factor lets sparks burn out at different times: at 1.5, a spark is over after 1
            // second instead of 1.5. It must not fall below 1, or the burst would be erased while
            // sparks still glow.
            const double age = (m_time - burst.start) / kBurst * (1 + 0.5 * randomOf(i + 3));
            if (age >= 1) continue;
            // Each spark keeps to its own sixteenth of the circle, so that they spread to all
            // sides.
            const double angle = 2 * M_PI * (i + randomOf(i)) / kSparks;
            // The root makes sparks shoot out and then slow down: at age 0.25 they have already
            // covered half the distance.
            const double distance = (30 + 40 * randomOf(i + 7)) * std::sqrt(age);
            const QVector3D middle(burst.middle +
                                   QPointF(distance * std::cos(angle), distance * std::sin(angle) / 2 + 46 * age));
            const double size = (5 + 6 * randomOf(i + 11)) * (1 - age) + 2;
            layer.addFacingCamera(middle, size, Shape::Puff, engine::tint("#ffce4a", 1 - age * age, 0.25));
        }
    }
}

// Every puff, light and glint depends only on the time, so that no state is kept.

void StreetLife::drawSmoke(const QRectF& area, engine::MapLayer& layer) const
{
    for (size_t i = 0; i < m_places.hearths.size(); ++i) {
        const auto& [middle, strength] = m_places.hearths[i];
        if (!area.contains(middle)) continue;
        constexpr int kPuffs = 9;
        for (int k = 0; k < kPuffs; ++k) {
            // The factor exceeds kPuffs, so that puffs of different hearths don't share a seed.
            const auto seed = uint32_t(i * 131 + size_t(k));
            // The last term spreads the puffs over the cycle, so that they don't all leave the
            // hearth at once.
            const double age = shareOfCycle(m_time * (0.15 + 0.04 * randomOf(seed)) + double(k) / kPuffs);
            const double size = (6 + 17 * age) * strength;
            const double sway = 5 * std::sin(m_time * 0.7 + seed) * age;
            const QVector3D position(middle + QPointF(16 * age * strength + sway, 62 * age * strength));
            // A puff fades in during the first sixth of its life and then thins out steadily to
            // nothing.
            const double alpha = 0.95 * std::min(1.0, age * 6) * (1 - age) * std::min(1.0f, strength + 0.2f);
            layer.addFacingCamera(position, size, Shape::Puff, engine::tint("#e4ded6", alpha));
        }
    }
}

void StreetLife::drawLights(const QRectF& area, engine::MapLayer& layer) const
{
    for (const auto& [middle, lightsPerSecond] : m_places.stoneCircles) {
        // Lights appear up to 40 + 75 = 115 units beside the middle, so a circle outside the area
        // can still have lights inside it.
        if (!area.adjusted(-150, -100, 150, 100).contains(middle)) continue;
        constexpr double kLife = 2.5;  // seconds
        // With 2 lights per second, count is 5, and their cycles are shifted by a fifth of 2.5
        // seconds: one begins every half second. With 0 the loop doesn't run, so nothing is
        // divided by zero.
        const double count = lightsPerSecond * kLife;
        for (int k = 0; k < int(count); ++k) {
            const double cycles = m_time / kLife + k / count;
            const double age = shareOfCycle(cycles);
            // Each cycle uses three seeds in a row, so steps of 3 keep it from sharing any with
            // the next cycle.
            const int seed = 3 * int(cycles);  // so that the light has another place in each cycle
            const double angle = 2 * M_PI * randomAt(k, seed);
            const double distance = 40 + 75 * randomAt(k, seed + 1);
            const double size = 2.5 + 3 * randomAt(k, seed + 2);
            const QVector3D position(middle +
                                     QPointF(distance * std::cos(angle), distance * std::sin(angle) / 2 + 70 * age));
            layer.addFacingCamera(position, size, Shape::Puff, engine::tint("#aaf0ff", std::sin(age * M_PI), 0.8));
        }
    }
}

void StreetLife::drawGlints(const QRectF& area, engine::MapLayer& layer) const
{
    for (const IPoint tile : m_places.water) {
        const auto seed = uint32_t(tileIndexOf(tile));
        constexpr float kTilesWithGlint = 0.35f;  // part of all water
        // The seed comes from the tile, so the same tiles glint in every frame.
        if (randomOf(seed) > kTilesWithGlint) continue;
        const QPointF middle =
            worldOf(tile) + QPointF(24 * (randomOf(seed + 7) - 0.5), 16 + 10 * (randomOf(seed + 9) - 0.5));
        if (!area.contains(middle)) continue;
        const double age = shareOfCycle(m_time * (0.22 + 0.1 * randomOf(seed + 3)) + randomOf(seed + 5));
        const double shine = std::sin(age * M_PI);
        // Skips roughly the first and last twentieth of the cycle, when the glint would hardly
        // show.
        if (shine < 0.15) continue;
        const float length = float(5 + 6 * randomOf(seed + 11)) * float(shine);
        const QPointF drift(8 * age, 0);
        layer.addOnGround(QVector3D(middle + drift), {length, 0, 0}, {0, 1.1f, 0}, Shape::Puff,
                          engine::tint("#fffff5", 0.75 * shine, 0.5));
    }
}
