#pragma once

#include "battle/Battle.h"
#include "screens/battle/map/BattleBrush.h"

#include <deque>
#include <map>
#include <vector>

/// Draws missiles and active powers from the simulation's state in each frame, and the traces of landed missiles.
class BattleMissileTracker {
public:
    /// `gameTick` counts the battle's ticks, for countdowns. Flags count down only after the first troop is placed.
    void update(const std::vector<battle::FlyDisplay>& missiles, double seconds, int gameTick, bool isFirstTroopPlaced);
    void draw(BattleBrush& brush, const std::vector<battle::FlyDisplay>& missiles) const;
    void clear()
    {
        m_tracked.clear();
        m_impacts.clear();
        m_stuckShafts.clear();
    }

private:
    struct TrackedMissile {
        battle::Vector3 pos;
        battle::Vector3 previousPos;  // gives the direction of flight
        eFlyType type;
        int endTick;  // when the countdown of a flag or power ends
        bool isSeen;  // in the current frame; otherwise the missile has landed
    };
    struct Impact {  // dust where a stone or a volley of arrows has landed
        QVector3D position;
        bool isBlast;    // of a heavy stone or fire
        double age = 0;  // seconds
    };
    struct StuckShaft {  // an arrow or spear in the ground
        QVector3D point;
        QVector3D tail;
        double age = 0;  // seconds
    };
    static void moveTo(TrackedMissile& tracked, const battle::Vector3& position);
    void leaveTrace(const TrackedMissile& landed);
    void drawStuckShafts(BattleBrush& brush) const;
    void drawMissile(BattleBrush& brush, const battle::FlyDisplay& missile) const;
    void drawPower(BattleBrush& brush, const battle::FlyDisplay& effect) const;
    /// Draws a flag that drops into the ground, with the seconds that it stays.
    void drawFlag(BattleBrush& brush, const battle::FlyDisplay& marker) const;
    double secondsLeft(const battle::FlyDisplay& effect) const;

    std::map<int, TrackedMissile> m_tracked;  // by the missile's ID
    std::vector<Impact> m_impacts;
    std::deque<StuckShaft> m_stuckShafts;  // oldest first
    int m_gameTick = 0;
};
