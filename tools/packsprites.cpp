// Packs sprites for engine::SpriteSheets:
//     packsprites OUT.json FOLDER|SHEET.json|FOLDER=COLLECTION@PIXELS...
// The last form draws the SVG icons of FOLDER, each PIXELS wide and high.
// OUT.pack contains the pictures in blocks, which are loaded when they are needed. Each large picture has a block of
// its own; the small ones share one.
//
// A folder is a collection of PNG pictures. Its sprites.json has an entry for each, or one named "*" for all others:
//   size    of the footprint in tiles
//   pivot   [x, y] from the top left of the PNG
//   points  attach points, {"SmokePoint": [x, y]} from the pivot, y up
//   kind    "sprite" (default; trimmed), "tile" (a flat diamond that joins its neighbours),
//           "cloth" (a repeating texture, which isn't packed)
//
// A sheet is a PNG with many pictures. The .json of the same name has their areas as [x, y, width, height, pivot x,
// pivot y] under "sprites", and "pixelsPerUnit". Its collection is named after its folder, which may contain several
// sheets.
#include "engine/AssetFile.h"
#include "engine/SolidPart.h"

#include <QCryptographicHash>
#include <QDir>
#include <QFile>
#include <QHash>
#include <QImage>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QPainter>
#include <QRegularExpression>
#include <QSaveFile>
#include <QSvgRenderer>

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>

namespace {

// In pixels
constexpr int kSmall = 100;  // pictures up to this size share the first block, which is always loaded
constexpr int kSharedBlockWidth = 2048;
constexpr int kGap = 8;     // between pictures, enough for three halvings (zoom 1/8)
constexpr int kMargin = 2;  // transparent border of a trimmed picture, for soft edges
constexpr int kTileHalfWidth = 32;
constexpr int kTileHalfHeight = 16;

struct Item {
    QString collection;
    QString name;
    bool isTile = false;
    QImage image;
    QPoint pivot;  // from the top left of `image`
    int size = 0;  // of the footprint in tiles
    double pixelsPerUnit = 1;
    QJsonObject points;
    QPoint position{};  // in the block
    int block = 0;

    /// Pixels around the picture. A tile is continued there, so that no gap shows beside its neighbours.
    int edge() const { return isTile ? kGap : kGap / 2; }
    QSize paddedSize() const { return image.size() + QSize(2 * edge(), 2 * edge()); }
};

struct Block {
    std::vector<const Item*> items;  // each different picture once
    QSize size;
};

void trim(Item& item)
{
    const QRect part = engine::solidPart(item.image).adjusted(-kMargin, -kMargin, kMargin, kMargin);
    item.image = item.image.copy(part);
    item.pivot -= part.topLeft();
}

void readSheet(const QFileInfo& list, std::vector<Item>& items);

void readFolder(const QDir& folder, std::vector<Item>& items)
{
    for (const QFileInfo& file : folder.entryInfoList({"*.json"}, QDir::Files, QDir::Name))
        if (file.fileName() != "sprites.json") readSheet(file, items);
    const QJsonObject entries = engine::readJson(folder.filePath("sprites.json"));
    for (const QString& name : entries.keys())
        if (name != "*" && !QFile::exists(folder.filePath(name + ".png")))
            qFatal("%s has no picture %s", qPrintable(folder.path()), qPrintable(name));
    for (const QFileInfo& file : folder.entryInfoList({"*.png"}, QDir::Files, QDir::Name)) {
        const QString name = file.completeBaseName();
        const bool isSheet = folder.exists(name + ".json");
        if (isSheet) continue;
        const QJsonObject note = entries[entries.contains(name) ? name : "*"].toObject();
        if (note["kind"] == "cloth") continue;
        Item item{.collection = folder.dirName(),
                  .name = name,
                  .isTile = note["kind"] == "tile",
                  .image = QImage(file.filePath()).convertToFormat(QImage::Format_ARGB32),
                  .pivot = engine::pointOf(note["pivot"]).toPoint(),
                  .size = note["size"].toInt(),
                  .points = note["points"].toObject()};
        if (note.isEmpty() || item.image.isNull())
            qFatal("%s: not in sprites.json, or not a picture", qPrintable(file.filePath()));
        if (!item.isTile) trim(item);
        items.push_back(std::move(item));
    }
}

void readSheet(const QFileInfo& list, std::vector<Item>& items)
{
    const QJsonObject sheet = engine::readJson(list.filePath());
    const QImage all =
        QImage(list.dir().filePath(list.completeBaseName() + ".png")).convertToFormat(QImage::Format_ARGB32);
    const QJsonObject sprites = sheet["sprites"].toObject();
    if (all.isNull() || sprites.isEmpty())
        qFatal("%s: no sheet, or its picture is missing", qPrintable(list.filePath()));
    for (auto sprite = sprites.begin(); sprite != sprites.end(); ++sprite) {
        const QJsonValue area = sprite.value();
        items.push_back({.collection = list.dir().dirName(),
                         .name = sprite.key(),
                         .image = all.copy(engine::areaOf(area)),
                         .pivot = {area[4].toInt(), area[5].toInt()},
                         .pixelsPerUnit = sheet["pixelsPerUnit"].toDouble(1)});
        trim(items.back());
    }
}

void readIcons(const QDir& folder, const QString& collection, int pixels, std::vector<Item>& items)
{
    constexpr int kNumberedSize = 62;  // pixels; the name of an icon of at least this size ends with the size
    for (const QFileInfo& file : folder.entryInfoList({"*.svg"}, QDir::Files, QDir::Name)) {
        QImage image(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QSvgRenderer picture(file.filePath());
        QPainter painter(&image);
        picture.render(&painter);
        painter.end();
        const QString name = file.completeBaseName() + (pixels >= kNumberedSize ? QString("_%1").arg(pixels) : "");
        items.push_back({.collection = collection,
                         .name = name,
                         .image = image.convertToFormat(QImage::Format_ARGB32),
                         .pivot = {pixels / 2, pixels / 2}});
        if (!engine::solidPart(items.back().image).isEmpty()) trim(items.back());
    }
}

/// Returns the pixel that continues a tile outside of its diamond: the nearest one inside.
QPoint nearestInTile(const Item& item, QPoint position)
{
    // The position relative to the diamond's middle, with y up. The pivot is the lower corner of the leftmost tile.
    // Halving the width makes the diamond a square that stands on a corner.
    const double x = (position.x() + 0.5 - item.pivot.x() - kTileHalfWidth * (item.size - 1)) / 2;
    const double y = item.pivot.y() - kTileHalfHeight - position.y() - 0.5;
    // Along the square's sides, the coordinates are `rising` and `falling`, both with the same limit. The margin keeps
    // nearly all rounded pixels inside.
    constexpr double kRoundingMargin = 0.25;
    const double limit = kTileHalfHeight * item.size - kRoundingMargin;
    const double rising = std::clamp(x + y, -limit, limit);
    const double falling = std::clamp(x - y, -limit, limit);
    const double nearestX = (rising + falling) / 2;
    const double nearestY = (rising - falling) / 2;
    return position + QPoint(int(std::lround(2 * (nearestX - x))), int(std::lround(y - nearestY)));
}

/// Assigns the items to blocks. The first block contains the small ones in rows, highest first.
std::vector<Block> assignToBlocks(std::vector<Item>& items)
{
    std::ranges::stable_sort(items, std::greater(), [](const Item& item) { return item.image.height(); });
    std::vector<Block> blocks(1);
    QHash<QByteArray, const Item*> packedItems;
    QPoint next;  // the free position in the shared block
    int rowHeight = 0;
    for (Item& item : items) {
        const QByteArrayView bits(item.image.constBits(), item.image.sizeInBytes());
        const QByteArray contents = QCryptographicHash::hash(bits.toByteArray(), QCryptographicHash::Md5) +
                                    QByteArray::number(item.image.width()) + (item.isTile ? "tile" : "");
        const Item*& original = packedItems[contents];
        if (original) {
            item.position = original->position;
            item.block = original->block;
            continue;
        }
        original = &item;
        const QSize size = item.paddedSize();
        item.position = {item.edge(), item.edge()};
        if (std::max(item.image.width(), item.image.height()) > kSmall) {
            item.block = int(blocks.size());
            blocks.push_back({{&item}, size});
            continue;
        }
        if (next.x() + size.width() > kSharedBlockWidth) {
            next = {0, next.y() + rowHeight};
            rowHeight = 0;
        }
        item.position += next;
        next.rx() += size.width();
        rowHeight = std::max(rowHeight, size.height());
        blocks.front().items.push_back(&item);
        blocks.front().size = {kSharedBlockWidth, next.y() + rowHeight};
    }
    return blocks;
}

QImage draw(const Block& block)
{
    QImage drawn(block.size, QImage::Format_ARGB32);
    drawn.fill(Qt::transparent);
    for (const Item* item : block.items) {
        const int reach = item->isTile ? kGap : 0;
        for (int y = -reach; y < item->image.height() + reach; ++y) {
            auto* row = reinterpret_cast<QRgb*>(drawn.scanLine(item->position.y() + y)) + item->position.x();
            for (int x = -reach; x < item->image.width() + reach; ++x) {
                const QPoint source = item->isTile ? nearestInTile(*item, {x, y}) : QPoint(x, y);
                if (item->image.valid(source)) row[x] = item->image.pixel(source);
            }
        }
    }
    return drawn;
}

}

int main(int argc, char** argv)
{
    if (argc < 3) {
        std::puts("packsprites OUT.json FOLDER|SHEET.json...");
        return 2;
    }
    std::vector<Item> items;
    for (int i = 2; i < argc; ++i) {
        const QStringList parts = QString(argv[i]).split(QRegularExpression("[=@]"));
        const QFileInfo source(QDir(parts[0]).absolutePath());
        const bool areIcons = parts.size() == 3;  // FOLDER=COLLECTION@PIXELS
        if (areIcons) readIcons(QDir(source.filePath()), parts[1], parts[2].toInt(), items);
        else if (source.isDir()) readFolder(QDir(source.filePath()), items);
        else readSheet(source, items);
    }

    const QFileInfo out(argv[1]);
    QDir().mkpath(out.path());
    // QSaveFile replaces the file, so that a running game keeps its old one.
    QSaveFile pack(out.dir().filePath(out.completeBaseName() + ".pack"));
    if (!pack.open(QFile::WriteOnly)) qFatal("can't write %s", qPrintable(pack.fileName()));
    QJsonArray blocks;
    for (const Block& block : assignToBlocks(items)) {
        const qint64 start = pack.pos();
        constexpr int kQuality = 80;  // compresses fast, at the cost of a larger file
        if (!block.size.isEmpty() && !draw(block).save(&pack, "PNG", kQuality))
            qFatal("can't write %s", qPrintable(pack.fileName()));
        blocks.append(QJsonArray{start, pack.pos() - start, block.size.width(), block.size.height()});
    }
    std::map<QString, QJsonObject> collections;
    for (const Item& item : items)
        collections[item.collection][item.name] = QJsonObject{
            {"block", item.block},
            {"at", QJsonArray{item.position.x(), item.position.y(), item.image.width(), item.image.height()}},
            {"pivot", QJsonArray{item.pivot.x(), item.pivot.y()}},
            {"size", item.size},
            {"pixelsPerUnit", item.pixelsPerUnit},
            {"flat", item.isTile},
            {"points", item.points},
        };
    QJsonObject index;
    for (const auto& [name, entries] : collections) index[name] = entries;
    const QByteArray text = QJsonDocument({{"blocks", blocks}, {"collections", index}}).toJson(QJsonDocument::Compact);
    QSaveFile file(argv[1]);
    // On a full disk only flush() fails.
    if (!file.open(QFile::WriteOnly) || file.write(text) != text.size() || !pack.flush() || !file.flush() ||
        !pack.commit() || !file.commit())
        qFatal("can't write %s", argv[1]);
    std::printf("%zu pictures in %d blocks\n", items.size(), int(blocks.size()));
}
