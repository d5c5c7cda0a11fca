#include "ui/Fader.h"

#include <QEvent>
#include <QQuickWindow>

namespace ui {
namespace {

constexpr const char* kLifted = "lifted";

bool isLifted(const QQuickItem* item) { return item->property(kLifted).toBool(); }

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
    for (; item; item = item->parentItem()) {
        if (isLifted(item)) return true;
        if (const auto* fader = qobject_cast<const Fader*>(item)) {
            if (!fader->m_isInteractable) return false;
            if (fader->m_ignoresParents) return true;
        }
    }
    return true;
}

void Fader::lift(QQuickItem* item, bool isLifted)
{
    item->setProperty(kLifted, isLifted ? QVariant(true) : QVariant());
}

bool Fader::childMouseEventFilter(QQuickItem* child, QEvent* event)
{
    if (m_isInteractable || event->type() == QEvent::UngrabMouse) return false;
    for (auto* item = child; item && item != this; item = item->parentItem()) {
        if (isLifted(item)) return false;
        if (auto* fader = qobject_cast<Fader*>(item); fader && fader->m_ignoresParents) return false;
    }
    event->accept();
    return true;
}

}
