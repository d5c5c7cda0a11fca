#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// Covers the window while the scene changes. There is one such panel, which is hidden instead of closed:
///     canvas.openOnce<BehaviourLoadingScreen>().Show(true, [] { change the scene });   … Show(false) afterwards
class BehaviourLoadingScreen : public Panel<"ui/BehaviourLoadingScreen"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init();

    /// Shows or hides the cover. `then` runs at the end of the animation, or at once if nothing changes.
    void Show(bool shouldShow, Action then = {}, bool instant = false);
    void SetStatusText(const Text& text) const { m_status.setText(text); }
    /// Returns whether it covers this canvas.
    static bool isShownOn(const UICanvasManager& canvas);

private:
    QString nextBackground();

    Label m_loading{root, "txtLoading"};
    Label m_status{root, "txtStatus"};
    Item m_background{root, "imgBackground"};
    Button m_back{root, "btnBack"};
    QStringList m_remaining;  // pictures that haven't been shown in this round
    bool m_isShown = false;
};

}
