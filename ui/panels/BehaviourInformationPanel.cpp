#include "ui/panels/BehaviourInformationPanel.h"

#include "ui/UICanvasManager.h"

namespace ui {

void BehaviourInformationPanel::Init(const Text& title, const Text& message, Action closed)
{
    canvas.raise(*this);
    heading.setText(title);
    Label(content, "txtMessage").setText(message);
    m_closed = std::move(closed);
    exit.focus(Qt::TabFocusReason);  // Enter closes the panel
}

void BehaviourInformationPanel::OnCustomClose() { FadeAwayAndDestroyPanel(std::exchange(m_closed, {})); }

}
