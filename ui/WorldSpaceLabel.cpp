#include "ui/WorldSpaceLabel.h"

#include "ui/UICanvasManager.h"

namespace ui {

WorldSpaceLabel::WorldSpaceLabel(QQuickItem* pin)
{
    if (auto* canvas = UICanvasManager::of(pin)) m_label = canvas->make("WorldLabel", pin);
}

void WorldSpaceLabel::FloatUp() const
{
    if (!m_label) return;
    m_label.tween("opacity", 0, 2, {}, QEasingCurve::Linear);
    m_label.tween("y", m_label.get()->y() - 200 * m_label.get()->scale(), 4, [label = *this] { label.Dispose(); });
}

void WorldSpaceLabel::Dispose() const
{
    if (m_label) {
        m_label.hide();
        m_label.get()->deleteLater();
    }
}

}
