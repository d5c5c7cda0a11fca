#pragma once

#include "ui/Fader.h"

#include <QEvent>

namespace ui {

/// The layers of all panels. While the tutorial has disabled them, buttons ask here whether they are disabled, too, and
/// `refused` reports each tap that was swallowed.
class Canvases : public ui::Fader {  // qualified for Qt's meta-object compiler
    Q_OBJECT
    QML_ELEMENT

public:
    using Fader::Fader;

    Q_INVOKABLE bool isDisabled(QQuickItem* item) const { return !isInteractable() && !isInputAllowed(item); }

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
