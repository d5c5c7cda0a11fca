#include "ui/IconPictures.h"

#include "base/Find.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "engine/AssetFile.h"
#include "model/rules/RuleTables.h"
#include "ui/Pictures.h"
#include "ui/Text.h"

#include <QDirIterator>
#include <QFile>
#include <QPainter>
#include <QRegularExpression>
#include <QSvgRenderer>
#include <QTimer>

namespace ui {
namespace {

// Sizes in pixels.
// Some icons are painted pictures from this size on, and outlines below it. Icon.qml requests twice the visible size.
constexpr int kLargeSize = 128;
// An SVG file that contains pixel pictures would show gaps between its parts if it were drawn small. So it is drawn at
// least this large, and then scaled down.
constexpr int kMinPaintedSize = 256;

/// Goods and honours are drawn as outlines where they are small, and painted where there is room.
RULE_ROW(PaintedVersion, (std::string, outline), (std::string, painted))
const RuleTable<PaintedVersion> kPaintedVersions("icons/near");
/// Names that share another name's picture.
RULE_ROW(Alias, (std::string, sheet), (std::string, name), (std::string, file))
const RuleTable<Alias> kAliases("icons/same");

// Shown for a missing picture, which is logged: an empty place disturbs less than a wrong picture.
const QByteArray kMissingPicture = "<svg xmlns='http://www.w3.org/2000/svg' viewBox='0 0 64 64'/>";

QImage litBy(const QColor& light, const QImage& picture)
{
    QImage lit = picture;
    QPainter painter(&lit);
    painter.setCompositionMode(QPainter::CompositionMode_Multiply);
    painter.fillRect(lit.rect(), light);
    painter.setCompositionMode(QPainter::CompositionMode_DestinationIn);  // paint only where there are pixels already
    painter.drawImage(0, 0, picture);
    return lit;
}

}

IconPictures::IconPictures() : QQuickImageProvider(Image)
{
    const QString folder = Text((Resources::defaultFolder() / "icons").string());
    // Some names are in several sheets. Without a sheet they mean the first of these, on any disk.
    for (const char* sheet : {"/UISheet", "/ResourceIconsSheet", "/Things", ""})
        for (QDirIterator file(folder + sheet, {"*.svg", "*.png"}, QDir::Files, QDirIterator::Subdirectories);
             file.hasNext();) {
            const QString path = file.next();
            const QString name = path.mid(folder.size() + 1).chopped(4).toLower();  // without ".svg" or ".png"
            m_files.emplace(name.toStdString(), path);
            m_files.emplace(name.section('/', -1).toStdString(), path);
        }
    for (const auto& [outline, painted] : kPaintedVersions.rows())
        m_largeVersions[folder.toStdString() + "/" + outline] = folder + "/" + Text(painted);
    for (const auto& [sheet, name, sharedFile] : kAliases.rows()) {
        const QString picture = file(Text(sharedFile).section('.', 0, 0));
        if (picture.isEmpty()) continue;
        const QString key = Text(name).toLower();
        m_files.emplace((Text(sheet).toLower() + "/" + key).toStdString(), picture);
        m_files.emplace(key.toStdString(), picture);
    }
}

QString IconPictures::file(const QString& name) const
{
    static const QRegularExpression kSize("_(30|62|126|254|510)$");
    const QString fullName = name.toLower();
    const QString nameWithoutSize = QString(fullName).remove(kSize);
    for (const QString& wanted : {fullName, nameWithoutSize}) {
        const QString withoutSheet = wanted.section('/', -1);
        for (const QString& key : {wanted, withoutSheet})
            if (const QString* found = findIn(m_files, key.toStdString())) return *found;
    }
    return {};
}

QImage IconPictures::cutOutPlace(const QString& name)
{
    const QRect area = engine::areaOf(engine::assetJson("empire/places.json")["sprites"][name]);
    if (area.isEmpty()) return {};
    if (m_places.isNull()) {
        m_places.load(engine::assetFile("empire/places.png"));
        // Freed later, since a panel asks for several places at once
        QTimer::singleShot(0, this, [this] { m_places = {}; });
    }
    return m_places.copy(area);
}

QImage IconPictures::requestImage(const QString& id, QSize* size, const QSize& wanted)
{
    const int side = id.contains('~') ? sideFor(wanted, id.section('~', 1).toInt()) : sideFor(wanted);
    const QImage image = cached(m_drawn, id + "#" + QString::number(side), [&] { return draw(id, side); });
    *size = image.size();
    return image;
}

QImage IconPictures::draw(const QString& id, int side)
{
    // `id` is NAME[@TINT[*LIGHT]] or NAME[@TINT]~SIZE. Painted pictures ignore tint and light.
    const QString name = id.section('@', 0, 0).section('~', 0, 0);
    QString path = file(name);
    if (side >= kLargeSize) path = valueFor(m_largeVersions, path.toStdString(), path);
    QImage painted;
    if (name.startsWith("places/")) painted = cutOutPlace(name.section('/', 1));
    else if (path.endsWith(".png")) painted = QImage(path);
    if (!painted.isNull()) {
        // The scene graph needs this format and would otherwise convert a copy. The picture is converted before it is
        // scaled, since scaling one with a palette leaves hard edges.
        painted = painted.convertToFormat(QImage::Format_ARGB32_Premultiplied);
        // Smaller pictures keep their size: enlarging them would only cost memory, since the item can stretch them.
        const bool isTooLarge = std::max(painted.width(), painted.height()) > side;
        return isTooLarge ? painted.scaled(side, side, Qt::KeepAspectRatio, Qt::SmoothTransformation) : painted;
    }
    QFile drawing(path);
    const bool exists = !path.isEmpty() && drawing.open(QFile::ReadOnly);
    if (!exists) logOnce(LogLevel::Warning, "No icon " + name.toStdString());
    QByteArray svg = exists ? drawing.readAll() : kMissingPicture;
    const QString tint = id.section('@', 1).section('*', 0, 0).section('~', 0, 0);
    if (!tint.isEmpty()) svg.replace("#000", tint.toLatin1());
    const QImage image = drawSvg(svg, side);
    return id.contains('*') ? litBy(id.section('*', 1), image) : image;
}

QImage IconPictures::drawSvg(QByteArray svg, int side)
{
    const bool isPainted = svg.contains("<image");
    if (isPainted) {
        // The file names its pictures relative to its own folder, which the renderer doesn't know.
        const QString folder = Text((Resources::defaultFolder() / "icons").string());
        svg.replace("href=\"..", "href=\"" + folder.toHtmlEscaped().toUtf8());
    }

    QSvgRenderer renderer(svg);
    renderer.setAspectRatioMode(Qt::KeepAspectRatio);
    const int drawnSide = isPainted ? std::max(side, kMinPaintedSize) : side;
    const QSize drawnSize = renderer.defaultSize().scaled(drawnSide, drawnSide, Qt::KeepAspectRatio);
    QImage image = emptyPicture(drawnSize);
    QPainter painter(&image);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    renderer.render(&painter);
    painter.end();
    return drawnSide > side ? image.scaled(side, side, Qt::KeepAspectRatio, Qt::SmoothTransformation) : image;
}

}
