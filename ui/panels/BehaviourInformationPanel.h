#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// A message that the player has to close.
class BehaviourInformationPanel : public Panel<"ui/BehaviourInformationPanel"> {
public:
    using Panel::Panel;
    static constexpr bool kOutlivesWorld = true;
    void Init(const Text& title, const Text& message, Action closed);
    void OnCustomClose() override;

private:
    Action m_closed;
};

}
