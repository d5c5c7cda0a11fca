#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// A black screen with a message, for work that must end before anything else can be shown. So far only the gallery
/// opens it.
class BlackBackgroundLoadingScreen : public Panel<"ui/BlackBackgroundLoadingScreen"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init(const Text& message) { SetTxtMessageText(message); }
    void SetTxtMessageText(const Text& message) const { m_message.setText(message); }

private:
    Label m_message{root, "txtMessage"};
};

}
