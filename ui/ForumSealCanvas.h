#pragma once

#include "ui/UserSealAndSurround.h"

namespace ui {

/// Who lives at a forum, over its roofs, on a pin of the map's canvas. It ends with the pin.
class ForumSealCanvas {
public:
    ForumSealCanvas() = default;
    explicit ForumSealCanvas(QQuickItem* pin);

    const UserSealAndSurround& userSeal() const { return m_seal; }
    /// From afar all of a city's names have to find room.
    void setFar(bool isFar) const { m_canvas.set("far", isFar); }
    void FadeInCanvasGroup(double seconds) const { m_canvas.tween("opacity", 1, seconds); }
    void FadeOutCanvasGroup(double seconds) const { m_canvas.tween("opacity", 0, seconds); }

private:
    Item m_canvas;
    UserSealAndSurround m_seal{Item()};
};

}
