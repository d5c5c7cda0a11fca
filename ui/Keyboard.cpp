#include "ui/Keyboard.h"

#include "ui/Fader.h"
#include "ui/Reach.h"

#include <QQuickWindow>

#include <functional>

namespace ui {
namespace {

QQuickItem* findFirst(QQuickItem* parent, const std::function<bool(const QQuickItem*)>& fits)
{
    for (auto* item : parent->childItems()) {
        if (!item->isVisible() || !item->isEnabled()) continue;
        if (fits(item)) return item;
        if (auto* found = findFirst(item, fits)) return found;
    }
    return nullptr;
}

bool isList(const QQuickItem* item) { return item->inherits("QQuickItemView") && item->activeFocusOnTab(); }

}

bool isTextField(const QQuickItem* item)
{
    return item && (item->inherits("QQuickTextInput") || item->inherits("QQuickTextEdit")) &&
           !item->property("readOnly").toBool();
}

QQuickItem* Keyboard::focusedItem() const
{
    auto* item = m_window.activeFocusItem();
    while (item && item->isFocusScope() && item->scopedFocusItem()) item = item->scopedFocusItem();
    return item;
}

void Keyboard::enter(QQuickItem* panel, QQuickItem* previousFocus)
{
    m_previousFocus[panel] = previousFocus;
    const auto* focus = m_window.activeFocusItem();
    if (focus && panel->isAncestorOf(focus)) return;
    auto* field = findFirst(panel, isTextField);
    (field ? field : panel)->forceActiveFocus(Qt::PopupFocusReason);
}

void Keyboard::leave(const QQuickItem* panel)
{
    auto* focus = m_window.activeFocusItem();
    const bool isInside = focus && (focus == panel || panel->isAncestorOf(focus));
    // A second Return must not press a button of the closing panel.
    if (isInside) focus->setFocus(false, Qt::PopupFocusReason);
    const auto entry = m_previousFocus.find(panel);
    if (entry == m_previousFocus.end()) return;
    QQuickItem* previousFocus = entry->second;
    if (previousFocus && previousFocus->isVisible() && (!focus || isInside))
        previousFocus->forceActiveFocus(Qt::TabFocusReason);  // with a focus ring, which shows what Return will press
    m_previousFocus.erase(entry);
}

void Keyboard::step(QQuickItem* area, bool forward) const
{
    QQuickItem* start = m_window.activeFocusItem();
    if (!start || !area->isAncestorOf(start)) start = area;
    QQuickItem* next = start;
    constexpr int kMaxSteps = 1000;  // the chain may never return to its start
    for (int i = 0; i < kMaxSteps; ++i) {
        next = next->nextItemInFocusChain(forward);
        if (!next || next == start) return;
        // Skip a list around `start`: it would return the focus to its current row.
        if (next->isFocusScope() && next->isAncestorOf(start)) continue;
        const bool takesFocus = next->activeFocusOnTab() && next->isEnabled() && Fader::isInputAllowed(next);
        if (area->isAncestorOf(next) && takesFocus && (isWithinReach(*next) || canBeScrolledTo(*next)))
            return next->forceActiveFocus(forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    }
}

bool Keyboard::enterList(QQuickItem* area) const
{
    const auto* focus = m_window.activeFocusItem();
    // A focus scope, such as a panel, only has the focus itself while no control in it does.
    if (focus && area->isAncestorOf(focus) && !focus->isFocusScope()) return false;
    auto* list = findFirst(area, isList);
    if (list) list->forceActiveFocus(Qt::TabFocusReason);
    return list;
}

}
