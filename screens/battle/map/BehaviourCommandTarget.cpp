/*
 * Shows a circle on the ground that springs open when it is first drawn and then pulses gently.
 * SetupCommandTarget() restarts the opening, while Show(), Hide() and SetPosition() leave it
 * alone, so a circle can be moved without growing anew.
 */
#include "screens/battle/map/BehaviourCommandTarget.h"

#include "base/Share.h"
#include "model/rules/TacticalPowers.h"

#include <QEasingCurve>

#include <algorithm>

using engine::tint;

double radiusOfPower(eTacticalPowers power)
{
    return GetFlyTypeRadius(isDeployPower(power) ? eFlyType::deployHealEffect : ConvertTacticalPowerToFlyType(power));
}

void BehaviourCommandTarget::SetupCommandTarget(QPointF position, eTacticalPowers power, double radius, QColor colour,
                                                double alpha)
{
    m_position = position;
    m_power = power;
    m_radius = radius;
    m_colour = colour;
    m_alpha = alpha;
    m_isVisible = true;
    m_startTime = -1;
}

void BehaviourCommandTarget::draw(BattleBrush& brush)
{
    if (!m_isVisible) return;
    // The start is taken here because the time comes with the brush, which is why draw() can't be
    // const.
    if (m_startTime < 0) m_startTime = brush.time;
    static const QEasingCurve kEase(QEasingCurve::OutBack);
    const double growth = kEase.valueForProgress(shareOf(brush.time - m_startTime, 0.35));
    // The ease starts at 0 and overshoots 1 before it settles. The lower bound keeps the radius
    // above 0 in the first frame.
    const double radius = std::max(0.05, m_radius * growth * (1 + 0.02 * std::sin(brush.time * 5)));
    const double lineWidth = std::max(0.09, 3.5 / brush.zoom);  // wide enough to be seen from far away
    brush.disc(m_position, radius, m_colour, 0.22 * m_alpha);
    brush.ring(m_position, radius, lineWidth, m_colour, 0.95 * m_alpha);
    brush.ring(m_position, std::max(0.02, radius - 1.7 * lineWidth), lineWidth / 3, "#fff0c8", 0.9 * m_alpha);
    if (m_power != eTacticalPowers::none)
        brush.sign(brush.sprites.picture("Power/" + std::to_string(toInt(m_power))), QVector3D(m_position), {},
                   std::clamp(0.7 * radius, 0.7, 1.3) * growth, tint(Qt::white, 0.8 * m_alpha));
}
