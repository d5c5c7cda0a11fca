#include "ui/Keyboard.h"

#include "ui/Fader.h"
#include "ui/Reach.h"

#include <QQuickWindow>

#include <functional>

namespace ui {
namespace {

QQuickItem* firstIn(QQuickItem* room, const std::function<bool(const QQuickItem*)>& fits)
{
    for (auto* item : room->childItems()) {
        if (!item->isVisible() || !item->isEnabled()) continue;
        if (fits(item)) return item;
        if (auto* found = firstIn(item, fits)) return found;
    }
    return nullptr;
}

bool isField(const QQuickItem* item)
{
    return (item->inherits("QQuickTextInput") || item->inherits("QQuickTextEdit")) &&
           !item->property("readOnly").toBool();
}

bool isList(const QQuickItem* item) { return item->inherits("QQuickItemView") && item->activeFocusOnTab(); }

}

QQuickItem* Keyboard::place() const
{
    auto* item = m_window.activeFocusItem();
    while (item && item->isFocusScope() && item->scopedFocusItem()) item = item->scopedFocusItem();
    return item;
}

void Keyboard::enter(QQuickItem* panel, QQuickItem* before)
{
    m_before[panel] = before;
    const auto* now = m_window.activeFocusItem();
    if (now && panel->isAncestorOf(now)) return;
    auto* field = firstIn(panel, isField);
    (field ? field : panel)->forceActiveFocus(Qt::PopupFocusReason);
}

void Keyboard::leave(const QQuickItem* panel)
{
    auto* now = m_window.activeFocusItem();
    const bool isInside = now && (now == panel || panel->isAncestorOf(now));
    // a second Return must not press a button of the closing panel
    if (isInside) now->setFocus(false, Qt::PopupFocusReason);
    const auto before = m_before.find(panel);
    if (before == m_before.end()) return;
    if (before->second && before->second->isVisible() && (!now || isInside))
        before->second->forceActiveFocus(Qt::TabFocusReason);  // with a focus ring, which shows what Return will press
    m_before.erase(before);
}

void Keyboard::step(QQuickItem* room, bool forward) const
{
    QQuickItem* start = m_window.activeFocusItem();
    if (!start || !room->isAncestorOf(start)) start = room;
    QQuickItem* next = start;
    for (int i = 0; i < 1000; ++i) {
        next = next->nextItemInFocusChain(forward);
        if (!next || next == start) return;
        // skip the list, which would return the focus to its current row
        if (next->isFocusScope() && next->isAncestorOf(start)) continue;
        if (room->isAncestorOf(next) && next->activeFocusOnTab() && next->isEnabled() && Fader::lets(next) &&
            (isWithinReach(*next) || canBeScrolledTo(*next)))
            return next->forceActiveFocus(forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    }
}

bool Keyboard::enterList(QQuickItem* room) const
{
    const auto* now = m_window.activeFocusItem();
    if (now && room->isAncestorOf(now) && !now->isFocusScope()) return false;
    auto* list = firstIn(room, isList);
    if (list) list->forceActiveFocus(Qt::TabFocusReason);
    return list;
}

}
