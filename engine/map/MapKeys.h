#pragma once
#include <QObject>
#include <QPointF>
#include <QPointer>
#include <QSet>
#include <QTimer>
#include <functional>

class QQuickWindow;

namespace engine {

class MapCanvas;

/// Moves a map by the keyboard while nothing else has it: arrows or W, A, S, D, faster with Shift; X and Z zoom step by
/// step, + and - all the way.
class MapKeys : public QObject {
public:
    explicit MapKeys(MapCanvas& canvas);

    std::function<void(bool nearer)> zoomStep = [](bool) {};
    std::function<void(bool in)> zoomFully = [](bool) {};

protected:
    bool eventFilter(QObject* window, QEvent* event) override;

private:
    void watch(QQuickWindow* window);
    bool mayUse() const;
    QPointF direction() const;
    void move();

    MapCanvas& m_canvas;
    QPointer<QQuickWindow> m_window;
    QSet<int> m_held;
    bool m_isFast = false;
    QTimer m_step;
};

}  // namespace engine
