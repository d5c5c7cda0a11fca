#include "ui/InputGuard.h"

#include "base/Clock.h"
#include "base/Find.h"
#include "engine/map/MapCanvas.h"
#include "ui/Fader.h"
#include "ui/Keyboard.h"
#include "ui/Reach.h"
#include "ui/Refusal.h"

#include <QGuiApplication>
#include <QInputMethod>
#include <QInputMethodEvent>
#include <QKeyEvent>
#include <QQmlProperty>
#include <QQuickWindow>
#include <QStyleHints>

#include <algorithm>
#include <cstdlib>
#include <utility>

namespace ui {
namespace {

constexpr auto kDoubleTapTime = 500ms;  // in which a second tap or Return may be unwanted
constexpr auto kReactionTime = 400ms;   // until a player can have reacted to an answer
constexpr auto kTypingPause = 1s;       // between two letters of a text that is being typed
constexpr double kSamePlace = 24;       // pixels between two taps that count as taps at the same place

/// Returns whether Return or Space types something into the item with the focus. Return does so only in texts with
/// several lines.
bool typesText(const QQuickItem* focus, int key)
{
    return isTextField(focus) && (key == Qt::Key_Space || focus->inherits("QQuickTextEdit"));
}

/// Returns whether a finger has stayed where it came down.
bool isResting(const QEventPoint& finger)
{
    const double distance = (finger.position() - finger.pressPosition()).manhattanLength();
    return distance <= QGuiApplication::styleHints()->startDragDistance();
}

/// Returns whether a button waits for the server's answer.
bool isWaiting(const QQuickItem* button) { return button && button->property("sent").toBool(); }

/// Returns whether a quick second tap or Return counts for `target`, after the first one went to `first`.
bool takesSecond(const QQuickItem* target, const QQuickItem* first)
{
    return target == first && !(target && target->property("ignoresDoubleTap").toBool());
}

}

InputGuard::InputGuard(QQuickWindow& window, QObject* owner) : QObject(owner), m_window(window)
{
    window.installEventFilter(this);
}

bool InputGuard::eventFilter(QObject* window, QEvent* event)
{
    const bool isKey = event->type() == QEvent::KeyPress || event->type() == QEvent::KeyRelease;
    if (isKey && static_cast<QKeyEvent*>(event)->key() == Qt::Key_Enter) {
        sendAsReturn(*static_cast<QKeyEvent*>(event));
        return true;
    }
    return stops(*event) || QObject::eventFilter(window, event);
}

void InputGuard::sendAsReturn(const QKeyEvent& enter) const
{
    QKeyEvent sameAsReturn(enter.type(), Qt::Key_Return, enter.modifiers() & ~Qt::KeypadModifier, enter.text(),
                           enter.isAutoRepeat());
    sameAsReturn.setTimestamp(enter.timestamp());
    QCoreApplication::sendEvent(&m_window, &sameAsReturn);
}

bool InputGuard::Press::isJustBefore(quint64 next) const { return time && (next - time) * 1ms < kDoubleTapTime; }

void InputGuard::awaitAnswer(const Press& press)
{
    const QQmlProperty sent(press.target, "sent");
    if (!sent.isValid()) return;  // keeps the earlier order: the player may tap elsewhere while waiting
    if (m_order.target) disconnect(m_order.target, nullptr, this, SLOT(noteAnswer()));
    sent.connectNotifySignal(this, SLOT(noteAnswer()));
    m_order = press;
    m_sinceOrder.start();
    m_answerTime = 0;
}

void InputGuard::noteAnswer()
{
    const bool isAnswered = m_order.target && !isWaiting(m_order.target);
    if (isAnswered) m_answerTime = m_order.time + quint64(m_sinceOrder.elapsed());
}

/// Also returns true for a press that came before the answer but waited while the answer was handled.
bool InputGuard::isAnsweredJustBefore(quint64 next) const
{
    return m_answerTime && std::abs(qint64(next - m_answerTime)) * 1ms < kReactionTime;
}

bool InputGuard::stops(const QEvent& event)
{
    switch (event.type()) {
    case QEvent::MouseButtonPress:
    case QEvent::MouseButtonDblClick:
    case QEvent::MouseMove:
    case QEvent::MouseButtonRelease:
    case QEvent::TouchBegin:
    case QEvent::TouchUpdate:
    case QEvent::TouchEnd:
    case QEvent::TouchCancel: return stopsTap(static_cast<const QPointerEvent&>(event));
    case QEvent::KeyPress:
    case QEvent::KeyRelease: return stopsKey(static_cast<const QKeyEvent&>(event));
    default: return false;
    }
}

bool InputGuard::stopsTap(const QPointerEvent& tap)
{
    const bool isPress = tap.type() == QEvent::MouseButtonPress || tap.type() == QEvent::TouchBegin;
    if (tap.type() == QEvent::TouchBegin || tap.type() == QEvent::TouchUpdate || tap.type() == QEvent::TouchEnd) {
        checkFurtherFingers(tap);
        cancelUnmeantPresses(tap);
    }
    if (!isPress) {
        // Qt sends MouseButtonDblClick right after the second press, while the finger is still down.
        const bool isLifted = tap.type() != QEvent::MouseMove && tap.type() != QEvent::MouseButtonDblClick &&
                              tap.type() != QEvent::TouchUpdate;
        const bool isStopped = m_isTapStopped;
        if (isLifted) m_isTapStopped = false;
        // Another finger may stay on the screen. A cancelled touch has no points.
        const auto* lifted = findIn(tap.points(), QEventPoint::Released, &QEventPoint::state);
        if (!lifted) return isStopped;
        const QPointer disabled = std::exchange(m_disabled, nullptr);
        if (disabled && isResting(*lifted)) Refusal().show(disabled, disabled->property("reasonInHint").toString());
        return isStopped;
    }
    m_isTapStopped = isUnmeant(tap.points().first().position(), tap.timestamp());
    return m_isTapStopped;
}

bool InputGuard::isUnmeant(QPointF position, quint64 time)
{
    finishWord(position);
    m_typed = {};
    auto* hit = findTapped(m_window.contentItem(), position);
    const bool isSecond = m_tap.isJustBefore(time) && (position - m_tap.position).manhattanLength() < kSamePlace;
    const bool isOnMap = qobject_cast<engine::MapCanvas*>(hit);
    auto* disabled = hit ? findDisabledButton(isOnMap ? m_window.contentItem() : hit, position) : nullptr;
    // Qt would pass taps on a disabled button to the map below it.
    const bool isForDisabledButton = isOnMap && disabled;
    const bool isUnwantedSecond = isSecond && !takesSecond(hit, m_tap.target);
    const bool isForAnsweredOrder =
        isAnsweredJustBefore(time) && (position - m_order.position).manhattanLength() < kSamePlace;
    const bool isAccidental = (isUnwantedSecond && m_tap.target) || isForAnsweredOrder || isPanelOpening();
    m_disabled = isAccidental ? nullptr : disabled;
    const bool isStopped =
        isForDisabledButton || isWaiting(hit) || isUnwantedSecond || isForAnsweredOrder || isPanelOpening();
    // After a tap on a disabled button no target is remembered. So a quick second tap at the same place is stopped,
    // too, even if the button has vanished meanwhile.
    if (isForDisabledButton) m_tap = {nullptr, time, position};
    else if (!isStopped) m_tap = {hit, time, position};
    if (!isStopped) awaitAnswer(m_tap);
    return isStopped;
}

void InputGuard::checkFurtherFingers(const QPointerEvent& touch)
{
    if (touch.type() == QEvent::TouchBegin) m_unmeantFingers.clear();
    if (touch.type() != QEvent::TouchUpdate || m_isTapStopped) return;
    for (const QEventPoint& finger : touch.points()) {
        if (finger.state() != QEventPoint::Pressed) continue;
        if (isUnmeant(finger.position(), touch.timestamp())) m_unmeantFingers.insert(finger.id());
        else m_unmeantFingers.erase(finger.id());
    }
}

void InputGuard::finishWord(QPointF tapped) const
{
    auto* field = m_window.activeFocusItem();
    const auto word = [field] { return field ? field->property("preeditText").toString() : QString(); };
    if (word().isEmpty() || field->contains(field->mapFromScene(tapped))) return;
    QGuiApplication::inputMethod()->commit();
    if (word().isEmpty()) return;
    QInputMethodEvent finished;  // not every input method can commit
    finished.setCommitString(word());
    QCoreApplication::sendEvent(field, &finished);
    QGuiApplication::inputMethod()->reset();
}

void InputGuard::cancelUnmeantPresses(const QPointerEvent& touch)
{
    const auto isOnMap = [&](const QEventPoint& finger) {
        const QObject* target = finger.state() == QEventPoint::Pressed
                                    ? findTapped(m_window.contentItem(), finger.position())
                                    : touch.exclusiveGrabber(finger);
        return qobject_cast<const engine::MapCanvas*>(target) != nullptr;
    };
    if (touch.type() == QEvent::TouchBegin) m_movesMap = false;
    if (touch.pointCount() > 1 && !m_movesMap) m_movesMap = std::ranges::any_of(touch.points(), isOnMap);
    const QQuickItem* hint = shownHint();
    const QQuickItem* itemWithHint = hint ? hint->parentItem() : nullptr;
    for (const QEventPoint& finger : touch.points()) {
        if (finger.state() != QEventPoint::Released) continue;
        auto* pressed = qobject_cast<QQuickItem*>(touch.exclusiveGrabber(finger));
        if (!pressed) continue;
        const bool isUnmeant = m_unmeantFingers.contains(finger.id());
        // Qt passes a press on a disabled button on to the map, where it is a tap unless another finger is there.
        const bool isMap = qobject_cast<engine::MapCanvas*>(pressed) != nullptr;
        const auto isOnSameItem = [&](const QEventPoint& other) { return touch.exclusiveGrabber(other) == pressed; };
        if (isMap && (!isUnmeant || std::ranges::count_if(touch.points(), isOnSameItem) > 1)) continue;
        // Some buttons handle touches by an item within them, which also lets the player drag the button.
        const bool isInItemWithHint = itemWithHint && itemWithHint->isAncestorOf(pressed);
        const bool showsHint = (hint && pressed->isAncestorOf(hint)) || (isInItemWithHint && isResting(finger));
        const bool isMeant = !m_movesMap && !showsHint && !isUnmeant;
        if (isMeant) continue;
        pressed->ungrabTouchPoints();
        pressed->ungrabMouse();
    }
}

bool InputGuard::isTyping(const QKeyEvent& key) const
{
    return m_typed.time && (key.timestamp() - m_typed.time) * 1ms < kTypingPause;
}

/// Letters that a panel has caught by opening also count as typing.
void InputGuard::followTyping(const QKeyEvent& key, QQuickItem* focus)
{
    const bool isLetter = !key.text().isEmpty() && key.text().front().isPrint();
    if (!isLetter) m_typed = {};  // Return, Tab or an arrow key ends the text
    else if (isTextField(focus)) m_typed = {focus, key.timestamp()};
    else if (isTyping(key)) m_typed.time = key.timestamp();
}

bool InputGuard::stopsKey(const QKeyEvent& key)
{
    if (key.key() == Qt::Key_Escape) {
        m_typed = {};
        return key.isAutoRepeat();
    }
    takeFocusFromHidden();
    auto* focus = m_window.activeFocusItem();
    const bool isDown = key.type() == QEvent::KeyPress;
    const bool isReturnOrSpace = key.key() == Qt::Key_Return || key.key() == Qt::Key_Space;
    // A panel may have taken the focus in the middle of a text. Then Return or Space was meant for the text, and
    // presses nothing in the panel.
    const bool pressesOutsideOfText = isReturnOrSpace && m_typed.target != focus && !typesText(focus, key.key());
    const bool continuesText = pressesOutsideOfText && isTyping(key);
    if (isDown && !continuesText) followTyping(key, focus);
    if (continuesText) return true;
    if (isReturnOrSpace && focus && (isWaiting(focus) || !Fader::isInputAllowed(focus))) return true;
    if (!isReturnOrSpace || typesText(focus, key.key())) {
        if (isDown) m_key = {};  // after another key, the next Return isn't a second one
        return false;
    }
    if (key.isAutoRepeat()) return true;
    if (!isDown) {
        const bool isForOtherItem = m_heldTarget != focus;
        m_heldTarget = nullptr;
        return isForOtherItem;
    }
    const bool isSecond = m_key.isJustBefore(key.timestamp());
    const bool isUnwantedSecond = isSecond && !takesSecond(focus, m_key.target);
    const bool isOutOfReach = focus && !isWithinReach(*focus);
    const bool isForAnsweredOrder = isAnsweredJustBefore(key.timestamp());
    if (isPanelOpening() || isUnwantedSecond || isForAnsweredOrder || isOutOfReach) return true;
    m_key = {focus, key.timestamp()};
    awaitAnswer(m_key);
    m_heldTarget = focus;
    return false;
}

void InputGuard::takeFocusFromHidden()
{
    for (auto* focus = m_window.activeFocusItem(); focus && !focus->isVisible();) {
        focus->setFocus(false);
        if (m_window.activeFocusItem() == focus) return;  // otherwise the loop would never end
        focus = m_window.activeFocusItem();
    }
}

}
