#include "ui/Keyboard.h"

#include "ui/Fader.h"
#include "ui/Reach.h"

#include <QQuickWindow>

#include <algorithm>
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

/// Moves a view along one axis, so that what lies from `start` to `end` of its content has some air around it.
void scrollTo(QQuickItem* view, const char* position, double size, double wholeSize, double start, double end)
{
    constexpr double kAir = 12;
    if (end - start > size) return;  // a long text shows where its reader is by itself
    const double now = view->property(position).toDouble();
    const double wanted = std::max(std::min(now, start - kAir), end + kAir - size);
    view->setProperty(position, std::clamp(wanted, 0.0, std::max(0.0, wholeSize - size)));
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
    if (isInside) now->setFocus(false, Qt::PopupFocusReason);  // while it fades away, a second Return presses nothing
    const auto before = m_before.find(panel);
    if (before == m_before.end()) return;
    if (before->second && before->second->isVisible() && (!now || isInside))
        before->second->forceActiveFocus(Qt::TabFocusReason);  // with the ring that shows what Return will press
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
        if (next->isFocusScope() && next->isAncestorOf(start)) continue;  // a list would only lead back to its row
        if (room->isAncestorOf(next) && next->activeFocusOnTab() && next->isEnabled() && Fader::lets(next) &&
            (isWithinReach(*next) || canBeScrolledTo(*next)))
            return next->forceActiveFocus(forward ? Qt::TabFocusReason : Qt::BacktabFocusReason);
    }
}

void Keyboard::reveal() const
{
    const auto* item = m_window.activeFocusItem();
    for (auto* around = item ? item->parentItem() : nullptr; around; around = around->parentItem()) {
        if (!scrolls(*around)) continue;
        const auto* content = around->property("contentItem").value<QQuickItem*>();
        if (!content) continue;
        const QRectF area = item->mapRectToItem(content, {{}, item->size()});
        scrollTo(around, "contentX", around->width(), around->property("contentWidth").toDouble(), area.left(),
                 area.right());
        scrollTo(around, "contentY", around->height(), around->property("contentHeight").toDouble(), area.top(),
                 area.bottom());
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
