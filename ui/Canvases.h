#pragma once

#include "ui/Fader.h"

#include <QEvent>

namespace ui {

/// What all panels stand on. While the guide has switched them off, buttons ask here whether they rest, too, and each
/// tap that is swallowed is told.
class Canvases : public ui::Fader {  // in full, for Qt's description of the class
    Q_OBJECT
    QML_ELEMENT

public:
    using Fader::Fader;

    Q_INVOKABLE bool holdsBack(QQuickItem* item) const { return !isInteractable() && !lets(item); }

Q_SIGNALS:
    void refused();

protected:
    bool childMouseEventFilter(QQuickItem* child, QEvent* event) override
    {
        const bool isSwallowed = Fader::childMouseEventFilter(child, event);
        const bool isTap = event->type() == QEvent::MouseButtonPress || event->type() == QEvent::TouchBegin;
        if (isSwallowed && isTap && !isInteractable()) Q_EMIT refused();
        return isSwallowed;
    }
};

}
