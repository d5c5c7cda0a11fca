// Packs sprites for engine::SpriteSheets:
//     packsprites OUT.json FOLDER|SHEET.json|FOLDER=COLLECTION@PIXELS...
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
// A sheet is a PNG with many pictures. The .json of the same name has their places as [x, y, width, height, pivot x,
// pivot y] under "sprites", and "pixelsPerUnit". Its collection is named after its folder, which may contain several
// sheets.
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

constexpr int kSmall = 100;   // pixels; pictures up to this size share the first block, which is always loaded
constexpr int kWidth = 2048;  // pixels; width of the shared block
constexpr int kGap = 8;       // pixels between pictures, enough for three halvings (zoom 1/8)
constexpr int kMargin = 2;    // transparent pixels around a trimmed picture, for soft edges

struct Item {
    QString collection;
    QString name;
    bool isTile = false;
    QImage image;
    QPoint pivot;  // from the top left of `image`
    int size = 0;
    double pixelsPerUnit = 1;
    QJsonObject points;
    QPoint position = {};  // position in the block
    int block = 0;

    int edge() const { return isTile ? kGap : kGap / 2; }  // tiles are continued beyond their edge
    QSize paddedSize() const { return image.size() + QSize(2 * edge(), 2 * edge()); }
};

struct Block {
    std::vector<const Item*> items;  // without duplicates
    QSize size;
};

QRect solidPart(const QImage& image)
{
    QRect part;
    for (int y = 0; y < image.height(); ++y) {
        const auto* row = reinterpret_cast<const QRgb*>(image.constScanLine(y));
        const auto isSolid = [](QRgb pixel) { return qAlpha(pixel) != 0; };
        const QRgb* first = std::find_if(row, row + image.width(), isSolid);
        if (first == row + image.width()) continue;
        const auto last = std::find_if(std::reverse_iterator(row + image.width()), std::reverse_iterator(row), isSolid);
        part |= QRect(QPoint(int(first - row), y), QPoint(int(last.base() - row) - 1, y));
    }
    return part;
}

void trim(Item& item)
{
    const QRect part = solidPart(item.image).adjusted(-kMargin, -kMargin, kMargin, kMargin);
    item.image = item.image.copy(part);
    item.pivot -= part.topLeft();
}

void readSheet(const QFileInfo& list, std::vector<Item>& items);

void readFolder(const QDir& folder, std::vector<Item>& items)
{
    for (const QFileInfo& file : folder.entryInfoList({"*.json"}, QDir::Files, QDir::Name))
        if (file.fileName() != "sprites.json") readSheet(file, items);
    QFile notes(folder.filePath("sprites.json"));
    const QJsonObject entries =
        notes.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(notes.readAll()).object() : QJsonObject();
    for (auto it = entries.begin(); it != entries.end(); ++it)
        if (it.key() != "*" && !QFile::exists(folder.filePath(it.key() + ".png")))
            qFatal("%s has no picture %s", qPrintable(folder.path()), qPrintable(it.key()));
    for (const QFileInfo& file : folder.entryInfoList({"*.png"}, QDir::Files, QDir::Name)) {
        const QString name = file.completeBaseName();
        if (folder.exists(name + ".json")) continue;
        const QJsonObject note = entries[entries.contains(name) ? name : "*"].toObject();
        if (note["kind"] == "cloth") continue;
        Item item{folder.dirName(),
                  name,
                  note["kind"] == "tile",
                  QImage(file.filePath()).convertToFormat(QImage::Format_ARGB32),
                  {note["pivot"][0].toInt(), note["pivot"][1].toInt()},
                  note["size"].toInt(),
                  1,
                  note["points"].toObject()};
        if (note.isEmpty() || item.image.isNull())
            qFatal("%s: not in sprites.json, or not a picture", qPrintable(file.filePath()));
        if (!item.isTile) trim(item);
        items.push_back(std::move(item));
    }
}

void readSheet(const QFileInfo& list, std::vector<Item>& items)
{
    QFile file(list.filePath());
    const QJsonObject sheet =
        file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object() : QJsonObject();
    const QImage all =
        QImage(list.dir().filePath(list.completeBaseName() + ".png")).convertToFormat(QImage::Format_ARGB32);
    const QJsonObject sprites = sheet["sprites"].toObject();
    if (all.isNull() || sprites.isEmpty())
        qFatal("%s: no sheet, or its picture is missing", qPrintable(list.filePath()));
    for (auto it = sprites.begin(); it != sprites.end(); ++it) {
        const auto number = [&](int i) { return it.value()[i].toInt(); };
        items.push_back({list.dir().dirName(),
                         it.key(),
                         false,
                         all.copy(number(0), number(1), number(2), number(3)),
                         {number(4), number(5)},
                         0,
                         sheet["pixelsPerUnit"].toDouble(1),
                         {}});
        trim(items.back());
    }
}

void readIcons(const QDir& folder, const QString& collection, int pixels, std::vector<Item>& items)
{
    constexpr int kNumberedSize = 62;  // from which on names contain the size
    for (const QFileInfo& file : folder.entryInfoList({"*.svg"}, QDir::Files, QDir::Name)) {
        QImage image(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QSvgRenderer picture(file.filePath());
        QPainter painter(&image);
        picture.render(&painter);
        painter.end();
        const QString name = file.completeBaseName() + (pixels >= kNumberedSize ? QString("_%1").arg(pixels) : "");
        items.push_back({collection,
                         name,
                         false,
                         image.convertToFormat(QImage::Format_ARGB32),
                         {pixels / 2, pixels / 2},
                         0,
                         1,
                         {}});
        if (!solidPart(items.back().image).isEmpty()) trim(items.back());
    }
}

// Returns the pixel that continues a tile outside of its diamond: the nearest one inside.
QPoint nearestInTile(const Item& item, QPoint position)
{
    const double reach = 16 * item.size - 0.25;
    const double horizontal = (position.x() + 0.5 - item.pivot.x() - 32 * (item.size - 1)) / 2;
    const double vertical = item.pivot.y() - 16 - position.y() - 0.5;
    const double a = std::clamp(horizontal + vertical, -reach, reach);
    const double b = std::clamp(horizontal - vertical, -reach, reach);
    return position + QPoint(int(std::lround(a + b - 2 * horizontal)), int(std::lround(vertical - (a - b) / 2)));
}

// Assigns the items to blocks. The first block contains the small ones in rows, highest first.
std::vector<Block> place(std::vector<Item>& items)
{
    std::stable_sort(items.begin(), items.end(),
                     [](const Item& a, const Item& b) { return a.image.height() > b.image.height(); });
    std::vector<Block> blocks(1);
    QHash<QByteArray, const Item*> packedItems;
    QPoint next;
    int row = 0;
    for (Item& item : items) {
        const QByteArrayView bits(item.image.constBits(), item.image.sizeInBytes());
        const Item*& original = packedItems[QCryptographicHash::hash(bits.toByteArray(), QCryptographicHash::Md5) +
                                            QByteArray::number(item.image.width()) + (item.isTile ? "tile" : "")];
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
        if (next.x() + size.width() > kWidth) {
            next = {0, next.y() + row};
            row = 0;
        }
        item.position += next;
        next.rx() += size.width();
        row = std::max(row, size.height());
        blocks[0].items.push_back(&item);
        blocks[0].size = {kWidth, next.y() + row};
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
            for (int x = -reach; x < item->image.width() + reach; ++x)
                if (const QPoint from = item->isTile ? nearestInTile(*item, {x, y}) : QPoint(x, y);
                    item->image.valid(from))
                    row[x] = item->image.pixel(from);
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
        if (parts.size() == 3) {
            readIcons(QDir(source.filePath()), parts[1], parts[2].toInt(), items);
            continue;
        }
        source.isDir() ? readFolder(QDir(source.filePath()), items) : readSheet(source, items);
    }

    const QFileInfo out(argv[1]);
    QDir().mkpath(out.path());
    // QSaveFile replaces the file, so that a running game keeps its old one.
    QSaveFile pack(out.dir().filePath(out.completeBaseName() + ".pack"));
    if (!pack.open(QIODevice::WriteOnly)) qFatal("cannot write %s", qPrintable(pack.fileName()));
    QJsonArray blocks;
    for (const Block& block : place(items)) {
        const qint64 start = pack.pos();
        // 80: fast compression rather than a small file.
        if (!block.size.isEmpty() && !draw(block).save(&pack, "PNG", 80))
            qFatal("cannot write %s", qPrintable(pack.fileName()));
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
    if (!file.open(QIODevice::WriteOnly) || file.write(text) != text.size() || !pack.commit() || !file.commit())
        qFatal("cannot write %s", argv[1]);
    std::printf("%zu pictures in %d blocks\n", items.size(), int(blocks.size()));
}
