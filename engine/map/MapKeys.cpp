#include "engine/map/MapKeys.h"

#include "engine/map/MapCanvas.h"

#include <QKeyEvent>
#include <QQuickWindow>

#include <algorithm>
#include <chrono>

namespace engine {

MapKeys::MapKeys(MapCanvas& canvas) : QObject(&canvas), m_canvas(canvas)
{
    m_step.setInterval(kFrame);
    m_step.callOnTimeout(this, &MapKeys::move);
    connect(&canvas, &QQuickItem::windowChanged, this, &MapKeys::watch);
    connect(&canvas, &QQuickItem::visibleChanged, this, [this] { m_held.clear(); });
    watch(canvas.window());
}

/// Listens at the window's root item, which gets the keys that no text field or list has handled.
void MapKeys::watch(QQuickWindow* window)
{
    if (m_receiver) m_receiver->removeEventFilter(this);
    m_receiver = window ? window->contentItem() : nullptr;
    if (m_receiver) m_receiver->installEventFilter(this);
    // The release of a held key goes to the window that is active then, so forget all keys when the active window
    // changes.
    if (window) connect(window, &QWindow::activeChanged, this, [this] { m_held.clear(); });
}

/// Returns whether keys may move the map. A panel that covers it sets `covered` on an item that contains the map.
bool MapKeys::canMoveMap() const
{
    for (const QQuickItem* holder = m_canvas.parentItem(); holder; holder = holder->parentItem())
        if (holder->property("covered").toBool()) return false;
    return m_canvas.isVisible();
}

bool MapKeys::eventFilter(QObject* receiver, QEvent* event)
{
    const bool isPress = event->type() == QEvent::KeyPress;
    if (!isPress && event->type() != QEvent::KeyRelease) return QObject::eventFilter(receiver, event);
    const auto* key = static_cast<QKeyEvent*>(event);
    m_isFast = key->modifiers() & Qt::ShiftModifier;
    if (!isPress) {
        if (!key->isAutoRepeat() && m_held.remove(key->key())) m_step.start();  // the opposite key may still be held
        return false;
    }
    if (!canMoveMap() || key->modifiers() & (Qt::ControlModifier | Qt::AltModifier)) return false;
    switch (key->key()) {
    case Qt::Key_Plus: m_canvas.moveCamera().zoomTo(m_canvas.camera().nearest); return true;
    case Qt::Key_Minus: m_canvas.moveCamera().zoomTo(m_canvas.camera().farthest); return true;
    case Qt::Key_X:
    case Qt::Key_R: zoomStep(/*nearer=*/true); return true;
    case Qt::Key_Z:
    case Qt::Key_F: zoomStep(/*nearer=*/false); return true;
    default: break;
    }
    m_held.insert(key->key());
    if (directionOf(m_held).isNull()) return false;
    if (!m_step.isActive()) {
        m_step.start();
        move();
    }
    return true;
}

QPointF directionOf(const QSet<int>& heldKeys)
{
    const auto isHeld = [&](int arrow, int letter) { return heldKeys.contains(arrow) || heldKeys.contains(letter); };
    return QPointF(isHeld(Qt::Key_Right, Qt::Key_D) - isHeld(Qt::Key_Left, Qt::Key_A),
                   isHeld(Qt::Key_Up, Qt::Key_W) - isHeld(Qt::Key_Down, Qt::Key_S));
}

void MapKeys::zoomStep(bool nearer)
{
    constexpr double kTolerance = 1.01;  // skips a level that is already reached
    const double now = m_canvas.camera().wanted().zoom;
    std::vector<double> levels = zoomLevels();
    std::erase_if(levels, [=](double level) { return nearer ? level <= now * kTolerance : level * kTolerance >= now; });
    if (levels.empty()) return;
    m_canvas.moveCamera().zoomTo(nearer ? std::ranges::min(levels) : std::ranges::max(levels));
}

void MapKeys::move()
{
    const QPointF movement = directionOf(m_held);
    if (movement.isNull() || !canMoveMap()) return m_step.stop();
    constexpr double kStep = 0.028;  // in each frame, relative to the map's visible height
    Pose pose = m_canvas.camera().wanted();
    pose.target += movement * (kStep * (m_isFast ? 2 : 1) * m_canvas.height() / pose.zoom);
    m_canvas.moveCamera().glideTo(pose);
}

}
