#include "ui/ForumSealCanvas.h"

#include "ui/UICanvasManager.h"

namespace ui {

ForumSealCanvas::ForumSealCanvas(QQuickItem* pin)
{
    if (auto* canvas = UICanvasManager::of(pin)) m_item = canvas->make("ForumSealCanvas", pin);
    m_seal = UserSealAndSurround(m_item, "UserSealAndSurround");
}

}
