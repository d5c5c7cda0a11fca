#pragma once

#include <QElapsedTimer>
#include <QPointF>
#include <QPointer>
#include <QQuickItem>

#include <functional>
#include <set>

class QKeyEvent;
class QPointerEvent;
class QQuickWindow;

namespace ui {

/// Stops taps and keys that the player can't have meant for their target, because it is hidden or covered, or has
/// appeared there a moment ago.
///
/// - While a panel that covers the map is opening, nothing can be pressed.
/// - A tap on a disabled button doesn't reach the map behind it. It shows the button's `reasonInHint`.
/// - A button that waits for the server's answer, which is `sent`, can't be pressed.
/// - Within half a second after a tap, another one at the same place only counts for the same target, and a second
///   Return only for the same button. Items with `ignoresDoubleTap` take neither.
/// - The server's answer to an order may change what the button does, or may remove it from above the map. A tap or
///   Return that comes just after the answer was still meant for the old button, and is ignored.
/// - A finger that has rested on a button to read its hint doesn't press it. Nor do fingers that move the map together.
/// - Return and Space press a button only where a tap on its middle would reach it.
/// - A key that is held down presses once, and its release goes to the same item.
/// - When a panel that opens by itself takes the focus while the player types, the next Return or Space presses nothing
///   in it.
///
/// A tap also finishes the word that is being typed.
///
/// Keys that type into a text field aren't affected.
class InputGuard : public QObject {
    Q_OBJECT
public:
    InputGuard(QQuickWindow& window, QObject* owner);

    /// Returns whether a panel that covers the map is opening.
    std::function<bool()> isPanelOpening = [] { return false; };
    /// Returns the hint on the screen, which is a child of the item that it explains.
    std::function<const QQuickItem*()> shownHint = [] { return nullptr; };

private:
    bool eventFilter(QObject* window, QEvent* event) override;
    /// Sends the number pad's Enter as Return, so that panels needn't distinguish them.
    void sendAsReturn(const QKeyEvent& enter) const;
    /// Returns whether this event must not be delivered.
    bool stops(const QEvent& event);
    bool stopsTap(const QPointerEvent& tap);
    /// Returns whether a press by the mouse or a finger isn't meant for what lies there, and remembers one that is.
    bool isUnmeant(QPointF position, quint64 time);
    /// Checks fingers that come down while others rest on the screen.
    void checkFurtherFingers(const QPointerEvent& touch);
    bool stopsKey(const QKeyEvent& key);
    /// Returns whether this key follows the last letter of a text so soon that it was meant for the text, too.
    bool isTyping(const QKeyEvent& key) const;
    void followTyping(const QKeyEvent& key, QQuickItem* focus);
    /// Completes the word that an input method is still composing, so that a tapped button finds it in the field's
    /// text. A tap into the field itself leaves the word alone.
    void finishWord(QPointF tapped) const;
    /// Keeps lifted fingers from pressing a button whose hint is shown, or any button if fingers have moved the map or
    /// the press was unmeant.
    void cancelUnmeantPresses(const QPointerEvent& touch);
    /// Clears the focus of hidden items. Qt would keep it and restore it when the item is shown again.
    void takeFocusFromHidden();

    QQuickWindow& m_window;

    struct Press {
        QPointer<QQuickItem> target;
        quint64 time = 0;  // time of the event in milliseconds; 0 = none yet
        QPointF position;
        bool isJustBefore(quint64 next) const;
    };
    Press m_tap;
    Press m_key;
    Press m_typed;  // the last letter of a text; its target is the text's field

    /// Remembers the press if its button can wait for an answer, which those with the property `sent` can.
    void awaitAnswer(const Press& press);
    Q_SLOT void noteAnswer();
    bool isAnsweredJustBefore(quint64 next) const;
    Press m_order;  // the last press that awaitAnswer() has remembered
    QElapsedTimer m_sinceOrder;
    quint64 m_answerTime = 0;  // on the clock of the events; 0 = no answer yet

    bool m_isTapStopped = false;        // until the finger is lifted
    QPointer<QQuickItem> m_disabled;    // the disabled button on which the finger came down
    std::set<int> m_unmeantFingers;     // came down while others rested on the screen
    bool m_movesMap = false;            // several fingers are down, and at least one of them is on the map
    QPointer<QQuickItem> m_heldTarget;  // the item that has received a key which is still held down
};

}
