#pragma once

#include "battle/Battle.h"
#include "screens/battle/map/BattleBrush.h"

#include <deque>
#include <map>
#include <vector>

/// Draws all that flies and all powers at work, from what the simulation tells in each frame. What has just gone leaves
/// a mark where it fell.
class BattleMissileTracker {
public:
    /// `gameTick` counts the powers' seconds down; they wait for the first troop.
    void update(const std::vector<battle::FlyDisplay>& missiles, double seconds, int gameTick, bool isFirstTroopPlaced);
    void draw(BattleBrush& brush, const std::vector<battle::FlyDisplay>& missiles) const;
    void clear()
    {
        m_known.clear();
        m_marks.clear();
        m_stuck.clear();
    }

private:
    struct Known {
        battle::Vector3 pos, before;
        eFlyType type;
        int endTick;
        bool isSeen;
    };
    struct Mark {
        QVector3D at;
        bool isBlast;
        double age = 0;
    };
    struct Stuck {  // a shaft in the ground
        QVector3D point, tail;
        double age = 0;
    };
    void drawStuck(BattleBrush& brush) const;
    void drawMissile(BattleBrush& brush, const battle::FlyDisplay& missile) const;
    void drawPower(BattleBrush& brush, const battle::FlyDisplay& effect) const;

    std::map<int, Known> m_known;
    std::vector<Mark> m_marks;
    std::deque<Stuck> m_stuck;  // the oldest first
    int m_gameTick = 0;
};
