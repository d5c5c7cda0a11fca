#pragma once

#include "screens/battle/map/BattleBrush.h"

/// The plate over a soldier, cohort or building with its rank, and its health as soon as it is damaged.
struct HealthBar {
    bool isAttacker = false;
    int rank = 0;  // shown in a circle; 0 = no circle
    // Arcs around the circle, 0 to 1; below 0 = none
    double ammunition = -1;      // the remaining part
    double invisibility = -1;    // the remaining part of a velite's time
    const char* icon = nullptr;  // what stops the troops from fighting, or protects them
    bool isGoodNews = false;     // draws the icon on green
    double readableFrom = 40;    // pixels per cell below which rank, arcs and icon are hidden

    /// `health01`: 0 = dead, 1 = unhurt. The bar opens at the first loss.
    void UpdateHealth(double health01);
    /// Opens the bar further. Called once a frame.
    void advance(double seconds) { m_open = m_isEnabled ? std::min(1.0, m_open + seconds / 0.5) : 0; }
    /// `height`: of the plate above `position`, in cells. `size`: a factor.
    void draw(BattleBrush& brush, QVector3D position, double height, double size = 1) const;

    // Unused part of the agreed interface:
    void EnableHealth() { m_isEnabled = true; }

private:
    double m_health = 1;
    double m_open = 0;  // how far the bar has opened, 0 to 1
    bool m_isEnabled = false;
};
