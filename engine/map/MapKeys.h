#pragma once

#include <QObject>
#include <QPointF>
#include <QPointer>
#include <QSet>
#include <QTimer>

#include <functional>
#include <vector>

class QQuickItem;
class QQuickWindow;

namespace engine {

class MapCanvas;

/// Returns where the pressed keys move a map, up to 1 to the right and ahead: arrows or W, A, S, D.
QPointF directionOf(const QSet<int>& heldKeys);

/// Moves a map by the keyboard, unless another item has the focus or a panel covers the map: arrows or W, A, S, D,
/// faster with Shift; X and Z, or R and F, zoom in steps, + and - to the limits.
class MapKeys : public QObject {
public:
    explicit MapKeys(MapCanvas& canvas);

    /// Returns the zoom levels for the steps, in any order.
    std::function<std::vector<double>()> zoomLevels = [] { return std::vector<double>(); };

protected:
    bool eventFilter(QObject* receiver, QEvent* event) override;

private:
    void watch(QQuickWindow* window);
    bool canMoveMap() const;
    void zoomStep(bool nearer);
    void move();

    MapCanvas& m_canvas;
    QPointer<QQuickItem> m_receiver;  // the window's item that receives the keys
    QSet<int> m_held;                 // codes of the pressed keys
    bool m_isFast = false;
    QTimer m_step;  // runs while the map is moving
};

}
