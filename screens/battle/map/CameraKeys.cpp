/*
 * Remembers which keys are held and turns them into camera movement at each call of move(). The
 * event filter only collects keys, so the speed depends on the seconds passed and not on the
 * keyboard's repeat rate.
 */
#include "screens/battle/map/CameraKeys.h"

#include "engine/map/MapCamera.h"
#include "engine/map/MapKeys.h"

#include <QKeyEvent>

#include <cmath>

bool CameraKeys::eventFilter(QObject* window, QEvent* event)
{
    if (event->type() == QEvent::FocusOut) m_held.clear();  // the release won't be received
    const bool isPress = event->type() == QEvent::KeyPress;
    if (isPress || event->type() == QEvent::KeyRelease)
        if (const auto* key = static_cast<QKeyEvent*>(event); !key->isAutoRepeat()) {
            if (isPress) m_held.insert(key->key());
            else m_held.remove(key->key());
        }
    return QObject::eventFilter(window, event);
}

void CameraKeys::move(engine::MapCamera& camera, double seconds) const
{
    if (m_held.empty()) return;
    // Gives 1 or -1, and 0 if neither or both of the keys are held.
    const auto axis = [this](int forth, int back) { return m_held.contains(forth) - m_held.contains(back); };
    constexpr double kCellsPerSecond = 20;
    constexpr double kDegreesPerSecond = 180;
    constexpr double kZoomPerSecond = 1.6;  // the zoom grows by the factor e^1.6 in a second
    const double pace = kCellsPerSecond * seconds * (m_held.contains(Qt::Key_Shift) ? 2 : 1);
    const QPointF direction = engine::directionOf(m_held);
    // Starts from the pose the camera is heading for, so that steps add up while it is still
    // gliding.
    engine::Pose pose = camera.wanted();
    pose.target += pace * (direction.x() * camera.right().toPointF() + direction.y() * camera.ahead().toPointF());
    pose.yaw += kDegreesPerSecond * seconds * axis(Qt::Key_Q, Qt::Key_E);
    // The exponent makes zooming independent of the frame rate: two steps of 0.1 s have the effect
    // of one of 0.2 s.
    pose.zoom *= std::exp(kZoomPerSecond * seconds * axis(Qt::Key_X, Qt::Key_Z));
    const int fullZoom = axis(Qt::Key_Plus, Qt::Key_Minus);
    if (fullZoom != 0) pose.zoom = fullZoom > 0 ? camera.nearest : camera.farthest;
    if (pose != camera.wanted()) camera.glideTo(pose);
}
