#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// Something to read and put away.
class BehaviourInformationPanel : public Panel<"ui/BehaviourInformationPanel"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init(const Text& title, const Text& message, Action closed);
    void OnCustomClose() override;

private:
    Label m_message{content, "txtMessage"};
    Action m_closed;
};

}
