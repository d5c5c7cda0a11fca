#pragma once
#include <QObject>
#include <QPointF>
#include <QPointer>
#include <QSet>
#include <QTimer>

#include <functional>

class QQuickItem;
class QQuickWindow;

namespace engine {

class MapCanvas;

/// Moves a map by the keyboard while nothing else has it, and no panel all attention: arrows or W, A, S, D, faster with
/// Shift; X and Z, or R and F, zoom step by step, + and - all the way.
class MapKeys : public QObject {
public:
    explicit MapKeys(MapCanvas& canvas);

    std::function<void(bool nearer)> zoomStep = [](bool) {};
    std::function<void(bool in)> zoomFully = [](bool) {};

protected:
    bool eventFilter(QObject* last, QEvent* event) override;

private:
    void watch(QQuickWindow* window);
    bool isHeard() const;
    QPointF direction() const;
    void move();

    MapCanvas& m_canvas;
    QPointer<QQuickItem> m_last;  // of the window, that hears of a key
    QSet<int> m_held;
    bool m_isFast = false;
    QTimer m_step;
};

}
