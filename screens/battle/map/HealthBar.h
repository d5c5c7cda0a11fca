#pragma once

#include "screens/battle/map/BattleBrush.h"

/// The plate over a troop, a formation or a building: its rank, and from the first wound on its health. It slides out
/// of the rank's circle.
struct HealthBar {
    bool isAttacker = false;
    int rank = 0;       // 0: no circle
    double ring1 = -1;  // parts of 1 around the circle: ammunition, the time a velite stays unseen; below 0 none
    double ring2 = -1;
    const char* icon = nullptr;  // what keeps the troop from fighting, or shields it
    bool isGoodNews = false;     // the icon lies on green then
    double readableFrom = 40;    // pixels a cell: farther away rank, rings and icon are left out

    /// A lower value than before opens the bar.
    void UpdateHealth(double health01);
    void update(double seconds) { m_open = m_isEnabled ? std::min(1., m_open + seconds / .5) : 0; }
    void draw(BattleBrush& brush, QVector3D at, double height, double size = 1) const;

    // The game doesn't use this yet.
    void EnableHealth() { m_isEnabled = true; }

private:
    double m_health = 1;
    double m_open = 0;
    bool m_isEnabled = false;
};
