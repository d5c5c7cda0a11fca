#include "ui/panels/BehaviourMessageQueuePanel.h"

namespace ui {

void BehaviourMessageQueuePanel::setMessage(const Text& title, const Text& message, const Text& counter, Action next,
                                            bool isLast)
{
    heading.setText(title);
    m_message.setText(message);
    m_counter.setText(counter);
    m_next = std::move(next);
    m_isLast = isLast;
    ShouldShowCloseButton(m_isLast || m_next);
    exit.focus(Qt::TabFocusReason);  // Enter closes the message
}

void BehaviourMessageQueuePanel::OnCustomClose()
{
    const bool wasLast = m_isLast;
    if (const Action next = std::exchange(m_next, {})) next();  // this may show the next message in the same panel
    if (wasLast) FadeAwayAndDestroyPanel();
}

}
