#include "ui/Reach.h"

#include "engine/map/MapCanvas.h"
#include "ui/Fader.h"

#include <QQuickWindow>

#include <algorithm>

namespace ui {
namespace {

/// Returns whether an item may take taps. It can't be exact: items with any pointer handler accept all buttons, even if
/// the handler only watches the pointer.
bool takesTaps(const QQuickItem& item)
{
    // A MouseArea has its own `enabled`, of which isEnabled() tells nothing.
    if (!(item.acceptedMouseButtons() & Qt::LeftButton) || !item.property("enabled").toBool()) return false;
    const auto hasHandler = [&item](const char* type) {
        return std::ranges::any_of(item.children(), [type](const QObject* child) { return child->inherits(type); });
    };
    return !hasHandler("QQuickPointerHandler") || hasHandler("QQuickTapHandler") ||
           item.inherits("QQuickAbstractButton") || item.inherits("QQuickMouseArea") ||
           item.inherits("QQuickFlickable");
}

/// Returns whether taps on this item and its children reach what lies below.
bool isTransparentForTaps(const QQuickItem& item)
{
    const auto* fader = qobject_cast<const Fader*>(&item);
    return fader && !fader->blocksInput();
}

/// Returns the item's area. The bounding rectangle of a text field would be that of its text.
QRectF areaOf(const QQuickItem& item) { return {{}, item.size()}; }

/// Returns the visible part of an item in the window, without what is clipped.
QRectF visiblePartOf(const QQuickItem& item)
{
    QRectF visible = item.mapRectToScene(areaOf(item)) & QRectF({}, item.window()->size());
    for (const auto* ancestor = &item; ancestor; ancestor = ancestor->parentItem()) {
        if (!ancestor->isVisible() || ancestor->opacity() <= 0) return {};
        if (ancestor->clip()) visible &= ancestor->mapRectToScene(ancestor->clipRect());
    }
    return visible;
}

/// Returns whether the item is a scrolling part of a panel. Lists don't count, since they scroll to their current row
/// by themselves.
bool scrolls(const QQuickItem& item) { return item.inherits("QQuickFlickable") && !item.inherits("QQuickItemView"); }

/// Scrolls a view along one axis, so that the range from `start` to `end` of its content is visible with a margin.
/// `position` is the view's property for this axis.
void scrollTo(QQuickItem* view, const char* position, double viewSize, double contentSize, double start, double end)
{
    constexpr double kMargin = 12;
    if (end - start > viewSize) return;  // a text that is longer than the view scrolls to its cursor by itself
    const double current = view->property(position).toDouble();
    const double wanted = std::max(std::min(current, start - kMargin), end + kMargin - viewSize);
    view->setProperty(position, std::clamp(wanted, 0.0, std::max(0.0, contentSize - viewSize)));
}

}

QQuickItem* findTapped(QQuickItem* root, QPointF position, const QQuickItem* sought)
{
    if (!root->isVisible() || !root->isEnabled() || isTransparentForTaps(*root)) return nullptr;
    const bool isHit = root->contains(root->mapFromScene(position));
    if (root->clip() && !isHit) return nullptr;

    auto children = root->childItems();
    std::ranges::stable_sort(children, {}, &QQuickItem::z);  // the topmost comes last
    // Children with a negative z lie below their parent.
    const auto above = std::ranges::find_if(children, [](const QQuickItem* child) { return child->z() >= 0; });
    for (auto child = children.end(); child != above;)
        if (auto* found = findTapped(*--child, position, sought)) return found;
    if (isHit && (root == sought || takesTaps(*root))) return root;
    for (auto child = above; child != children.begin();)
        if (auto* found = findTapped(*--child, position, sought)) return found;
    return nullptr;
}

QQuickItem* findDisabledButton(QQuickItem* root, QPointF position)
{
    if (!root->isVisible() || root->opacity() <= 0 || isTransparentForTaps(*root)) return nullptr;
    if (qobject_cast<engine::MapCanvas*>(root)) return nullptr;  // buttons on a map belong to it
    const bool isHit = root->contains(root->mapFromScene(position));
    if (root->clip() && !isHit) return nullptr;
    const bool isDisabledButton = !root->isEnabled() && root->inherits("QQuickAbstractButton");
    if (isHit && isDisabledButton && !root->property("letsTapsThrough").toBool()) return root;
    for (QQuickItem* child : root->childItems())
        if (auto* found = findDisabledButton(child, position)) return found;
    return nullptr;
}

bool isWithinReach(QQuickItem& item)
{
    const QRectF visible = item.window() ? visiblePartOf(item) : QRectF();
    if (visible.isEmpty()) return false;
    const auto* hit = findTapped(item.window()->contentItem(), visible.center(), &item);
    return hit && (hit == &item || item.isAncestorOf(hit));
}

bool canBeScrolledTo(const QQuickItem& item)
{
    const auto* visibleItem = &item;      // the item, or the view that can scroll to it
    QQuickItem* outermostView = nullptr;  // null if no view around the item scrolls
    for (auto* ancestor = item.parentItem(); ancestor; ancestor = ancestor->parentItem()) {
        if (scrolls(*ancestor)) {
            outermostView = ancestor;
            visibleItem = ancestor;
            continue;
        }
        const QRectF area = visibleItem->mapRectToItem(ancestor, areaOf(*visibleItem));
        if (ancestor->clip() && !ancestor->clipRect().intersects(area)) return false;
    }
    return outermostView && isWithinReach(*outermostView);
}

void scrollIntoSight(const QQuickItem& item)
{
    for (auto* ancestor = item.parentItem(); ancestor; ancestor = ancestor->parentItem()) {
        const auto* content = scrolls(*ancestor) ? ancestor->property("contentItem").value<QQuickItem*>() : nullptr;
        if (!content) continue;
        const QRectF area = item.mapRectToItem(content, areaOf(item));
        scrollTo(ancestor, "contentX", ancestor->width(), ancestor->property("contentWidth").toDouble(), area.left(),
                 area.right());
        scrollTo(ancestor, "contentY", ancestor->height(), ancestor->property("contentHeight").toDouble(), area.top(),
                 area.bottom());
    }
}

}
