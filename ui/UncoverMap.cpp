#include "ui/UncoverMap.h"

#include "ui/BehaviourPanel.h"
#include "ui/UICanvasManager.h"

#include <QPointer>

namespace ui {

void uncoverMap(const UICanvasManager& canvas)
{
    QList<QPointer<QObject>> panels;  // one may take others with it
    for (QObject* child : canvas.behind()->parent()->findChildren<QObject*>())
        if (dynamic_cast<BehaviourPanel*>(child)) panels << child;
    for (const QPointer<QObject>& child : panels) {
        auto* panel = dynamic_cast<BehaviourPanel*>(child.data());
        if (panel && !panel->isPanelClosing() && panel->fader().isVisible() &&
            panel->fader().property("popup").toBool())
            panel->FadeAwayAndDestroyPanel();
    }
}

}
