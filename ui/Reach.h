#pragma once

#include <QPointF>

class QQuickItem;

namespace ui {

/// What a tap there reaches, `place` in the window that holds `root`: whatever takes taps and nothing covers.
/// `sought` is found even where it takes none itself.
QQuickItem* findTapped(QQuickItem* root, QPointF place, const QQuickItem* sought = nullptr);

/// Whether a tap on the middle of what can be seen of it would reach it. False for all that is hidden, covered or
/// outside the window.
bool isWithinReach(QQuickItem& item);

/// Whether it comes into sight when the parts around it are scrolled. The shop's next page doesn't.
bool canBeScrolledTo(const QQuickItem& item);
void scrollIntoSight(const QQuickItem& item);

}
