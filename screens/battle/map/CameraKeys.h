#pragma once

#include <QObject>
#include <QSet>

namespace engine {
class MapCamera;
}

/// Moves the battle's camera by keys: arrows or W A S D pan, Q and E turn, Z and X zoom out and in, minus and plus zoom
/// all the way out and in. Shift doubles the speed of panning.
class CameraKeys : public QObject {
public:
    using QObject::QObject;
    bool eventFilter(QObject* window, QEvent* event) override;
    void move(engine::MapCamera& camera, double seconds) const;

private:
    QSet<int> m_held;
};
