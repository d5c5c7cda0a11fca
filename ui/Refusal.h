#pragma once

#include <QObject>
#include <QQmlEngine>

namespace ui {

/// Inside anything that looks as if it can't be had, yet takes the tap: `Refusal { id: refusal }`, then
/// `refusal.say(reason)` says why at the pointer.
class Refusal : public QObject {
    Q_OBJECT
    QML_ELEMENT
public:
    using QObject::QObject;
    Q_INVOKABLE void say(const QString& reason) const;
};

}
