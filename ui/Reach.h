#pragma once

#include <QPointF>

class QQuickItem;

namespace ui {

/// Returns the topmost item within `root` that takes a tap at this position in the window. `sought` is also found if it
/// takes no taps.
QQuickItem* findTapped(QQuickItem* root, QPointF position, const QQuickItem* sought = nullptr);

/// Returns the disabled button that is visible at this position in the window, or nullptr. Buttons on a map don't
/// count, since they belong to the map.
QQuickItem* findDisabledButton(QQuickItem* root, QPointF position);

/// Returns whether a tap on the middle of the item's visible part would reach it. False for items that are hidden,
/// covered or outside the window.
bool isWithinReach(QQuickItem& item);

/// Returns whether scrolling the surrounding views can make the item visible. False if the views are covered, or if the
/// item lies outside an ancestor that clips but doesn't scroll.
bool canBeScrolledTo(const QQuickItem& item);
void scrollIntoSight(const QQuickItem& item);

}
