#pragma once

#include <QPointF>

class QQuickItem;

namespace ui {

/// Returns the topmost item within `root` that takes a tap at this position in the window. `sought` is also found if it
/// takes no taps.
QQuickItem* findTapped(QQuickItem* root, QPointF position, const QQuickItem* sought = nullptr);

/// Tells whether a disabled button is visible at this position in the window. Those on a map belong to it and don't
/// count.
bool isOnDisabledButton(QQuickItem* root, QPointF position);

/// Tells whether a tap on the middle of the item's visible part would reach it. False for items that are hidden,
/// covered or outside the window.
bool isWithinReach(QQuickItem& item);

/// Tells whether scrolling the surrounding views can make the item visible. False for items on another page of the
/// shop, and if the views are covered.
bool canBeScrolledTo(const QQuickItem& item);
void scrollIntoSight(const QQuickItem& item);

}
