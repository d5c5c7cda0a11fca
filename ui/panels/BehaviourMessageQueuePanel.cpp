#include "ui/panels/BehaviourMessageQueuePanel.h"

namespace ui {

void BehaviourMessageQueuePanel::setMessage(const Text& title, const Text& message, const Text& counter, Action next,
                                            bool closes)
{
    heading.setText(title);
    m_message.setText(message);
    m_counter.setText(counter);
    m_next = std::move(next);
    m_closes = closes;
    ShouldShowCloseButton(m_closes || m_next);
}

void BehaviourMessageQueuePanel::OnCustomClose()
{
    const bool closes = m_closes;
    // This may show the next message in the same panel.
    if (const auto next = std::exchange(m_next, {})) next();
    if (closes) FadeAwayAndDestroyPanel();
}

}
