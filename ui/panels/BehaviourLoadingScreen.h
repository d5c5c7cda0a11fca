#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// Covers everything while one screen gives way to another. There is one, and it is only ever hidden:
///     canvas.openOnce<BehaviourLoadingScreen>().Show(true, [] { change the screen });   … Show(false) once it is there
class BehaviourLoadingScreen : public Panel<"ui/BehaviourLoadingScreen"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes = kAllScenes;
    void Init();

    /// `then` runs when the cover has come or gone; at once when it was so already.
    void Show(bool shouldShow, Action then = {}, bool instant = false);
    void SetStatusText(const Text& text) const { m_status.setText(text); }
    bool isShown() const { return m_isShown; }

private:
    QString nextBackground();

    Label m_loading{root, "txtLoading"};
    Label m_status{root, "txtStatus"};
    Item m_background{root, "imgBackground"};
    QStringList m_left;  // pictures not shown since the last round
    bool m_isShown = false;
};

}
