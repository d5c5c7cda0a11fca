#pragma once

#include "ui/BehaviourPanel.h"

/// A warning at the bottom of the screen, which disappears after some seconds.
class PnlBottomMessage : public ui::Panel<"comms/PnlBottomMessage"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init()
    {
        root.on("sunk()", [this] { DestroyPanel(); });
    }
    bool closesOnEscape() const override { return false; }

    /// Shows a message, in place of the previous one.
    void ShowMessage(const Text& message, ui::Seconds duration) const
    {
        m_message.setText(message);
        root.set("duration", duration / 1ms);
        root.call("show");
    }

private:
    Label m_message{root, "toast/txtMessage"};
};
