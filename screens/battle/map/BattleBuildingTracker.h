#pragma once

#include "client/battle/BattleMapCreator.h"
#include "screens/battle/map/HealthBar.h"

/// Draws a building of a fort: intact, hit, sabotaged or destroyed.
class BattleBuildingTracker {
public:
    /// `isFollowOn`: the battle is decided and only shown a little longer, without health bars.
    void update(const BattleBuilding& building, double seconds, bool isFollowOn);
    void draw(BattleBrush& brush, const BattleBuilding& building) const;

    static double heightOf(eBuildings type);  // in cells
    static QVector3D middleOf(const BattleBuilding& building);
    /// Draws a building that is being placed.
    static void preview(BattleBrush& brush, eBuildings type, int level, QVector3D middle, quint32 tint);

private:
    HealthBar m_healthBar;
    double m_health = 1;
    double m_secondsSinceHit = 1;     // for the shaking after a hit; at first as if the last hit was long ago
    double m_secondsSinceDeath = -1;  // below 0 = intact
    bool m_hidesBar = false;
};
