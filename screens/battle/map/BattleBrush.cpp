/*
 * Turns the things, effects and marks of the battle map into shapes in layers, anew for each
 * frame. begin() takes over the camera's axes and zoom, advances the time and empties the layers,
 * so it must precede any drawing. Upright things from stand() wait in a queue until end() sorts
 * them and writes them with their shadows; the other methods write to their layers at once. The
 * queue holds pointers to pictures, which must stay valid until end().
 */
#include "screens/battle/map/BattleBrush.h"

#include "base/ValueAt.h"
#include "engine/map/Ground.h"
#include "engine/map/MapCamera.h"

#include <algorithm>
#include <cmath>

using engine::randomOf;
using engine::Shape;
using engine::shareOfCycle;
using engine::tint;

void BattleBrush::begin(const engine::MapCamera& camera, double seconds)
{
    time += seconds;
    right = camera.right();
    up = camera.up();
    ahead = camera.ahead();
    yaw = camera.pose().yaw;
    zoom = camera.pose().zoom;
    // The margin is 2.5 cells converted to pixels: 100 pixels at a zoom of 40.
    m_inView = camera.visibleGround(2.5 * zoom);  // tall things just outside may still be visible
    m_queue.clear();
    for (engine::MapLayer* layer : {&marks, &m_shadows, &m_things, &effects, &bars, &signs, &m_numbers}) layer->clear();
}

void BattleBrush::end()
{
    // Farthest first, so that nearer things are painted over them. The sort doesn't keep the order
    // of equal depths; `Look::nearer` can settle which of two things in one place is in front.
    std::ranges::sort(m_queue, std::greater(), &QueuedThing::depth);
    for (const QueuedThing& thing : m_queue) {
        // The highest byte of the tint is its opacity, so a shadow fades along with its thing: a
        // byte of 128 halves the normal 0.32 to about 0.16.
        const float alpha = float(thing.look.tint >> 24) / 255;
        if (hasShadows && thing.look.shadow > 0)
            engine::addShadow(m_shadows, *thing.picture, thing.position, right, ahead, 0.32 * thing.look.shadow * alpha,
                              thing.look.scale);
        engine::addPicture(m_things, *thing.picture, thing.position, thing.look.tint, thing.look.scale);
    }
}

void BattleBrush::stand(const Sides& sides, QVector3D position, double facing, const Look& look)
{
    if (sides.empty() || !isInView(position)) return;
    // Picks the nearest of the evenly spaced sides. With 8 sides and no yaw, a facing of 180 gives
    // side 2, while 0 gives -2, which wraps to 6.
    const int count = int(sides.size());
    // Side 0 faces right on the screen. With an unturned camera this is a facing of 90 degrees.
    const int side = wrapped(int(std::lround((facing - 90 + yaw) / 360 * count)), count);
    // Depth is measured along the ground, so height doesn't matter. At depth 12, a `nearer` of 0.5
    // sorts as 11.5 and is drawn after a thing at 12.
    m_queue.push_back({QVector3D::dotProduct(position, ahead) - look.nearer, sides[side], position, look});
}

void BattleBrush::sign(const engine::Picture* picture, QVector3D position, QPointF offset, double size, quint32 tint)
{
    if (picture) engine::addPicture(signs, *picture, position, tint, size, offset);
}

void BattleBrush::countdown(QVector3D position, double seconds, double height)
{
    // Time that has run out shows as 0.0 rather than as a negative number.
    const QByteArray number = QByteArray::number(std::max(0.0, seconds), 'f', 1);
    sprites.numerals.write(m_numbers, position, {0, 0}, height, number.toStdString());
}

void BattleBrush::puff(QVector3D position, double size, QColor colour, double alpha, double glow)
{
    effects.addFacingCamera(position, size, Shape::Puff, tint(colour, alpha, glow));
}

void BattleBrush::streak(QVector3D from, QVector3D to, double width, quint32 tint)
{
    const QVector3D direction = to - from;
    const float x = QVector3D::dotProduct(direction, right);
    const float y = QVector3D::dotProduct(direction, up);
    // Turned by 90° and scaled, the direction (x, y) on the screen leads from the middle of the streak to its edge.
    const float scale = float(width) / std::max(0.001f, std::hypot(x, y));
    // `width` reaches from the middle to one edge, so the streak is twice as broad. A screen
    // direction of (3, 4) with width 0.5 gives a scale of 0.1 and an offset of (-0.4, 0.3), whose
    // length is 0.5. Seen end-on, the lower limit of 0.001 avoids a division by zero.
    const auto corner = [&](QVector3D end, float side) {
        return engine::Corner{end.x(), end.y(), end.z(), -y * scale * side,   x * scale * side,
                              0,       side,    tint,    quint32(Shape::Line)};
    };
    effects.quad(corner(from, 1), corner(to, 1), corner(from, -1), corner(to, -1));
}

/// Each puff depends only on the time, so that no state is kept. Smoke covers what is behind, flames add light.
void BattleBrush::smoke(QVector3D position, double size, int seed)
{
    if (!isInView(position)) return;
    for (int k = 0; k < 16; ++k) {
        // The whole part of `cycles` counts the lives of this puff and the fraction is its age. At
        // 5.25 it is a quarter through its life; the 5 goes into the seed of `x`, so each life
        // starts at another place.
        const double cycles = time * (0.16 + 0.05 * randomOf(seed + k)) + randomOf(seed + k + 40);
        const double age = shareOfCycle(cycles);
        const float x = (randomOf(seed + k + int(cycles) * 7) - 0.5f) * float(size);
        const QVector3D middle =
            position + right * (x + float(age * 1.6 * size)) + QVector3D(0, 0, float(size * (0.8 + 4.2 * age)));
        // Opacity is zero at both ends of a life, which hides the jump back to the start. At age
        // 0.1 it is 0.7 * 0.5 * 0.9 = 0.315.
        puff(middle, size * (0.40 + 1.05 * age), "#605856", 0.7 * std::min(1.0, age * 5) * (1 - age));
    }
}

void BattleBrush::fire(QVector3D position, double size, int seed)
{
    if (!isInView(position)) return;
    // The glow lies on the ground even if the fire burns higher up, and flickers between 0.36 and
    // 0.48.
    marks.addOnGround({position.x(), position.y(), 0}, right * float(size * 2.4), ahead * float(size * 2.4),
                      Shape::Puff, tint("#ff6014", 0.42 + 0.06 * std::sin(time * 9), 0.8));
    // Added before the flames, so that they aren't covered by their own smoke.
    smoke(position, size, seed);
    for (int k = 0; k < 24; ++k) {
        const double cycles = time * (1.1 + 0.5 * randomOf(seed + k)) + randomOf(seed + k + 9);
        const double age = shareOfCycle(cycles);
        // The spread shrinks from 1.25 to 0.25 sizes with age, which draws the flames together
        // into a tip.
        const float x = (randomOf(seed + k + int(cycles) * 13) - 0.5f) * float(size * (1.25 - age));
        puff(position + right * x + QVector3D(0, 0, float(size * (0.1 + 1.9 * age))), size * (0.42 - 0.30 * age),
             QColor::fromRgbF(1, 0.72 - 0.50 * age, 0.26 - 0.22 * age), 1 - age * age, 0.6);
    }
}

// Adds one puff that falls behind the mover. `direction` isn't normalised here, so a longer vector
// makes the dust trail farther.
void BattleBrush::dust(QVector3D position, QVector3D direction, double size, int seed)
{
    const double age = shareOfCycle(time * (1.2 + 0.5 * randomOf(seed)) + randomOf(seed + 3));
    puff(position - direction * float(age * 3 * size) + QVector3D(0, 0, float(size * (0.2 + 0.8 * age))),
         size * (0.5 + 1.1 * age), "#baa27c", 0.34 * std::min(1.0, age * 6) * (1 - age));
}

void BattleBrush::standard(QVector3D foot, double height, QColor cloth, QColor trim, int seed)
{
    constexpr double kPoleOffset = 0.2;  // from the middle of the bearer
    const double poleWidth = std::max(0.05, 1.4 / zoom);
    // The second values are pixels, which keep the flag visible from far away. At zoom 10 the
    // cloth is 0.9 cells wide, at zoom 40 it stays at 0.46.
    const double width = std::max(0.46, 9 / zoom);
    const double clothHeight = width * 0.8;
    const double bottom = std::max(0.3, height - 1.2);  // the pole begins above the bearer's body
    effects.addFacingCamera(foot, QRectF(kPoleOffset - poleWidth, bottom, poleWidth, height - bottom), Shape::Fill,
                            tint("#5c3e24"));
    // Twice as wide as the pole and shifted by half a pole's width on either side, so the knob
    // sits centred on it.
    effects.addFacingCamera(foot, QRectF(kPoleOffset - 1.5 * poleWidth, height - 0.02, 2 * poleWidth, 2 * poleWidth),
                            Shape::Disc, tint(trim));
    banner(foot, QRectF(kPoleOffset, height - clothHeight, width, clothHeight), cloth, trim, seed);
}

void BattleBrush::banner(QVector3D foot, QRectF box, QColor cloth, QColor trim, int seed)
{
    constexpr int kFolds = 5;
    const double amplitude = 0.13 * box.width();
    // Fold 0 doesn't move, which keeps the cloth on its pole; the swing grows to 0.13 of the width
    // at the free edge. The lag of 0.9 per fold makes the wave run outwards.
    const auto lift = [&](int fold) { return amplitude * fold / kFolds * std::sin(time * 6 + seed - fold * 0.9); };
    // Neighbouring strips compute the same lift for the fold they share, so no gap opens between
    // them.
    const auto strip = [&](int fold, double bottom, double top, quint32 colour) {
        const auto corner = [&](int index, double y) {
            const auto right = float(box.x() + box.width() * index / kFolds);
            const auto up = float(box.y() + box.height() * y + lift(index));
            return engine::Corner{
                .x = foot.x(), .y = foot.y(), .z = foot.z(), .right = right, .up = up, .tint = colour};
        };
        effects.quad(corner(fold, top), corner(fold + 1, top), corner(fold, bottom), corner(fold + 1, bottom));
    };
    for (int fold = 0; fold < kFolds; ++fold) {
        // Shading follows the wave's slope, from 88 to 120 percent; QColor::lighter darkens below
        // 100.
        const int light = int(104 + 16 * std::cos(time * 6 + seed - fold * 0.9));
        strip(fold, 0, 1, tint(cloth.lighter(light)));
        // Trim covers the lowest 14 percent and must come after the cloth.
        strip(fold, 0, 0.14, tint(trim));
    }
}

void BattleBrush::ring(QPointF position, double radius, double thickness, QColor colour, double alpha)
{
    // The shape takes its thickness as a share of the radius, which must not be zero: 0.1 at
    // radius 2 becomes 0.05.
    marks.addOnGround(QVector3D(position), radius, engine::ring(thickness / radius), tint(colour, alpha));
}

void BattleBrush::disc(QPointF position, double radius, QColor colour, double alpha)
{
    marks.addOnGround(QVector3D(position), radius, Shape::Disc, tint(colour, alpha));
}

void BattleBrush::area(QRectF cells, QColor colour, double alpha)
{
    // The two vectors are half extents from the centre, so 4 by 2 cells give 2 and 1.
    marks.addOnGround(QVector3D(cells.center()), {float(cells.width() / 2), 0, 0}, {0, float(cells.height() / 2), 0},
                      Shape::Fill, tint(colour, alpha));
}

void BattleBrush::outline(QRectF cells, double lineWidth, QColor colour, double alpha)
{
    marks.outline(cells, lineWidth, tint(colour, alpha));
}
