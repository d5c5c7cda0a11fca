#pragma once

#include "ui/Fader.h"

#include <QEvent>

namespace ui {

/// Contains the layers of all panels. The tutorial can disable all controls except its targets: isDisabled() then tells
/// whether a control is disabled, and `refused` reports each swallowed tap.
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
