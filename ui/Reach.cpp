#include "ui/Reach.h"

#include "ui/Fader.h"

#include <QQuickWindow>

#include <algorithm>

namespace ui {
namespace {

/// An item with any pointer handler says that it accepts all buttons, even if the handler only watches the pointer.
bool takesTaps(const QQuickItem& item)
{
    // A MouseArea has its own `enabled`, of which isEnabled() tells nothing.
    if (!(item.acceptedMouseButtons() & Qt::LeftButton) || !item.property("enabled").toBool()) return false;
    const auto has = [&item](const char* handler) {
        return std::ranges::any_of(item.children(), [handler](const QObject* part) { return part->inherits(handler); });
    };
    return !has("QQuickPointerHandler") || has("QQuickTapHandler") || item.inherits("QQuickAbstractButton") ||
           item.inherits("QQuickMouseArea") || item.inherits("QQuickFlickable");
}

/// The bounding rectangle of a field would be that of its text.
QRectF areaOf(const QQuickItem& item) { return {{}, item.size()}; }

/// The part that nothing clips, in the window.
QRectF seenPartOf(const QQuickItem& item)
{
    QRectF seen = item.mapRectToScene(areaOf(item)) & QRectF({}, item.window()->size());
    for (const auto* around = &item; around; around = around->parentItem()) {
        if (!around->isVisible() || around->opacity() <= 0) return {};
        if (around->clip()) seen &= around->mapRectToScene(around->clipRect());
    }
    return seen;
}

/// A part of a panel that is longer than its window. Not a list: that looks itself after what is in sight.
bool scrolls(const QQuickItem& item) { return item.inherits("QQuickFlickable") && !item.inherits("QQuickItemView"); }

/// Moves a view along one axis, so that what lies from `start` to `end` of its content has some air around it.
void scrollTo(QQuickItem* view, const char* position, double size, double wholeSize, double start, double end)
{
    constexpr double kAir = 12;
    if (end - start > size) return;  // a long text shows where its reader is by itself
    const double now = view->property(position).toDouble();
    const double wanted = std::max(std::min(now, start - kAir), end + kAir - size);
    view->setProperty(position, std::clamp(wanted, 0.0, std::max(0.0, wholeSize - size)));
}

}

QQuickItem* findTapped(QQuickItem* root, QPointF place, const QQuickItem* sought)
{
    const auto* fader = qobject_cast<const Fader*>(root);
    if (!root->isVisible() || !root->isEnabled() || (fader && !fader->blocksInput())) return nullptr;
    const bool isHit = root->contains(root->mapFromScene(place));
    if (root->clip() && !isHit) return nullptr;

    auto children = root->childItems();  // the highest last
    std::ranges::stable_sort(children, {}, &QQuickItem::z);
    const auto above = std::ranges::find_if(children, [](const QQuickItem* child) { return child->z() >= 0; });
    for (auto child = children.end(); child != above;)
        if (auto* found = findTapped(*--child, place, sought)) return found;
    if (isHit && (root == sought || takesTaps(*root))) return root;
    for (auto child = above; child != children.begin();)
        if (auto* found = findTapped(*--child, place, sought)) return found;
    return nullptr;
}

bool isWithinReach(QQuickItem& item)
{
    const QRectF seen = item.window() ? seenPartOf(item) : QRectF();
    if (seen.isEmpty()) return false;
    const auto* hit = findTapped(item.window()->contentItem(), seen.center(), &item);
    return hit && (hit == &item || item.isAncestorOf(hit));
}

bool canBeScrolledTo(const QQuickItem& item)
{
    const auto* shown = &item;
    for (const auto* around = item.parentItem(); around; around = around->parentItem()) {
        if (scrolls(*around)) shown = around;
        else if (around->clip() && !around->clipRect().intersects(shown->mapRectToItem(around, areaOf(*shown))))
            return false;
    }
    return shown != &item;
}

void scrollIntoSight(const QQuickItem& item)
{
    for (auto* around = item.parentItem(); around; around = around->parentItem()) {
        const auto* content = scrolls(*around) ? around->property("contentItem").value<QQuickItem*>() : nullptr;
        if (!content) continue;
        const QRectF area = item.mapRectToItem(content, areaOf(item));
        scrollTo(around, "contentX", around->width(), around->property("contentWidth").toDouble(), area.left(),
                 area.right());
        scrollTo(around, "contentY", around->height(), around->property("contentHeight").toDouble(), area.top(),
                 area.bottom());
    }
}

}
