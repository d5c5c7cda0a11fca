#pragma once

#include "ui/UserSealAndSurround.h"

namespace ui {

/// The seal and name of a forum's owner over its roofs, on a pin of the map. It is deleted with the pin.
class ForumSealCanvas {
public:
    ForumSealCanvas() = default;
    explicit ForumSealCanvas(QQuickItem* pin);

    const UserSealAndSurround& userSeal() const { return m_seal; }
    /// Uses a small form, so that all names of a city have room on a distant view.
    void setFar(bool isFar) const { m_item.set("isFar", isFar); }
    /// Explains the marks on the seal while the pointer rests on it.
    void setHint(const Text& text) const { m_item.set("hint", text); }
    void FadeInCanvasGroup(Seconds duration) const { m_item.tween("opacity", 1, duration); }
    void FadeOutCanvasGroup(Seconds duration) const { m_item.tween("opacity", 0, duration); }

private:
    Item m_item;
    UserSealAndSurround m_seal{Item()};
};

}
