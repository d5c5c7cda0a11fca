#pragma once

#include "model/rules/BattleEnums.h"
#include "screens/battle/map/BattleBrush.h"

/// A circle on the ground: the area of a power, or the range of a defender.
class BehaviourCommandTarget {
public:
    void SetupCommandTarget(QPointF position, eTacticalPowers power, double radius, QColor colour, double alpha);
    void SetPosition(QPointF position) { m_position = position; }
    void SetAlpha(double alpha) { m_alpha = alpha; }
    QPointF position() const { return m_position; }
    void Show() { m_isVisible = true; }
    void Hide() { m_isVisible = false; }
    bool isVisible() const { return m_isVisible; }
    bool CheckIfRangeCircleIsOpenAtThisPosition(QPointF position) const
    {
        return m_isVisible && position == m_position;
    }

    void draw(BattleBrush& brush);

private:
    QPointF m_position;
    eTacticalPowers m_power = eTacticalPowers::none;
    double m_radius = 1;
    double m_alpha = 1;
    QColor m_colour;
    bool m_isVisible = false;
    double m_startTime = -1;  // the brush's time when the circle was first drawn; -1 = not drawn yet
};

// Colours of the circles of powers: volleys, and flags that move troops
inline const QColor kVolleyColour("#c42428");
inline const QColor kDeployColour("#ffd660");

/// Returns the radius in which a power works, in cells. Flags that move troops heal the ones around them.
double radiusOfPower(eTacticalPowers power);
