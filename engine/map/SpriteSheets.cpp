#include "engine/map/SpriteSheets.h"

#include "base/Log.h"
#include "base/Resources.h"
#include "engine/AssetFile.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QJsonArray>
#include <QJsonObject>
#include <QOffscreenSurface>
#include <QOpenGLContext>
#include <QOpenGLFunctions>
#include <QPainter>
#include <QRegularExpression>

#include <algorithm>

namespace engine {
namespace {

constexpr int kMaxPageHeight = 8192;

/// Returns the greatest size of a texture. Old phones and some virtual machines support only 4,096.
int largestTexture()
{
    static const int kLargest = [] {
        QOffscreenSurface surface;
        surface.create();
        QOpenGLContext context;
        GLint size = kMaxPageHeight;
        if (context.create() && context.makeCurrent(&surface))
            context.functions()->glGetIntegerv(GL_MAX_TEXTURE_SIZE, &size);
        return std::min(size, kMaxPageHeight);
    }();
    return kLargest;
}

/// Draws a diamond, the shape of a tile, with the name of the missing picture.
void drawPlaceholder(QImage& page, const QRectF& area, const QString& name)
{
    QPainter painter(&page);
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(QColor(255, 0, 200, 170));
    painter.setPen(QPen(Qt::white, 2));
    const QPointF middle = area.center();
    painter.drawPolygon(QPolygonF({{middle.x(), area.top()},
                                   {area.right(), middle.y()},
                                   {middle.x(), area.bottom()},
                                   {area.left(), middle.y()}}));
    QFont font;
    font.setPixelSize(11);
    painter.setFont(font);
    painter.drawText(area, Qt::AlignCenter | Qt::TextWrapAnywhere, name);
}

}

SpriteSheets::SpriteSheets() : m_textures(std::make_shared<Textures>()), m_shared(m_textures) {}

QString SpriteSheets::indexFile(const QString& name)
{
    const QDir installed(Resources::programFolder() / "sprites");
    const QDir built(QCoreApplication::applicationDirPath() + "/../sprites");
    return (installed.exists() ? installed : built).filePath(name + ".json");
}

bool SpriteSheets::load(const QString& index)
{
    const QJsonObject sheet = readJson(index);
    m_packed = std::make_shared<QFile>(index.chopped(int(qstrlen(".json"))) + ".pack");
    for (const QJsonValue& block : sheet["blocks"].toArray())
        m_blocks.emplace_back().packed = {.start = block[0].toInteger(),
                                          .length = block[1].toInteger(),
                                          .size = {block[2].toInt(), block[3].toInt()}};
    if (m_blocks.empty() || !m_packed->open(QFile::ReadOnly)) {
        logError(index.toStdString() + " is no sprite sheet");
        return false;
    }
    const QJsonObject collections = sheet["collections"].toObject();
    for (auto collection = collections.begin(); collection != collections.end(); ++collection) {
        const QJsonObject entries = collection.value().toObject();
        for (auto picture = entries.begin(); picture != entries.end(); ++picture) {
            const QJsonValue json = picture.value();
            Entry& entry = m_entries[collection.key() + '/' + picture.key()];
            entry = {.block = json["block"].toInt(),
                     .area = areaOf(json["at"]),
                     .pivot = pointOf(json["pivot"]),
                     .tiles = json["size"].toInt(),
                     .pixelsPerUnit = json["pixelsPerUnit"].toDouble(1),
                     .isFlat = json["flat"].toBool(),
                     .points = {}};
            const QJsonObject points = json["points"].toObject();
            for (const QString& point : points.keys()) entry.points[point] = pointOf(points[point]);
        }
    }
    return true;
}

Picture SpriteSheets::pictureOf(const QString& name, const Entry& entry, const Block& block)
{
    const QRect area = entry.area.translated(block.position);
    const QPointF pivot = area.topLeft() + entry.pivot;
    const QSize pageSize(AtlasPage::kWidth, block.page->maxHeight);
    Picture picture = cutOut(area, pivot, entry.pixelsPerUnit, pageSize, block.texture);
    picture.name = name;
    picture.page = block.page;
    picture.ground = footprint(entry.tiles);
    // A tile gets exactly the corners of its diamond, so that there are no gaps between neighbours at any zoom. The
    // diamond is in units, which for tiles are the same as pixels.
    if (entry.isFlat) {
        picture.isFlat = true;
        constexpr int kOrder[] = {0, 1, 3, 2};  // the polygon's points go around, the quad's corners are in rows
        for (int i = 0; i < 4; ++i) {
            const QPointF corner = picture.ground[kOrder[i]];
            picture.corners[i] = {.x = float(corner.x()),
                                  .y = float(corner.y()),
                                  .u = float((pivot.x() + corner.x()) / pageSize.width()),
                                  .v = float((pivot.y() - corner.y()) / pageSize.height())};
        }
        picture.box = picture.ground.boundingRect();
    }
    for (auto point = entry.points.begin(); point != entry.points.end(); ++point)
        picture.points[point.key()] = point.value() / entry.pixelsPerUnit;
    return picture;
}

const SpriteSheets::Block& SpriteSheets::loadBlock(int number)
{
    Block& block = m_blocks.at(size_t(number));
    if (block.page) return block;
    std::optional<QPoint> position = m_page ? m_page->add(block.packed) : std::nullopt;
    if (!position) {
        m_page = std::make_shared<AtlasPage>(m_packed, largestTexture());
        m_texture = quint32(m_textures->size());
        m_textures->push_back(std::make_shared<Texture>(
            Texture{.load = [page = m_page] { return page->takePixels(); }, .maxHeight = m_page->maxHeight}));
        position = m_page->add(block.packed);
    }
    ++(*m_textures)[m_texture]->edition;
    block.page = m_page;
    block.texture = m_texture;
    block.position = position.value_or(QPoint());  // only a block larger than a whole page has no position
    return block;
}

PicturePtr SpriteSheets::picture(const QString& key)
{
    if (const auto cached = m_pictures.constFind(key); cached != m_pictures.constEnd()) return *cached;
    const auto entry = m_entries.constFind(key);
    if (entry == m_entries.constEnd()) return nullptr;
    return m_pictures[key] =
               std::make_shared<const Picture>(pictureOf(key.section('/', 1), *entry, loadBlock(entry->block)));
}

PicturePtr SpriteSheets::find(const QString& collection, const QString& name)
{
    const QString key = collection + '/' + name;
    if (PicturePtr found = picture(key)) return found;
    PicturePtr& picture = m_placeholders[key];
    if (!picture) {
        logWarning("There is no sprite " + key.toStdString());
        picture = makePlaceholder(name);
    }
    return picture;
}

std::vector<PicturePtr> SpriteSheets::frames(const QString& collection, const QString& start)
{
    std::vector<PicturePtr> found;
    for (auto entry = m_entries.begin(); entry != m_entries.end(); ++entry)
        if (entry.key().startsWith(collection + '/' + start)) found.push_back(picture(entry.key()));
    std::ranges::sort(found, {}, &Picture::name);
    return found;
}

PicturePtr SpriteSheets::makePlaceholder(const QString& name)
{
    // The page for placeholders and its cells, in pixels
    constexpr int kPageSize = 1024;
    constexpr int kCellWidth = 128;
    constexpr int kCellHeight = 64;
    constexpr int kColumns = kPageSize / kCellWidth;
    if (!m_placeholderPage) {
        m_placeholderPage = std::make_shared<QImage>(kPageSize, kPageSize, QImage::Format_RGBA8888_Premultiplied);
        m_placeholderPage->fill(Qt::transparent);
        m_placeholderTexture = quint32(m_textures->size());
        m_textures->push_back(std::make_shared<Texture>(Texture{[page = m_placeholderPage] { return page->copy(); }}));
    }
    const int index = int(m_placeholders.size()) - 1;  // find() has already added an entry for this name
    // If the page is full, further names share the last cell.
    const int cell = std::min(index, kColumns * kPageSize / kCellHeight - 1);
    const QRectF area(cell % kColumns * kCellWidth, cell / kColumns * kCellHeight, kCellWidth, kCellHeight);
    drawPlaceholder(*m_placeholderPage, area.adjusted(2, 2, -2, -2), name);
    ++(*m_textures)[m_placeholderTexture]->edition;

    const auto size = QRegularExpression("(\\d)x\\d").match(name);  // "temple_4x4"
    const QPolygonF ground = footprint(std::max(1, size.captured(1).toInt()));
    const QRectF box = ground.boundingRect();
    const double pixelsPerUnit = area.width() / box.width();
    const QPointF pivot(area.left() - box.left() * pixelsPerUnit, area.top() + box.bottom() * pixelsPerUnit);
    Picture picture = cutOut(area, pivot, pixelsPerUnit, {kPageSize, kPageSize}, m_placeholderTexture);
    picture.name = name;
    picture.ground = ground;
    return std::make_shared<const Picture>(std::move(picture));
}

}
