#include "tools/gallery/TightTexts.h"

#include <QFont>
#include <QJSValue>
#include <QQuickItem>
#include <QRegularExpression>

#include <vector>

namespace {

constexpr double kSmallestLetters = 9.5;  // pixels of the window
constexpr double kTolerance = 3;          // letters may touch their frame

struct ShownText {
    const QQuickItem* item;
    QRectF place;  // in the window, as far as it is seen
    QRectF slab;   // what its panel leaves for writing
};

QString described(const QQuickItem& item)
{
    QStringList owners;
    for (const QQuickItem* owner = &item; owner && owners.size() < 2; owner = owner->parentItem())
        if (!owner->objectName().isEmpty()) owners.prepend(owner->objectName());
    QString text = item.property("text").toString();
    static const QRegularExpression kMarkup("<style.*</style>|<[^>]*>", QRegularExpression::DotMatchesEverythingOption);
    text.remove(kMarkup);
    return owners.join('/') + " \"" + text.simplified() + '"';
}

/// Letters where they lie within their item: a centred text begins further right.
QRectF lettersOf(const QQuickItem& item)
{
    const double width = item.property("contentWidth").toDouble(), height = item.property("contentHeight").toDouble();
    const int across = item.property("effectiveHorizontalAlignment").toInt(),
              along = item.property("verticalAlignment").toInt();
    const double x = across & Qt::AlignHCenter ? (item.width() - width) / 2
                     : across & Qt::AlignRight ? item.width() - width
                                               : 0;
    const double y = along & Qt::AlignVCenter  ? (item.height() - height) / 2
                     : along & Qt::AlignBottom ? item.height() - height
                                               : 0;
    return {x, y, width, height};
}

/// The canvas' child that holds it: panels may lie over each other, what stands within one may not.
const QQuickItem* panelOf(const QQuickItem* item)
{
    const QQuickItem* panel = item;
    for (; item->parentItem(); item = item->parentItem())
        if (item->parentItem()->objectName().endsWith("Canvas")) panel = item;
    return panel;
}

/// Of this template, or of one that is built on it?
bool is(const QQuickItem& item, const QByteArray& control)
{
    const QMetaObject* type = item.metaObject();
    while (type && !QByteArray(type->className()).startsWith(control + "_QMLTYPE")) type = type->superClass();
    return type;
}

void collect(QQuickItem& item, QRectF seen, QRectF slab, std::vector<ShownText>& texts)
{
    if (!item.isVisible() || item.opacity() < .05) return;
    const QRectF area = item.mapRectToScene(item.boundingRect());
    if (item.clip()) seen &= area;
    if (seen.isEmpty()) return;
    if (item.objectName() == "Content" || is(item, "SidePage")) slab = area;
    if (is(item, "Frame") || is(item, "FiguresBox")) {  // opens over a page and hides its words; its heading stands out
        const QRectF hidden = item.mapRectToScene(item.boundingRect().adjusted(0, -40, 0, 0));
        std::erase_if(texts, [&hidden](const ShownText& text) { return text.place.intersects(hidden); });
    }
    if (item.inherits("QQuickText") && !item.property("text").toString().isEmpty()) {
        const QRectF place = item.mapRectToScene(lettersOf(item)) & seen;
        if (!place.isEmpty()) texts.push_back({&item, place, slab});
    }
    for (QQuickItem* child : item.childItems()) collect(*child, seen, slab, texts);
}

QString faultOf(const ShownText& text)
{
    const QQuickItem& item = *text.item;
    if (item.property("truncated").toBool() && !item.property("excerpt").toBool()) return "cut";
    if (item.property("contentWidth").toDouble() > item.width() + kTolerance) return "too wide";
    if (item.property("contentHeight").toDouble() > item.height() + 2 * kTolerance) return "too high";
    if (text.place.left() < text.slab.left() || text.place.right() > text.slab.right()) return "beyond its panel";
    const double scale = item.mapRectToScene({0, 0, 100, 100}).height() / 100;
    // Rich text never shrinks to fit, and has no fontInfo.
    const int letters = item.property("textFormat").toInt() == Qt::RichText
                            ? item.property("font").value<QFont>().pixelSize()
                            : item.property("fontInfo").value<QJSValue>().property("pixelSize").toInt();
    return letters * scale < kSmallestLetters ? "small" : QString();
}

}

QStringList tightTexts(QQuickItem& root)
{
    std::vector<ShownText> texts;
    collect(root, root.boundingRect(), root.boundingRect(), texts);
    QStringList faults;
    for (size_t i = 0; i < texts.size(); ++i) {
        if (const QString fault = faultOf(texts[i]); !fault.isEmpty())
            faults << fault + ": " + described(*texts[i].item);
        for (size_t k = 0; k < i; ++k) {
            const QRectF shared = texts[i].place & texts[k].place;
            if (shared.width() > kTolerance && shared.height() > 2 * kTolerance &&
                panelOf(texts[k].item) == panelOf(texts[i].item))
                faults << "overlap: " + described(*texts[k].item) + " and " + described(*texts[i].item);
        }
    }
    return faults;
}
