// packsprites OUT.json FOLDER|SHEET.json|FOLDER=COLLECTION@PIXELS...    packs sprites onto atlas pages, for
// engine::SpriteSheets.
//
// A folder is a collection of PNG pictures. Its sprites.json has an entry for each, or one named "*" for all the
// others:
//   size    of the footprint in tiles
//   pivot   [x, y] from the top left of the PNG
//   points  attach points, {"SmokePoint": [x, y]} from the pivot, y up
//   kind    "sprite" (default; trimmed), "tile" (a flat diamond that meets its neighbours), "cloth" (not packed: it
//   repeats)
//
// A sheet is a PNG with many pictures; the .json of the same name has their places as [x, y, width, height, pivot x,
// pivot y] under "sprites", and "pixelsPerUnit". Its collection is the folder's name; a folder may hold sheets, too.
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
#include <QSvgRenderer>
#include <algorithm>
#include <cmath>
#include <cstdio>
#include <map>

namespace {

constexpr int kPage = 8192;       // every desktop card can ...
constexpr int kPart = kPage / 2;  // ... and no picture crosses from one quarter to the next, for those that can't
constexpr int kStrip = 1024;      // height of the files that a page is written to
constexpr int kGap = 8;           // pixels between pictures: enough for three halvings, that is down to zoom 1/8
constexpr int kMargin = 2;        // clear pixels drawn around a trimmed picture, so that its edge stays soft

struct Item {
    QString collection, name;
    bool isTile = false;
    QImage image;
    QPoint pivot;  // from the top left of `image`
    int size = 0;
    double pixelsPerUnit = 1;
    QJsonObject points;
    QPoint at = {};
    int page = 0;
    QByteArray look = {};  // the same for equal pictures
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
        const auto n = [&](int i) { return it.value()[i].toInt(); };
        items.push_back({list.dir().dirName(),
                         it.key(),
                         false,
                         all.copy(n(0), n(1), n(2), n(3)),
                         {n(4), n(5)},
                         0,
                         sheet["pixelsPerUnit"].toDouble(1),
                         {}});
        trim(items.back());
    }
}

void readIcons(const QDir& folder, const QString& collection, int pixels, std::vector<Item>& items)
{
    for (const QFileInfo& file : folder.entryInfoList({"*.svg"}, QDir::Files, QDir::Name)) {
        QImage image(pixels, pixels, QImage::Format_ARGB32_Premultiplied);
        image.fill(Qt::transparent);
        QSvgRenderer picture(file.filePath());
        QPainter painter(&image);
        picture.render(&painter);
        painter.end();
        const QString name = file.completeBaseName() + (pixels >= 62 ? QString("_%1").arg(pixels) : "");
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

// The pixel that continues a tile outside of its diamond: the nearest one in it.
QPoint nearestInTile(const Item& item, QPoint at)
{
    const double reach = 16 * item.size - 0.25;
    const double across = (at.x() + 0.5 - item.pivot.x() - 32 * (item.size - 1)) / 2,
                 up = item.pivot.y() - 16 - at.y() - 0.5;
    const double a = std::clamp(across + up, -reach, reach), b = std::clamp(across - up, -reach, reach);
    return at + QPoint(int(std::lround(a + b - 2 * across)), int(std::lround(up - (a - b) / 2)));
}

// Rows of pictures of falling height, in one quarter of a page after the other, each as high as `limit`. Equal pictures
// are stored once. Answers the number of quarters.
int place(std::vector<Item>& items, int limit)
{
    QHash<QByteArray, const Item*> known;
    int part = 0, row = 0;
    QPoint next;
    for (Item& item : items) {
        const int edge = item.isTile ? kGap : kGap / 2;  // a tile goes on around itself
        const int width = item.image.width() + 2 * edge, height = item.image.height() + 2 * edge;
        if (std::max(width, height) > kPart) qFatal("%s: too large", qPrintable(item.name));
        const Item*& same = known[item.look];
        if (same) {
            item.at = same->at, item.page = same->page;
            continue;
        }
        same = &item;
        if (next.x() + width > kPart) next = {0, next.y() + row}, row = 0;
        if (next.y() + height > limit) next = {0, 0}, row = 0, ++part;
        item.at = next + QPoint(edge, edge) + QPoint(part % 2, part % 4 / 2) * kPart, item.page = part / 4;
        next.rx() += width;
        row = std::max(row, height);
    }
    return part + 1;
}

// On as few quarters as can be, and those as low as can be: a page costs the player its memory, empty or not. Answers
// the number of pages.
int place(std::vector<Item>& items)
{
    const auto isHigher = [](const Item& a, const Item& b) { return a.image.height() > b.image.height(); };
    std::stable_sort(items.begin(), items.end(), isHigher);
    for (Item& item : items) {
        const QByteArrayView bits(item.image.constBits(), item.image.sizeInBytes());
        item.look = QCryptographicHash::hash(bits.toByteArray(), QCryptographicHash::Md5) +
                    QByteArray::number(item.image.width()) + (item.isTile ? "tile" : "");
    }
    const int quarters = place(items, kPart);
    int low = std::min(kPart, (items.empty() ? 0 : items.front().image.height()) + 2 * kGap), high = kPart;
    while (low < high) {
        const int limit = (low + high) / 2;
        if (place(items, limit) <= quarters) high = limit;
        else low = limit + 1;
    }
    return (place(items, high) + 3) / 4;
}

QImage draw(const std::vector<Item>& items, int page)
{
    QRect used;
    for (const Item& item : items)
        if (item.page == page) used |= QRect(item.at, item.image.size()).adjusted(-kGap, -kGap, kGap, kGap);
    used &= QRect(0, 0, kPage, kPage);
    QImage atlas(used.bottomRight().x() + 1, used.bottomRight().y() + 1, QImage::Format_ARGB32);
    atlas.fill(Qt::transparent);
    for (const Item& item : items) {
        if (item.page != page) continue;
        const int reach = item.isTile ? kGap : 0;
        for (int y = -reach; y < item.image.height() + reach; ++y) {
            auto* row = reinterpret_cast<QRgb*>(atlas.scanLine(item.at.y() + y)) + item.at.x();
            for (int x = -reach; x < item.image.width() + reach; ++x)
                if (const QPoint from = item.isTile ? nearestInTile(item, {x, y}) : QPoint(x, y);
                    item.image.valid(from))
                    row[x] = item.image.pixel(from);
        }
    }
    return atlas;
}

}  // namespace

int main(int argc, char** argv)
{
    if (argc < 3) return std::puts("packsprites OUT.json FOLDER|SHEET.json..."), 2;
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
    QJsonArray pages;
    for (int page = 0, count = place(items); page < count; ++page) {
        const QImage atlas = draw(items, page);
        QJsonArray strips;  // so that they can be read side by side
        for (int y = 0; y < atlas.height(); y += kStrip) {
            strips.append(QString("%1-%2-%3.png").arg(out.completeBaseName()).arg(page).arg(y / kStrip));
            const QImage strip = atlas.copy(0, y, atlas.width(), std::min(kStrip, atlas.height() - y));
            if (!strip.save(out.dir().filePath(strips.last().toString()), nullptr, 80))  // 80: quick rather than small
                qFatal("cannot write %s", qPrintable(strips.last().toString()));
        }
        pages.append(QJsonObject{{"size", QJsonArray{atlas.width(), atlas.height()}}, {"strips", strips}});
    }
    std::map<QString, QJsonObject> collections;
    for (const Item& item : items)
        collections[item.collection][item.name] = QJsonObject{
            {"page", item.page},
            {"at", QJsonArray{item.at.x(), item.at.y(), item.image.width(), item.image.height()}},
            {"pivot", QJsonArray{item.pivot.x(), item.pivot.y()}},
            {"size", item.size},
            {"pixelsPerUnit", item.pixelsPerUnit},
            {"flat", item.isTile},
            {"points", item.points},
        };
    QJsonObject index;
    for (const auto& [name, entries] : collections) index[name] = entries;
    const QByteArray text =
        QJsonDocument({{"pages", pages}, {"strip", kStrip}, {"collections", index}}).toJson(QJsonDocument::Compact);
    QFile file(argv[1]);
    if (!file.open(QIODevice::WriteOnly) || file.write(text) != text.size()) qFatal("cannot write %s", argv[1]);
    std::printf("%zu pictures on %d pages\n", items.size(), int(pages.size()));
}
