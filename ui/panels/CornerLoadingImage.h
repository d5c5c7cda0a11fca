#pragma once

#include "ui/BehaviourPanel.h"

namespace ui {

/// A small turning emblem while the client waits for a server, in the corner or larger in the middle. It doesn't catch
/// taps.
class CornerLoadingImage : public Panel<"ui/CornerLoadingImage"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard, SceneKind::Empire, SceneKind::Senate, SceneKind::Epochs};
    void Init()
    {
        fader().setBlocksInput(false);
        StopLoading();  // hidden until the first StartLoading()
    }
    void StartLoading(bool asBig = false, bool inCenterOfScreen = false) const
    {
        m_emblem.set("size", asBig ? 100 : 80);
        m_emblem.set("centred", inCenterOfScreen);
        m_emblem.show();
        m_emblem.tween("opacity", 1, kFade);
    }
    void StopLoading() const
    {
        m_emblem.tween("opacity", 0, kFade, [emblem = m_emblem] { emblem.hide(); });
    }

private:
    static constexpr auto kFade = 250ms;

    Item m_emblem{root, "emblem"};
};

}
