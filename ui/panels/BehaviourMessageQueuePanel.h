#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// Several messages, one after the other in the same panel.
class BehaviourMessageQueuePanel : public Panel<"ui/BehaviourMessageQueuePanel"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    /// Shows a message: see CreateMessageQueuePanel(). Without `next`, only the last message can be closed.
    void setMessage(const Text& title, const Text& message, const Text& counter, Action next, bool isLast);
    void punch() const { mainPanel.punch(); }
    void OnCustomClose() override;

private:
    Label m_message{content, "txtMessage"};
    Label m_counter{content, "txtCounter"};
    Action m_next;
    bool m_isLast = true;
};

}
