#include "ui/WorldSpaceLabel.h"

#include "ui/UICanvasManager.h"

namespace ui {

WorldSpaceLabel::WorldSpaceLabel(QQuickItem* pin)
{
    if (auto* canvas = UICanvasManager::of(pin)) m_label = canvas->make("WorldLabel", pin);
}

void WorldSpaceLabel::FloatUp(double rise, Seconds timeUntilFading, Seconds fadeTime) const
{
    if (!m_label) return;
    constexpr auto kRiseTime = 4s;
    const double pixelsPerUnit = m_label.get()->scale();
    const double top = m_label.get()->y() - rise * pixelsPerUnit;
    m_label.after(timeUntilFading,
                  [label = m_label, fadeTime] { label.tween("opacity", 0, fadeTime, {}, QEasingCurve::Linear); });
    m_label.tween("y", top, kRiseTime, [label = *this] { label.Dispose(); });
}

void WorldSpaceLabel::Dispose() const
{
    if (m_label) {
        m_label.hide();
        m_label.get()->deleteLater();
    }
}

}
