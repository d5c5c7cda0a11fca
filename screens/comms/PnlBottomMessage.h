#pragma once

#include "ui/BehaviourPanel.h"

/// A warning that rises from the screen's foot and sinks again.
class PnlBottomMessage : public ui::Panel<"comms/PnlBottomMessage"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init()
    {
        root.on("sunk()", [this] { DestroyPanel(); });
    }
    bool hasWayOut() const override { return false; }

    /// The newest takes the place of the one before.
    void ShowMessage(const Text& message, double seconds) const
    {
        m_message.setText(message);
        root.set("seconds", seconds);
        QMetaObject::invokeMethod(root.get(), "show");
    }

private:
    Label m_message{root, "toast/txtMessage"};
};
