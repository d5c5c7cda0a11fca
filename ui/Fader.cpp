#include "ui/Fader.h"

#include <QEvent>
#include <QQuickWindow>

namespace ui {
namespace {

constexpr const char* kLifted = "lifted";

bool isLifted(const QQuickItem* item) { return item->property(kLifted).toBool(); }
// Tabs, ways back, pages … say so in their templates.
bool leadsToReading(const QQuickItem* item) { return item->property("reads").toBool(); }

/// An item that was touched before hears of that touch to the end.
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

QRectF Fader::clipRect() const { return window() ? mapRectFromScene(QRectF({}, window()->size())) : QRectF(); }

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
        event->setAccepted(false);  // Qt then offers it to what lies beneath
        return true;
    }
    // Whoever holds the mouse or lies under it has to hear that it is gone.
    const bool isFarewell = event->type() == QEvent::UngrabMouse || event->type() == QEvent::HoverLeave;
    if ((m_isInteractable && !m_onlyReads) || isFarewell) return false;
    bool scrolls = false;
    for (auto* item = child; item && item != this; item = item->parentItem()) {
        if (isLifted(item) || (m_isInteractable && leadsToReading(item))) return false;
        if (auto* fader = qobject_cast<Fader*>(item); fader && fader->m_ignoresParents) return false;
        scrolls = scrolls || item->inherits("QQuickFlickable");
    }
    if (m_isInteractable && scrolls) {  // a list is pulled by its rows, which then hear nothing of being let go
        if (event->type() != QEvent::MouseButtonRelease && event->type() != QEvent::TouchEnd) return false;
        child->ungrabMouse();
        child->ungrabTouchPoints();
    }
    event->accept();
    return true;
}

}
