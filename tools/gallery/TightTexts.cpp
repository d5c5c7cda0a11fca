#include "tools/gallery/TightTexts.h"

#include <QFont>
#include <QJSValue>
#include <QQuickItem>
#include <QRegularExpression>

#include <vector>

namespace {

constexpr double kSmallestLetters = 9.5;  // in pixels of the window
constexpr double kTolerance = 3;          // pixels by which texts may be too wide or overlap; twice as many in height

struct ShownText {
    const QQuickItem* item;
    QRectF visibleArea;  // in the window
    QRectF textArea;     // the part of the panel that is meant for texts
};

QString describe(const QQuickItem& item)
{
    QStringList owners;
    for (const QQuickItem* owner = &item; owner && owners.size() < 2; owner = owner->parentItem())
        if (!owner->objectName().isEmpty()) owners.prepend(owner->objectName());
    QString text = item.property("text").toString();
    static const QRegularExpression kMarkup("<style.*</style>|<[^>]*>", QRegularExpression::DotMatchesEverythingOption);
    text.remove(kMarkup);
    return owners.join('/') + " \"" + text.simplified() + '"';
}

/// Returns the area of the letters within the item, which depends on the alignment.
QRectF lettersOf(const QQuickItem& item)
{
    const double width = item.property("contentWidth").toDouble();
    const double height = item.property("contentHeight").toDouble();
    const int horizontalAlignment = item.property("effectiveHorizontalAlignment").toInt();
    const int verticalAlignment = item.property("verticalAlignment").toInt();
    QRectF letters(0, 0, width, height);
    if (horizontalAlignment & Qt::AlignHCenter) letters.moveLeft((item.width() - width) / 2);
    else if (horizontalAlignment & Qt::AlignRight) letters.moveLeft(item.width() - width);
    if (verticalAlignment & Qt::AlignVCenter) letters.moveTop((item.height() - height) / 2);
    else if (verticalAlignment & Qt::AlignBottom) letters.moveTop(item.height() - height);
    return letters;
}

/// Returns the panel that contains the item. Panels may cover each other, but texts in one panel may not overlap.
const QQuickItem* panelOf(const QQuickItem* item)
{
    const QQuickItem* panel = item;
    for (; item->parentItem(); item = item->parentItem())
        if (item->parentItem()->objectName().endsWith("Canvas")) panel = item;
    return panel;
}

/// Returns whether the item is this control or one based on it.
bool isControl(const QQuickItem& item, const QByteArray& control)
{
    const QMetaObject* type = item.metaObject();
    while (type && !QByteArray(type->className()).startsWith(control + "_QMLTYPE")) type = type->superClass();
    return type;
}

void collect(QQuickItem& item, QRectF visiblePart, QRectF textArea, std::vector<ShownText>& texts)
{
    if (!item.isVisible() || item.opacity() < 0.05) return;
    const QRectF area = item.mapRectToScene(item.boundingRect());
    if (item.clip()) visiblePart &= area;
    if (visiblePart.isEmpty()) return;
    if (item.objectName() == "Content" || isControl(item, "SidePage")) textArea = area;
    // These controls open over a page and hide its texts. Their heading extends above the frame.
    if (isControl(item, "Frame") || isControl(item, "CounterInfoBox")) {
        constexpr double kHeadingHeight = 40;
        const QRectF hidden = item.mapRectToScene(item.boundingRect().adjusted(0, -kHeadingHeight, 0, 0));
        std::erase_if(texts, [&hidden](const ShownText& text) { return text.visibleArea.intersects(hidden); });
    }
    if (item.inherits("QQuickText") && !item.property("text").toString().isEmpty()) {
        const QRectF visibleArea = item.mapRectToScene(lettersOf(item)) & visiblePart;
        if (!visibleArea.isEmpty()) texts.push_back({&item, visibleArea, textArea});
    }
    for (QQuickItem* child : item.childItems()) collect(*child, visiblePart, textArea, texts);
}

QString faultOf(const ShownText& text)
{
    const QQuickItem& item = *text.item;
    if (item.property("truncated").toBool() && !item.property("excerpt").toBool()) return "cut";
    if (item.property("contentWidth").toDouble() > item.width() + kTolerance) return "too wide";
    if (item.property("contentHeight").toDouble() > item.height() + 2 * kTolerance) return "too high";
    if (text.visibleArea.left() < text.textArea.left() || text.visibleArea.right() > text.textArea.right())
        return "beyond its panel";
    const double scale = item.mapRectToScene({0, 0, 100, 100}).height() / 100;
    // Rich text doesn't shrink to fit and has no fontInfo.
    const int letterSize = item.property("textFormat").toInt() == Qt::RichText
                               ? item.property("font").value<QFont>().pixelSize()
                               : item.property("fontInfo").value<QJSValue>().property("pixelSize").toInt();
    return letterSize * scale < kSmallestLetters ? "small" : QString();
}

}

QStringList tightTexts(QQuickItem& root)
{
    std::vector<ShownText> texts;
    collect(root, root.boundingRect(), root.boundingRect(), texts);
    QStringList faults;
    for (size_t i = 0; i < texts.size(); ++i) {
        if (const QString fault = faultOf(texts[i]); !fault.isEmpty())
            faults << fault + ": " + describe(*texts[i].item);
        for (size_t k = 0; k < i; ++k) {
            const QRectF overlap = texts[i].visibleArea & texts[k].visibleArea;
            if (overlap.width() > kTolerance && overlap.height() > 2 * kTolerance &&
                panelOf(texts[k].item) == panelOf(texts[i].item))
                faults << "overlap: " + describe(*texts[k].item) + " and " + describe(*texts[i].item);
        }
    }
    return faults;
}
