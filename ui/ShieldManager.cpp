#include "ui/ShieldManager.h"

#include "base/ValueAt.h"
#include "engine/AssetFile.h"
#include "model/records/ShieldBytes.h"
#include "ui/Pictures.h"
#include "ui/RecordValues.h"
#include "ui/Text.h"

#include <QFile>
#include <QPainter>
#include <QSvgRenderer>
#include <QUrl>

namespace ui {
namespace {

// Widths, divided by that of the seal.
constexpr double kEmblemWidth = 70.0 / 128;  // emblems in the middle don't touch the surround
constexpr double kRimWidth = 10.0 / 128;  // a rim in the background's colour, over emblems that were moved to the edge

QString emblemFile(const QString& name) { return "Icons/" + name; }
QString surroundFile(int id)
{
    return id == toInt(ShieldElements::AncientForumBorder) ? "Borders/AncientForumBorder"
                                                           : "Borders/" + QString::number(id);
}

}

ShieldDefinition defaultSeal()
{
    return {.surroundColour = toInt(ShieldColours::cream1),
            .backgroundColour = toInt(ShieldColours::darkCream),
            .charges = {{.chargeID = toInt(ShieldElements::Sun1)}}};
}

ShieldDefinition readSeal(const Bytes& bytes)
{
    ShieldDefinition seal;
    return importFromBytes(bytes, seal) ? seal : defaultSeal();
}

QColor getColour(int colour)
{
    // In the order of ShieldColours
    constexpr QRgb kColours[] = {0xffffffff, 0xff000000, 0xffd32929, 0xfffacd1e, 0xfffff5e6, 0xffe5dbb7, 0xffcac198,
                                 0xff7f2122, 0xff8fd7ee, 0xff5094c3, 0xff1759a5, 0xff553979, 0xff39793b, 0xff396a79};
    return QColor(valueAt(kColours, colour, /*otherwise=*/0xff000000));
}

QString designOf(const ShieldDefinition& seal) { return hexDigits(exportToBytes(seal)); }

ShieldManager::ShieldManager() : QQuickImageProvider(Image) {}
ShieldManager::~ShieldManager() = default;

ShieldManager::Layers ShieldManager::layersOfDescription(const QString& description)
{
    // Emblem, colour of the background, colour of the emblem, surround, colour of the surround
    const QStringList parts = description.split(' ');
    const auto colourOf = [](const QString& part) { return part == "-" ? QColor() : QColor(part); };
    const QString emblem = parts.value(0);
    const QColor emblemColour = colourOf(parts.value(2));
    const QString surround = parts.value(3, "1");
    const bool hasSurroundColour = parts.size() > 4;

    Layers layers;
    layers.background = colourOf(parts.value(1));
    if (emblem != "-") layers.emblems.push_back({emblemFile(emblem), emblemColour, kEmblemWidth});
    if (surround != "-")
        layers.surround = {"Borders/" + surround, hasSurroundColour ? colourOf(parts.value(4)) : emblemColour};
    return layers;
}

ShieldManager::Layers ShieldManager::layersOf(const QString& design)
{
    const bool isDescription = design.contains(' ');
    if (isDescription) return layersOfDescription(design);
    Layers layers;
    const ShieldDefinition seal = readSeal(readHexDigits(design));
    layers.background = getColour(seal.backgroundColour);
    for (const auto& emblem : seal.charges) {
        const auto name = nameOf(ShieldElements(emblem.chargeID));
        if (name.empty()) continue;  // a newer version may have emblems that this one lacks
        layers.emblems.push_back({emblemFile(Text(name)), getColour(emblem.colour), kEmblemWidth, getRotation(emblem),
                                  emblem.xScaleFlip < 0 ? -1 : 1, emblem.yScaleFlip < 0 ? -1 : 1, emblem.xOffset,
                                  emblem.yOffset});
    }
    layers.surround = {surroundFile(seal.surround), getColour(seal.surroundColour)};
    return layers;
}

void ShieldManager::draw(const Layer& layer, QImage& seal, bool isWithin)
{
    if (layer.file.isEmpty()) return;
    auto& shape = m_shapes[layer.file];
    if (!shape) {
        QFile file(engine::assetFile("icons/Seals/" + layer.file.toStdString() + ".svg"));
        // A surround from a server may be unknown to this version.
        const bool exists = !file.fileName().isEmpty() && file.open(QFile::ReadOnly);
        shape = exists ? std::make_unique<QSvgRenderer>(file.readAll()) : std::make_unique<QSvgRenderer>();
    }
    if (!shape->isValid()) return;

    QImage drawn = emptyPicture(seal.size());
    QPainter painter(&drawn);
    painter.setRenderHint(QPainter::Antialiasing);
    const double middle = seal.width() / 2.0;
    const double halfWidth = middle * layer.relativeWidth;
    painter.translate(middle + layer.xOffset, middle + layer.yOffset);
    painter.scale(layer.xFlip, layer.yFlip);
    painter.rotate(layer.rotation);
    shape->render(&painter, {-halfWidth, -halfWidth, 2 * halfWidth, 2 * halfWidth});
    painter.resetTransform();
    painter.setCompositionMode(QPainter::CompositionMode_SourceIn);
    painter.fillRect(drawn.rect(), layer.colour);
    painter.end();
    QPainter sealPainter(&seal);
    if (isWithin) sealPainter.setCompositionMode(QPainter::CompositionMode_SourceAtop);
    sealPainter.drawImage(0, 0, drawn);
}

QImage ShieldManager::requestImage(const QString& id, QSize* size, const QSize& wanted)
{
    const auto design = QUrl::fromPercentEncoding(id.toUtf8());
    const int side = sideFor(wanted);
    const QImage seal = cached(m_drawn, design + "~" + QString::number(side), [&] { return draw(design, side); });
    *size = seal.size();
    return seal;
}

QImage ShieldManager::draw(const QString& design, int side)
{
    QImage seal = emptyPicture({side, side});
    const auto layers = layersOf(design);
    const auto drawDisc = [&](const QBrush& brush, double penWidth) {
        if (!layers.background.isValid()) return;
        QPainter painter(&seal);
        painter.setRenderHint(QPainter::Antialiasing);
        painter.setBrush(brush);
        painter.setPen(penWidth > 0 ? QPen(layers.background, penWidth) : QPen(Qt::NoPen));
        const double inset = penWidth / 2;
        painter.drawEllipse(QRectF(0, 0, side, side).adjusted(inset, inset, -inset, -inset));
    };
    drawDisc(layers.background, 0);
    for (const auto& emblem : layers.emblems) draw(emblem, seal, layers.background.isValid());
    drawDisc(Qt::NoBrush, kRimWidth * side);
    draw(layers.surround, seal, /*isWithin=*/false);
    return seal;
}

}
