/*
 * Shows the missiles, effects and deployment flags of the simulation, and the traces that missiles
 * leave. update() compares the simulation's list with the missiles it remembers by ID: one that
 * has ended or is no longer listed is forgotten and may leave dust or a shaft in the ground, which
 * then ages and disappears. draw() changes nothing; it takes what is still active from the list,
 * and flight directions, countdowns and traces from the remembered data. So update() has to run
 * first, with the same list.
 */
#include "screens/battle/map/BattleMissileTracker.h"

#include "base/Find.h"
#include "base/Share.h"
#include "battle/BattleVocabulary.h"
#include "engine/map/Ground.h"
#include "model/rules/TacticalPowers.h"
#include "screens/battle/map/BehaviourCommandTarget.h"
#include "ui/Colours.h"

#include <cmath>

using States = battle::eStates;
using battle::FlyDisplay;
using engine::randomOf;
using engine::Shape;
using engine::shareOfCycle;
using engine::tint;
using enum eFlyType;

namespace {

constexpr double kSecondsInGround = 12;  // how long an arrow or spear stays there

// The simulation's Y is the height, which is z on the map. Heights below the ground are raised to
// 0.
QVector3D positionOf(const battle::Vector3& pos) { return {pos.X, pos.Z, std::max(0.0f, pos.Y)}; }

bool isStone(eFlyType type)
{
    return type == fireball || type == artillaryVolley || type == fireball_Onagar || type == fireball_TowerFirepot ||
           type == missile_RabbleRock;
}

/// Returns whether a missile is an arrow, bolt or spear. The sword that an Italian chief throws is drawn like one.
bool isShaft(eFlyType type)
{
    // All missile_… types are shafts, except for a rock.
    const bool isMissileType = isBetween(type, missile_ItalianSpearmenSpear, missile_ItalianChiefSword);
    return type == arrow || type == arrowVolley || (isMissileType && !isStone(type));
}

bool isDeployFlag(eFlyType type) { return isDeployPower(ConvertFlyTypeToTacticalPower(type)); }

void drawCircle(BattleBrush& brush, QPointF middle, double radius, QColor colour, double alpha)
{
    brush.disc(middle, radius, colour, 0.2 * alpha);
    brush.ring(middle, radius, brush.lineWidth(), colour, alpha);
}

// A missile in one of these states can still be in the simulation's list, but it is no longer
// drawn or kept in m_tracked.
bool hasEnded(States state)
{
    return state == States::death || state == States::destroy || state == States::forcedDeath;
}

}

void BattleMissileTracker::moveTo(TrackedMissile& tracked, const battle::Vector3& position)
{
    // Several frames can show the same position, for example during a pause. Keeping previousPos
    // then preserves the direction of the last real step; otherwise both positions would become
    // equal and the direction would be lost.
    if (tracked.pos == position) return;
    tracked.previousPos = tracked.pos;
    tracked.pos = position;
}

/// Shows where a missile has landed: by dust, or by the arrow in the ground.
void BattleMissileTracker::leaveTrace(const TrackedMissile& landed)
{
    // An arrow volley leaves both kinds of trace: a small cloud here and a shaft below. Thrown
    // rocks also get the small cloud, the other stones get the blast.
    const bool isVolley = landed.type == arrowVolley;
    if (isStone(landed.type) || isVolley)
        m_impacts.push_back({positionOf(landed.pos), /*isBlast=*/!isVolley && landed.type != missile_RabbleRock});
    if (!isShaft(landed.type)) return;
    constexpr float kLength = 0.42f;    // of the part that is still visible
    constexpr float kSteepness = 0.8f;  // no shaft lies flat on the ground
    const QVector3D end = positionOf(landed.pos);
    const QVector3D point(end.x(), end.y(), 0);
    QVector3D direction = end - positionOf(landed.previousPos);
    // Makes a flat flight end steeply: after a last step of 2 cells along the ground and 0.5 down,
    // z becomes -1.6. As z can't be positive afterwards, the tail is above the ground.
    direction.setZ(std::min(direction.z(), -kSteepness * direction.toVector2D().length()));
    // A missile that was never seen moving has no direction and leaves no shaft.
    if (!direction.isNull()) m_stuckShafts.push_back({point, point - kLength * direction.normalized()});
}

void BattleMissileTracker::update(const std::vector<FlyDisplay>& missiles, double seconds, int gameTick,
                                  bool isFirstTroopPlaced)
{
    // Kept for secondsLeft(), which draw() needs and which counts in ticks of the game, so a
    // countdown stands still while the game does.
    m_gameTick = gameTick;
    // Whatever isn't marked again by the loop below has ended or has left the list.
    for (auto& [id, tracked] : m_tracked) tracked.isSeen = false;
    for (const FlyDisplay& missile : missiles) {
        if (hasEnded(missile.state)) {
            // A missile can reach its target and end within the same tick.
            if (TrackedMissile* landed = findIn(m_tracked, missile.ID)) moveTo(*landed, missile.pos);
            // Skipping the mark makes the missile leave its trace in this same update. If it stays
            // in the list afterwards, it is no longer in m_tracked and can't leave a second one.
            continue;
        }
        const int endTick = gameTick + int(missile.lifeTime * battle::kTicksPerSecond);
        const TrackedMissile newMissile{.pos = missile.pos,
                                        .previousPos = missile.pos,
                                        .type = missile.flyType,
                                        .endTick = endTick,
                                        .isSeen = true};
        // try_emplace changes nothing if the ID is already known. So endTick is normally set once,
        // when the missile is first seen, and previousPos isn't overwritten.
        TrackedMissile& tracked = m_tracked.try_emplace(missile.ID, newMissile).first->second;
        moveTo(tracked, missile.pos);
        // A flag's countdown starts with the first placed troop.
        if (isDeployFlag(missile.flyType) && !isFirstTroopPlaced) tracked.endTick = endTick;
        tracked.isSeen = true;
    }
    // The traces need the last two positions, so they are made before the entries are erased.
    for (const auto& [id, tracked] : m_tracked)
        if (!tracked.isSeen) leaveTrace(tracked);
    std::erase_if(m_tracked, [](const auto& entry) { return !entry.second.isSeen; });
    // New shafts are added at the back with age 0, so the oldest is at the front. That is why both
    // loops only have to look there.
    constexpr size_t kMaxShafts = 400;
    while (m_stuckShafts.size() > kMaxShafts) m_stuckShafts.pop_front();
    for (StuckShaft& shaft : m_stuckShafts) shaft.age += seconds;
    while (!m_stuckShafts.empty() && m_stuckShafts.front().age > kSecondsInGround) m_stuckShafts.pop_front();
    for (Impact& impact : m_impacts) impact.age += seconds;
    // draw() uses 1 - age as the opacity of the dust, so an impact must not get older than one
    // second.
    std::erase_if(m_impacts, [](const Impact& impact) { return impact.age > 1; });
}

void BattleMissileTracker::drawStuckShafts(BattleBrush& brush) const
{
    // Zoom is in pixels per cell, so a shaft is at least 1.1 pixels wide. At 20 pixels per cell
    // that makes 0.055 cells; from 50 on the 0.022 cells apply.
    const double width = std::max(0.022, 1.1 / brush.zoom);
    for (const StuckShaft& shaft : m_stuckShafts) {
        if (!brush.isInView(shaft.point)) continue;
        // Opaque until the last second, then fading: at an age of 11.4 seconds alpha is 0.6.
        // update() removes a shaft before the value can fall below 0.
        const double alpha = std::min(1.0, kSecondsInGround - shaft.age);
        const QVector3D feathers = shaft.tail + 0.22f * (shaft.point - shaft.tail);
        brush.marks.line(shaft.point, shaft.point + QVector3D(0.22f, 0.1f, 0), 0.03, tint(Qt::black, 0.16 * alpha));
        brush.streak(shaft.point, shaft.tail, width, tint("#52341e", alpha));
        brush.streak(feathers, shaft.tail, width * 1.5, tint("#cebea0", 0.85 * alpha));
    }
}

void BattleMissileTracker::draw(BattleBrush& brush, const std::vector<FlyDisplay>& missiles) const
{
    drawStuckShafts(brush);
    for (const FlyDisplay& missile : missiles) {
        if (hasEnded(missile.state)) continue;
        // The order of the drawing matters little here, but each type goes to one function only,
        // and drawPower() ignores those it doesn't know.
        if (isShaft(missile.flyType) || isStone(missile.flyType)) drawMissile(brush, missile);
        else if (isDeployFlag(missile.flyType)) drawFlag(brush, missile);
        else drawPower(brush, missile);
    }
    for (const Impact& impact : m_impacts) {
        const QVector3D ground(impact.position.x(), impact.position.y(), 0);
        if (!brush.isInView(ground)) continue;
        const double remaining = 1 - impact.age;
        const double size = impact.isBlast ? 1 : 0.35;
        // The flash is limited to the first 0.35 seconds of a blast, while the dust goes on for
        // the full second.
        if (impact.isBlast && impact.age < 0.35)
            brush.puff(ground + QVector3D(0, 0, 0.4f), 1.3, "#ffbe5a", remaining, 0.8);
        for (int k = 0; k < (impact.isBlast ? 12 : 4); ++k) {
            // The square root makes the dust burst out and then slow down: after a quarter of a
            // second it has covered half of its way.
            const double distance = size * (0.3 + 1.2 * randomOf(k + 5)) * std::sqrt(impact.age);
            const double height = size * 0.9 * randomOf(k + 9) * impact.age;
            brush.puff(ground + offsetInCloud(randomOf(k), distance, height), size * (0.25 + 0.35 * impact.age),
                       "#9e8664", 0.8 * remaining);
        }
    }
}

void BattleMissileTracker::drawMissile(BattleBrush& brush, const FlyDisplay& missile) const
{
    const QVector3D position = positionOf(missile.pos);
    if (!brush.isInView(position)) return;
    const TrackedMissile* tracked = findIn(m_tracked, missile.ID);
    QVector3D direction = tracked ? position - positionOf(tracked->previousPos) : QVector3D();
    // A missile that was just added has two equal positions, so the simulation's rotation gives
    // the direction, with its axes reordered like those of a position.
    if (direction.lengthSquared() < 1e-6f) direction = QVector3D(missile.rot.X, missile.rot.Z, missile.rot.Y);
    direction.normalize();
    const QVector3D shadow(position.x(), position.y(), 0);
    if (isStone(missile.flyType)) {
        const bool burns = missile.flyType == fireball || missile.flyType == fireball_TowerFirepot;
        const double size = missile.flyType == missile_RabbleRock ? 0.1 : 0.24;
        brush.disc(shadow.toPointF(), size, Qt::black, 0.25);
        if (burns) brush.puff(position, size * 2.4, "#ff8c28", 0.9, 0.7);
        // Five puffs trail behind the stone and get smaller, from 1.06 times its size at k = 1 to
        // 0.5 times at k = 5.
        for (int k = 1; k < 6; ++k)
            brush.puff(position - direction * float(k * size * 0.9), size * (1.2 - k * 0.14),
                       burns ? "#ff7828" : "#787068", 0.35, burns ? 0.6 : 0);
        brush.effects.addFacingCamera(position, size, Shape::Disc, tint("#706860"));
        // Half the edge of the bright spot's square, which sits above the stone's middle and
        // slightly to the left, so that the flat disc looks round.
        const double lightSpot = size * 0.62;
        brush.effects.addFacingCamera(position, QRectF(-size * 0.75, -size * 0.1, 2 * lightSpot, 2 * lightSpot),
                                      Shape::Puff, tint("#d6cec2", 0.9));
        return;
    }
    const bool isHeavy = missile.flyType == missile_BallistaBolt || missile.flyType == missile_ScorpionBolt;
    const float length = isHeavy ? 1.1f : 0.68f;
    const double width = std::max(isHeavy ? 0.06 : 0.035, 1.6 / brush.zoom);
    // The simulated position is the tip; shaft, feathers and the pale trail all extend backwards
    // from it.
    const QVector3D tail = position - direction * length;
    brush.streak(tail - direction * (1.9f * length), tail, width * 0.7, tint("#fff8e1", 0.3));
    brush.streak(tail, position, width, tint("#52341e"));
    brush.streak(tail, tail + direction * (length * 0.25f), width * 1.8, tint("#faf4e4"));
    if (missile.flyType == missile_FireArrow || missile.flyType == missile_TowerArrow)
        brush.puff(position, 0.14, "#ff9632", 0.8, 0.7);
    // The shadow joins the ground points below tail and tip, so it gets shorter as the missile
    // flies more steeply.
    brush.marks.line({tail.x(), tail.y(), 0}, shadow, 0.04, tint(Qt::black, 0.14));
}

double BattleMissileTracker::secondsLeft(const FlyDisplay& effect) const
{
    // An effect that update() hasn't tracked has no known end and counts as 0 seconds.
    const TrackedMissile* tracked = findIn(m_tracked, effect.ID);
    return tracked ? double(tracked->endTick - m_gameTick) / battle::kTicksPerSecond : 0;
}

void BattleMissileTracker::drawPower(BattleBrush& brush, const FlyDisplay& effect) const
{
    QVector3D position(effect.targPos.X, effect.targPos.Z, 0);
    const bool belongsToCell =
        effect.flyType == firePotVis || effect.flyType == caltropsVis || effect.flyType == knifemanEffect;
    if (belongsToCell) position += QVector3D(0.5f, 0.5f, 0);  // from the cell's corner to its middle
    // Effects without a radius of their own, such as those with 0, get a circle of one cell.
    const double radius = effect.radius > 0 ? effect.radius : 1;
    // Sparks that rise within the circle.
    const auto sparks = [&](QColor colour) {
        for (int k = 0; k < 26; ++k) {
            // Each spark lives 1 / 0.7, about 1.4 seconds, and then starts again. The random
            // offset keeps the 26 sparks from starting together.
            const double cycles = brush.time * 0.7 + randomOf(k);
            const double age = shareOfCycle(cycles);
            // The whole part of cycles changes with each new life, so a spark stays in its place
            // while it rises and reappears elsewhere.
            const double turn = randomOf(k + int(cycles) * 31);
            // Without the square root the sparks would crowd in the middle, as the outer parts of
            // a circle have more area.
            const double distance = radius * std::sqrt(randomOf(k + int(cycles) * 17));
            brush.puff(position + offsetInCloud(turn, distance, 1.6 * age), 0.13, colour, 0.9 * (1 - age), 0.6);
        }
    };
    const auto circle = [&](QColor colour, double alpha) {
        drawCircle(brush, position.toPointF(), radius, colour, alpha);
    };
    switch (effect.flyType) {
    case arrowVolleyVis:
    case artillaryVolleyVis: circle(kVolleyColour, 0.95); break;
    case firePotVis:
    case caltropsVis: circle(Qt::red, 0.3); break;
    case knifemanEffect: circle(Qt::red, 0.75); break;
    case rally:
        circle("#dc50dc", 0.8);
        sparks("#ff82ff");
        break;
    case heal:
        circle("#5adc5a", 0.8);
        sparks("#96ff8c");
        break;
    case sabotageEffect:
        circle("#ff9628", 0.8);
        brush.smoke(position, radius * 0.4, effect.ID);
        brush.countdown(position, secondsLeft(effect), 0.47);
        break;
    default: break;  // other objects of the simulation aren't shown
    }
}

void BattleMissileTracker::drawFlag(BattleBrush& brush, const FlyDisplay& marker) const
{
    constexpr double kDropSeconds = 0.25;
    constexpr double kDropHeight = 3;
    const double remaining = secondsLeft(marker);
    const double secondsSinceBirth = marker.lifeTime - remaining;
    // The flag drops from 3 cells to the ground in a quarter of a second: after 0.125 seconds it
    // is at 1.5.
    const double height = (1 - shareOf(secondsSinceBirth, kDropSeconds)) * kDropHeight;
    const QVector3D foot(marker.targPos.X, marker.targPos.Z, float(height));
    // toPointF() leaves out the height, so the circle already lies on the ground while the flag is
    // still falling.
    drawCircle(brush, foot.toPointF(), GetFlyTypeRadius(eFlyType::deployHealEffect), kDeployColour, 0.8);
    brush.streak(foot, foot + QVector3D(0, 0, 2.1f), 0.09, tint("#603e22"));
    // Moves the cloth and its gold stripe up and down together by 0.06 cells; the pole stands
    // still.
    const double wave = 0.06 * std::sin(brush.time * 7);
    brush.effects.addFacingCamera(foot, QRectF(0.04, 1.45 + wave, 0.95, 0.62), Shape::Fill, tint("#a81e28"));
    brush.effects.addFacingCamera(foot, QRectF(0.04, 1.72 + wave, 0.95, 0.08), Shape::Fill, tint(ui::kGold));
    brush.countdown(foot, remaining, 0.44);
}
