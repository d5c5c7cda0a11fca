/*
 * Turns the state of one simulated soldier into a clip, a frame, a colour flash, sparks, dust and
 * a health bar. The tracker keeps only what spans several frames, such as the last health and the
 * time since a hit; the troop itself is passed in on each call. update() has to run before draw(),
 * as it looks up the clips, moves the frame on and finds hits by comparing health with the
 * previous call. The clips are pointers into BattleSprites, which must outlive the tracker.
 */
#include "screens/battle/map/BattleTroopTracker.h"

#include "base/SetIfDifferent.h"
#include "base/Share.h"
#include "engine/map/Ground.h"
#include "model/rules/Shooters.h"
#include "model/rules/Troops.h"
#include "ui/Pictures.h"

#include <cmath>

using States = battle::eStates;
using engine::randomOf;
using engine::tint;
using enum eTroopType;

namespace {

// In the order of the enum Animation, whose values index both this array and m_clips.
constexpr const char* kAnimationNames[] = {
    "Idle", "Walk", "Fight", "Death", "RangedFight", "IdleRangedFight", "ShieldWalk", "RaiseShield"};
constexpr double kWalkFramesPerCell = 8 / 1.05;  // 8 frames of the walk animation cover 1.05 cells
constexpr double kSlowestWalk = 0.02;            // cells per tick; slower troops move their legs as fast as this

}

std::string BattleTroopTracker::sheetOf(eTroopType type)
{
    const std::string_view name = getTroopName(type);
    return name.empty() ? "GermanChief" : std::string(name);
}

// Runs in the first update(), because the clips depend on the troop's type. Taking over the
// current health keeps a soldier who starts out wounded from flashing red at once.
void BattleTroopTracker::Activate(const BattleTroop& troop, BattleSprites& sprites)
{
    const std::string sheet = sheetOf(troop.troopType);
    // clip() returns a reference into an unordered_map, whose entries stay in place when it grows,
    // so the address can be kept. A clip without frames is an empty vector, not null.
    for (int i = 0; i < kAnimations; ++i) m_clips[i] = &sprites.clip(sheet + "_" + kAnimationNames[i]);
    // Missing animations are replaced by similar ones.
    for (const auto& [special, plain] :
         {std::pair(RangedFight, Fight), {IdleRangedFight, Idle}, {ShieldWalk, Walk}, {RaiseShield, Idle}})
        if (m_clips[special]->empty()) m_clips[special] = m_clips[plain];
    m_frame = randomOf(troop.ID) * 8;  // so that the soldiers don't move in step
    m_health = troop.hpsBar;
    m_healthBar.isAttacker = troop.player == battle::kAttacker;
    m_healthBar.rank = troop.upgradeLevel;
    m_healthBar.readableFrom = 75;  // higher than usual, as there are many soldiers
}

void BattleTroopTracker::PlayAnim(Animation animation, double frames, bool loops)
{
    const bool isNew = setIfDifferent(m_animation, animation);
    const auto count = double(m_clips[animation]->size());
    if (isNew && !loops) m_frame = 0;  // a loop can begin at any frame
    m_frame += frames;
    // A loop wraps and keeps the fraction. A single run holds its last frame: with 10 frames,
    // m_frame stays at 9, so the fallen remain lying. Without the check, fmod by zero would turn
    // m_frame into NaN.
    if (count > 0) m_frame = loops ? std::fmod(m_frame, count) : std::min(m_frame, count - 1);
}

// A running flash isn't interrupted, so the order of the calls in update() decides which of
// several simultaneous events shows: a hit, healing, rallying, then sabotage.
void BattleTroopTracker::AnimateColour(QColor colour, double seconds)
{
    if (m_secondsSinceFlash < m_flashDuration) return;  // one flash at a time
    m_flashColour = colour;
    m_secondsSinceFlash = 0;
    m_flashDuration = seconds;
}

void BattleTroopTracker::update(const BattleTroop& troop, const Pace& pace, BattleSprites& sprites)
{
    if (!m_clips[Idle]) Activate(troop, sprites);
    double seconds = pace.seconds;
    if (pace.isPaused) seconds = 0;
    else if (pace.isSlow) seconds = pace.seconds / BattleMapCreator::kSlowMotionPeriod;
    m_secondsSinceFlash += seconds;
    m_secondsSinceHit += seconds;
    if (!troop.alive) {  // the fallen drop at full speed, also during a pause or in slow motion
        // The start value of -1 marks the living, so it is lifted to 0 before the time is added.
        m_secondsSinceDeath = std::max(0.0, m_secondsSinceDeath) + pace.seconds;
        return PlayAnim(Death, pace.seconds * 9, /*loops=*/false);
    }
    const bool isAttacker = troop.player == battle::kAttacker;
    // The first case that fits wins: a pause hides a fight, a fight hides raised shields, and
    // these hide walking. Only the plain walk has a slowest pace; attackers with raised shields
    // freeze in their step at speed 0.
    const bool isRanged = GetShooterTypeFromTroopType(troop.troopType, troop.player) != eShooterType::Undefined;
    // Each animation has a number of frames per second, or per cell if the troop walks.
    if (pace.isOver || pace.isPaused) PlayAnim(Idle, seconds * 4);
    else if (isAttacking(troop.state)) PlayAnim(Fight, seconds * 9);
    else if (troop.shields == battle::kShieldsRaised && isAttacker)
        PlayAnim(ShieldWalk, troop.speed * battle::kTicksPerSecond * kWalkFramesPerCell * seconds);
    else if (troop.shields == battle::kShieldsRaised) PlayAnim(RaiseShield, seconds * 9, /*loops=*/false);
    else if (isMoving(troop.state))
        PlayAnim(Walk, std::max(kSlowestWalk, double(troop.speed)) * battle::kTicksPerSecond * kWalkFramesPerCell *
                           (isMounted(troop.troopType) ? 0.5 : 1) * seconds);  // horses take longer steps
    else if (troop.state == States::loadAndFire)
        PlayAnim(isRanged ? RangedFight : Fight, seconds * (isArcher(troop.troopType) ? 11 : 6));
    else PlayAnim(isRanged && troop.state == States::fireAtTarget ? IdleRangedFight : Idle, seconds * 4);

    // Invisible soldiers show neither hits nor healing. Their health is still stored below, so the
    // damage doesn't cause a late flash when they reappear.
    const bool isInvisible = troop.invisibility > 0;
    if (troop.hpsBar < m_health && !isInvisible) {
        AnimateColour(Qt::red, 0.3);
        m_secondsSinceHit = 0;
    }
    if (troop.isBeingHealed && !isInvisible) AnimateColour(Qt::green, 0.5);
    if (troop.rallying) AnimateColour(Qt::magenta, 0.5);
    if (troop.isBeingSabotaged) AnimateColour(Qt::red, 2);
    m_health = troop.hpsBar;
    m_healthBar.UpdateHealth(troop.hpsBar);
    m_healthBar.advance(seconds);
    // draw() shows the health bar of attackers only, so defenders need no signs.
    if (!isAttacker) return;

    const bool isVelite = troop.troopType == romanVelite;
    if (isArcher(troop.troopType) || isVelite) {
        const auto weapon = isVelite ? eShooterType::javalin : eShooterType::arrow;
        m_healthBar.ammunition = shareOf(troop.ammo, getAmmunition(weapon, troop.upgradeLevel, troop.player));
        if (isVelite) m_healthBar.invisibility = shareOf(troop.invisibility, battle::kInvisibleTicks);
    }
    // There is room for one sign: a hindrance goes before cover, and a lack of ammunition before
    // the other hindrances.
    const char* hindrance = nullptr;
    if (m_healthBar.ammunition == 0) hindrance = "Icon/icnNoAmmo";
    else if (!troop.hasPath) hindrance = "Icon/icnNoPath";
    else if (troop.sapperHasNoTarget) hindrance = "Icon/icnNoTarget";
    m_healthBar.icon = hindrance ? hindrance : coverOf(troop);
    m_healthBar.isGoodNews = !hindrance;
}

const char* BattleTroopTracker::coverOf(const BattleTroop& troop)
{
    if (troop.invisibility > 0) return "Icon/icnInvisible";
    return troop.shields == battle::kShieldsRaised ? "Icon/icnArmourNew" : nullptr;
}

void BattleTroopTracker::drawDustAndSparks(BattleBrush& brush, const BattleTroop& troop) const
{
    const QVector3D feet(troop.pos.X, troop.pos.Z, 0);
    const double angle = troop.facing * M_PI / 180;
    const double size = isMounted(troop.troopType) ? 0.34 : 0.2;
    const bool isWalking = m_animation == Walk || m_animation == ShieldWalk;
    if (isWalking || m_animation == Fight)
        brush.dust(feet, isWalking ? QVector3D(float(std::sin(angle)), float(-std::cos(angle)), 0) : QVector3D(), size,
                   troop.ID);
    // The puff grows while it fades: halfway, after 0.07 seconds, its size is 0.12 + 0.112 = 0.232
    // and its strength 0.5.
    constexpr double kSparkSeconds = 0.14;
    if (m_secondsSinceHit < kSparkSeconds)
        brush.puff(feet + QVector3D(0, 0, 0.62f), 0.12 + 1.6 * m_secondsSinceHit, "#ffecbe",
                   1 - m_secondsSinceHit / kSparkSeconds, 0.7);
}

void BattleTroopTracker::draw(BattleBrush& brush, const BattleTroop& troop, bool isBearer) const
{
    const QVector3D feet(troop.pos.X, troop.pos.Z, 0);
    // The clips are null until the first update(), and empty if the sheets lack the animation and
    // its substitute.
    const bool hasClip = m_clips[m_animation] && !m_clips[m_animation]->empty();
    if (isGone() || !hasClip || !brush.isInView(feet)) return;
    const std::vector<Sides>& frames = *m_clips[m_animation];
    double alpha = troop.invisibility > 0 ? 0.5 : 1;
    if (m_secondsSinceDeath >= 0) alpha = shareOf(kSecondsUntilGone - m_secondsSinceDeath, 2);

    QColor colour = Qt::white;
    if (m_secondsSinceFlash < m_flashDuration) {
        // Half a sine wave: a flash of 0.3 seconds starts at 0, peaks at 0.45 after 0.15 seconds
        // and returns to 0.
        const double strength = 0.45 * std::sin(M_PI * m_secondsSinceFlash / m_flashDuration);
        colour = ui::mixed(colour.rgb(), m_flashColour.rgb(), strength);
    }
    brush.stand(frames[size_t(m_frame) % frames.size()], feet, troop.facing,
                {.tint = tint(colour, alpha), .nearer = m_secondsSinceDeath >= 0 ? -0.5f : 0});
    if (m_secondsSinceDeath >= 0) return;
    drawDustAndSparks(brush, troop);

    // The colour of the ground shows the side, also from far away.
    const bool isAttacker = troop.player == battle::kAttacker;
    brush.disc(feet.toPointF(), isMounted(troop.troopType) ? 0.5 : 0.36, isAttacker ? "#ffe278" : "#7828be", 0.34);
    const double headHeight = isMounted(troop.troopType) ? 1.42 : 1.2;
    if (isAttacker) m_healthBar.draw(brush, feet, headHeight);
    if (isAttacker && isBearer) brush.standard(feet, headHeight + 0.95, "#b01c26", "#f4d074", troop.cohortID);
}
