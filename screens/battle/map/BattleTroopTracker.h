#pragma once

#include "client/battle/BattleMapCreator.h"
#include "screens/battle/map/HealthBar.h"

/// Draws one soldier: which animation his state asks for, the flash when something happens to him, how he falls.
class BattleTroopTracker {
public:
    struct Moment {
        double seconds;
        bool isOver, isPaused, isSlow;
    };
    /// The sheet that shows a type; Picts and whatever else has none look like the German chief.
    static std::string sheetOf(eTroopType type);
    /// The sign of what keeps him from harm: raised shields, or that nobody sees him. None: nothing does.
    static const char* coverOf(const BattleTroop& troop);

    void update(const BattleTroop& troop, const Moment& moment, BattleSprites& sprites);
    /// One man of each cohort carries its standard.
    void draw(BattleBrush& brush, const BattleTroop& troop, bool isMarked, bool isBearer) const;

    static constexpr double kLiesFor = 14;  // seconds; the field shall tell where it was hard
    bool isGone() const { return m_deadFor > kLiesFor; }

private:
    enum Animation { Idle, Walk, Fight, Death, RangedFight, IdleRangedFight, ShieldWalk, RaiseShield, kAnimations };

    void Activate(const BattleTroop& troop, BattleSprites& sprites);
    void PlayAnim(Animation animation, double perSecond, bool loops = true);
    void AnimateColour(QColor colour, double seconds);
    void drawDust(BattleBrush& brush, const BattleTroop& troop) const;

    const std::vector<Sides>* m_clips[kAnimations] = {};
    Animation m_animation = Idle;
    double m_frame = 0;
    double m_deadFor = -1;  // seconds; below 0 he lives
    double m_health = 1;
    double m_hitAgo = 1;  // seconds
    QColor m_flash;
    double m_flashTime = 0, m_flashLength = 0;
    HealthBar m_healthBar;
};
