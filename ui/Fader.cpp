#include "ui/Fader.h"

#include <QEvent>
#include <QQuickWindow>
#include <QScopedValueRollback>

namespace ui {
namespace {

constexpr const char* kLifted = "lifted";

bool isWheelTurning = false;  // while Qt searches for the items under the wheel

bool isLifted(const QQuickItem* item) { return item->property(kLifted).toBool(); }
// Templates mark tabs, back buttons, pagers and similar items by `reads`.
bool leadsToReading(const QQuickItem* item) { return item->property("reads").toBool(); }

/// Tells whether a touch begins. An item that was touched before gets all events until its touch ends.
bool beginsTouch(const QEvent* event)
{
    switch (event->type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::TouchBegin: return true;
    default: return false;
    }
}

}

void Fader::setInteractable(bool on)
{
    m_isInteractable = on;
    Q_EMIT changed();
}

void Fader::setBlocksInput(bool on)
{
    setClip(!on);
    Q_EMIT changed();
}

QRectF Fader::clipRect() const
{
    return window() && !isWheelTurning ? mapRectFromScene(QRectF({}, window()->size())) : QRectF();
}

void Fader::deliverWheel(QQuickWindow& window, QEvent& turn)
{
    const QScopedValueRollback turning(isWheelTurning, true);
    static_cast<QObject&>(window).event(&turn);
}

bool Fader::lets(const QQuickItem* item)
{
    bool reads = false;
    for (; item; item = item->parentItem()) {
        if (isLifted(item)) return true;
        reads = reads || leadsToReading(item);
        if (const auto* fader = qobject_cast<const Fader*>(item)) {
            if (!fader->m_isInteractable || (fader->m_onlyReads && !reads)) return false;
            if (fader->m_ignoresParents) return true;
        }
    }
    return true;
}

void Fader::lift(QQuickItem* item, bool isLifted)
{
    item->setProperty(kLifted, isLifted ? QVariant(true) : QVariant());
    for (; item; item = item->parentItem())
        if (auto* fader = qobject_cast<Fader*>(item)) Q_EMIT fader->changed();
}

bool Fader::childMouseEventFilter(QQuickItem* child, QEvent* event)
{
    if (!blocksInput() && beginsTouch(event)) {
        event->setAccepted(false);  // lets Qt offer the touch to the items below
        return true;
    }
    // Items must learn that the pointer has left or that their grab has ended.
    const bool isFarewell = event->type() == QEvent::UngrabMouse || event->type() == QEvent::HoverLeave;
    if ((m_isInteractable && !m_onlyReads) || isFarewell) return false;
    bool scrolls = false;
    for (auto* item = child; item && item != this; item = item->parentItem()) {
        if (isLifted(item) || (m_isInteractable && leadsToReading(item))) return false;
        if (auto* fader = qobject_cast<Fader*>(item); fader && fader->m_ignoresParents) return false;
        scrolls = scrolls || item->inherits("QQuickFlickable");
    }
    // a list that is dragged by one of its rows takes over the grab, and the row gets no release
    if (m_isInteractable && scrolls) {
        if (event->type() != QEvent::MouseButtonRelease && event->type() != QEvent::TouchEnd) return false;
        child->ungrabMouse();
        child->ungrabTouchPoints();
    }
    event->accept();
    return true;
}

}
