#pragma once

#include "client/battle/BattleMapCreator.h"
#include "model/rules/Troops.h"
#include "screens/battle/map/HealthBar.h"

/// What is drawn for a defending cohort, not for a building: the stakes in front of it and one health bar for all its
/// men.
struct BattleUnderlayBuilding {
    // Called in each frame: clear(), add() for each man, update() and draw().
    void clear()
    {
        m_total = m_alive = 0;
        m_health = 0;
        m_healthBar.icon = nullptr;
    }
    void add(const BattleTroop& troop);
    void update(double seconds);
    void draw(BattleBrush& brush) const;

    /// Returns the offset from a cohort's corner to its middle.
    static QPointF cornerToMiddle(eTroopType type)
    {
        const FormationSize size = getFormationSize(type, /*asDefenders=*/true);
        return QPointF(size.width, size.height) / 2;
    }
    QPointF middle() const { return m_corner + cornerToMiddle(m_type); }
    bool hasFallen() const { return m_alive == 0; }
    bool isCaptain() const { return isTroopTypeACaptain(m_type); }
    bool isReported = false;  // formationFell() was called for it

private:
    eTroopType m_type = eTroopType::none;
    QPointF m_corner;  // the cell with the lowest coordinates
    int m_total = 0;
    int m_alive = 0;
    double m_health = 0;
    HealthBar m_healthBar;
};
