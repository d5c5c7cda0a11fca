#include "ui/Refusal.h"

#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

namespace ui {

void Refusal::say(const QString& reason) const
{
    const auto* inside = qobject_cast<QQuickItem*>(parent());
    if (auto* canvas = UICanvasManager::of(inside); canvas && !reason.isEmpty()) ShowError(*canvas, reason);
}

}
