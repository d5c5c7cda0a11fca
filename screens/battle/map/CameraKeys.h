#pragma once

#include <QObject>

#include <set>

namespace engine {
class MapCamera;
}

/// The keyboard moves the battle's camera: arrows or W A S D pan, Q and E turn, Z and X zoom, minus and plus go to the
/// ends. Shift hurries.
class CameraKeys : public QObject {
public:
    using QObject::QObject;
    bool eventFilter(QObject* window, QEvent* event) override;
    /// Once a frame.
    void move(engine::MapCamera& camera, double seconds) const;

private:
    std::set<int> m_held;
};
