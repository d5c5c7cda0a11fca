#pragma once

#include <QPointer>
#include <QQuickItem>

#include <unordered_map>

class QQuickWindow;

namespace ui {

/// Returns whether the player can type into the item. False for nullptr.
bool isTextField(const QQuickItem* item);

/// Moves the keyboard focus while panels open and close.
class Keyboard {
public:
    explicit Keyboard(QQuickWindow& window) : m_window(window) {}

    /// Returns the item with the focus, or the one that will have it when a form that waits for an answer is enabled
    /// again.
    QQuickItem* focusedItem() const;
    /// A panel has opened; `previousFocus` had the focus until then. If the panel hasn't set the focus itself, its
    /// first text field gets it, or else the panel as a whole, so that Return can't press anything behind it.
    void enter(QQuickItem* panel, QQuickItem* previousFocus);
    /// A panel closes: the focus returns to the item that had it before.
    void leave(const QQuickItem* panel);

    /// Moves the focus to the next or previous item within `area`.
    void step(QQuickItem* area, bool forward) const;
    /// Moves the focus to the first list within `area`, unless `area` has it already. Used for arrow keys.
    bool enterList(QQuickItem* area) const;

private:
    QQuickWindow& m_window;
    // The item that had the focus before each panel
    std::unordered_map<const QQuickItem*, QPointer<QQuickItem>> m_previousFocus;
};

}
