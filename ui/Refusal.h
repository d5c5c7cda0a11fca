#pragma once

#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <QQmlEngine>

namespace ui {

/// Explains why something that looks disabled can't be used: `Refusal.show(button, reason)` shows the reason at the
/// pointer.
class Refusal : public QObject {
    Q_OBJECT
    QML_ELEMENT
    QML_SINGLETON
public:
    Q_INVOKABLE void show(QQuickItem* button, const QString& reason) const
    {
        if (auto* canvas = UICanvasManager::of(button); canvas && !reason.isEmpty()) ShowError(*canvas, reason);
    }
};

}
