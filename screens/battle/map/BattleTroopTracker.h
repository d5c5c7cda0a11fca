#pragma once

#include "client/battle/BattleMapCreator.h"
#include "screens/battle/map/HealthBar.h"

/// Draws a soldier: the animation of the current state, flashes on events, and the death.
class BattleTroopTracker {
public:
    struct Pace {
        double seconds;  // since the last frame
        bool isOver;
        bool isPaused;
        bool isSlow;
    };
    /// Returns the sheet of a type; types without one use the German chief's.
    static std::string sheetOf(eTroopType type);
    /// Returns the sign of what protects the soldier, raised shields or invisibility; nullptr = nothing.
    static const char* coverOf(const BattleTroop& troop);

    void update(const BattleTroop& troop, const Pace& pace, BattleSprites& sprites);
    /// `isBearer`: carries the cohort's standard.
    void draw(BattleBrush& brush, const BattleTroop& troop, bool isBearer) const;

    static constexpr double kSecondsUntilGone = 14;  // how long the fallen stay on the field
    bool isGone() const { return m_secondsSinceDeath > kSecondsUntilGone; }

private:
    enum Animation { Idle, Walk, Fight, Death, RangedFight, IdleRangedFight, ShieldWalk, RaiseShield, kAnimations };

    void Activate(const BattleTroop& troop, BattleSprites& sprites);
    /// Moves on by a number of frames.
    void PlayAnim(Animation animation, double frames, bool loops = true);
    /// Starts a flash, in which the soldier takes on the colour and loses it again.
    void AnimateColour(QColor colour, double seconds);
    void drawDustAndSparks(BattleBrush& brush, const BattleTroop& troop) const;

    const std::vector<Sides>* m_clips[kAnimations] = {};
    Animation m_animation = Idle;
    double m_frame = 0;
    double m_secondsSinceDeath = -1;  // below 0 = alive
    double m_health = 1;
    double m_secondsSinceHit = 1;
    QColor m_flashColour;
    double m_secondsSinceFlash = 0;
    double m_flashDuration = 0;  // seconds
    HealthBar m_healthBar;
};
