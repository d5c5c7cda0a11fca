#pragma once

#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <QQmlEngine>

namespace ui {

/// For whatever looks as if it can't be had, yet takes the tap: `Refusal.say(button, reason)` says why at the pointer.
class Refusal : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Q_INVOKABLE void say(QQuickItem* button, const QString& reason) const
    {
        if (auto* canvas = UICanvasManager::of(button); canvas && !reason.isEmpty()) ShowError(*canvas, reason);
    }
};

}
