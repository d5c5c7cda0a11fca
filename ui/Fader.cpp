#include "ui/Fader.h"

#include <QEvent>
#include <QQuickWindow>
#include <QScopedValueRollback>

namespace ui {
namespace {

constexpr const char* kIsExempt = "isExempt";

bool isWheelTurning = false;  // true while Qt searches for the items below a turning mouse wheel

bool isExempt(const QQuickItem* item) { return item->property(kIsExempt).toBool(); }
/// Templates set this for tabs, back buttons, pagers and similar items.
bool worksAfterWorldEnd(const QQuickItem* item) { return item->property("worksAfterWorldEnd").toBool(); }

/// Returns whether a touch begins. An item that was touched before gets all events until its touch ends.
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

void Fader::setInteractable(bool isInteractable)
{
    m_isInteractable = isInteractable;
    Q_EMIT changed();
}

void Fader::setBlocksInput(bool blocksInput)
{
    m_blocksInput = blocksInput;
    // Qt 6.4 swallows a touch that childMouseEventFilter() refuses. But it skips the children of an item that clips and
    // doesn't contain the point, so the fader claims to clip. Nothing is cut off: clipRect() is the whole window.
    setClip(!blocksInput);
    Q_EMIT changed();
}

QRectF Fader::clipRect() const
{
    // Qt 6.8 finds no items outside this area when the mouse wheel turns. An empty area lets the turn fall through.
    if (isWheelTurning || !window()) return {};
    return mapRectFromScene(QRectF({}, window()->size()));
}

void Fader::deliverWheel(QQuickWindow& window, QEvent& turn)
{
    const QScopedValueRollback turning(isWheelTurning, true);
    static_cast<QObject&>(window).event(&turn);  // protected in QQuickWindow, but public in QObject
}

bool Fader::isInputAllowed(const QQuickItem* item)
{
    bool worksAfterEnd = false;  // whether the item or one around it works after the end of the world
    for (; item; item = item->parentItem()) {
        if (isExempt(item)) return true;
        worksAfterEnd |= worksAfterWorldEnd(item);
        if (const auto* fader = qobject_cast<const Fader*>(item)) {
            if (!fader->m_isInteractable || (fader->m_isWorldEnded && !worksAfterEnd)) return false;
            if (fader->m_ignoresParents) return true;
        }
    }
    return true;
}

void Fader::setExempt(QQuickItem* item, bool isExempt)
{
    item->setProperty(kIsExempt, isExempt ? QVariant(true) : QVariant());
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
    const bool isEndOfContact = event->type() == QEvent::UngrabMouse || event->type() == QEvent::HoverLeave;
    if ((m_isInteractable && !m_isWorldEnded) || isEndOfContact) return false;
    bool scrolls = false;
    for (auto* item = child; item && item != this; item = item->parentItem()) {
        if (isExempt(item) || (m_isInteractable && worksAfterWorldEnd(item))) return false;
        if (auto* fader = qobject_cast<Fader*>(item); fader && fader->m_ignoresParents) return false;
        scrolls |= item->inherits("QQuickFlickable");
    }
    // After the end of the world, lists can still be dragged by their rows, so a row gets the press. It doesn't get the
    // release, which would count as a tap.
    if (m_isInteractable && scrolls) {
        if (event->type() != QEvent::MouseButtonRelease && event->type() != QEvent::TouchEnd) return false;
        child->ungrabMouse();
        child->ungrabTouchPoints();
    }
    event->accept();
    return true;
}

}
