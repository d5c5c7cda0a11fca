#pragma once

#include <QPointer>
#include <QQuickItem>

#include <unordered_map>

class QQuickWindow;

namespace ui {

/// Where typing goes while panels open and close.
class Keyboard {
public:
    explicit Keyboard(QQuickWindow& window) : m_window(window) {}

    /// Where it goes now, or will when a form that waits for an answer is on again.
    QQuickItem* place() const;
    /// A panel has opened, and typing went to `before` until then. It may have chosen itself where it starts. Else that
    /// is its first field; without one Return presses nothing, least of all what lies behind the panel.
    void enter(QQuickItem* panel, QQuickItem* before);
    /// It closes: back to where the player came from.
    void leave(const QQuickItem* panel);

    /// To the next thing within `room` that takes keys.
    void step(QQuickItem* room, bool forward) const;
    /// Arrows begin with the first list of `room`, as long as the player stands nowhere in it.
    bool enterList(QQuickItem* room) const;

private:
    QQuickWindow& m_window;
    std::unordered_map<const QQuickItem*, QPointer<QQuickItem>> m_before;  // by panel
};

}
