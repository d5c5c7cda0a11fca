#pragma once

#include "client/battle/BattleMapCreator.h"
#include "model/rules/Troops.h"
#include "screens/battle/map/HealthBar.h"

/// A cohort that defends: the stakes before it and one bar for all its men.
struct BattleUnderlayBuilding {
    // Each frame anew: none, every man, and then the sum.
    void clear()
    {
        m_total = m_alive = 0;
        m_health = 0;
        m_healthBar.icon = nullptr;
    }
    void add(const BattleTroop& troop);
    void update(double seconds);
    void draw(BattleBrush& brush) const;

    QPointF middle() const;
    bool hasFallen() const { return m_alive == 0; }
    bool isLeader() const { return isTroopTypeACaptain(m_type); }  // nobody gets a point for him
    bool isTold = false;                                           // that it has fallen

private:
    eTroopType m_type = eTroopType::none;
    QPointF m_at;
    int m_total = 0, m_alive = 0;
    double m_health = 0;
    HealthBar m_healthBar;
};
