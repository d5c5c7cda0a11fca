#include "engine/map/SpriteSheets.h"

#include "engine/map/AtlasPage.h"

#include <QCoreApplication>
#include <QDir>
#include <QFile>
#include <QFileInfo>
#include <QImageReader>
#include <QJsonArray>
#include <QJsonDocument>
#include <QJsonObject>
#include <QLoggingCategory>
#include <QOffscreenSurface>
#include <QOpenGLContext>
#include <QOpenGLFunctions>
#include <QPainter>
#include <QRegularExpression>
#include <algorithm>

Q_LOGGING_CATEGORY(sprites, "engine.sprites")

namespace engine {
namespace {

constexpr int kWholePage = 8192;  // as packed; cards that take less get it in quarters, which no picture crosses

// Old phones and some virtual machines stop at 4,096.
int largestTexture()
{
    static const int largest = [] {
        QOffscreenSurface surface;
        surface.create();
        QOpenGLContext context;
        GLint size = kWholePage;
        if (context.create() && context.makeCurrent(&surface))
            context.functions()->glGetIntegerv(GL_MAX_TEXTURE_SIZE, &size);
        return size;
    }();
    return largest;
}

QPointF point(const QJsonValue& pair) { return {pair[0].toDouble(), pair[1].toDouble()}; }

// What became one texture: a page or a quarter of it.
struct Part {
    std::shared_ptr<AtlasPage> page;
    quint32 texture;
};

PicturePtr read(const QString& name, const QJsonObject& entry, const Part& part)
{
    const QRect place = part.page->place;
    const QPointF corner = point(entry["at"]) - place.topLeft(), pivot = corner + point(entry["pivot"]);
    const double left = corner.x() - pivot.x(), top = pivot.y() - corner.y();
    const double right = left + entry["at"][2].toDouble(), low = top - entry["at"][3].toDouble();
    const double unit = 1 / entry["pixelsPerUnit"].toDouble(1);
    const auto put = [&](double x, double y) {
        return Picture::Point{float(x * unit), float(y * unit), float((pivot.x() + x) / place.width()),
                              float((pivot.y() - y) / place.height())};
    };
    Picture picture;
    picture.name = name;
    picture.texture = part.texture;
    picture.page = part.page;
    picture.ground = footprint(entry["size"].toInt());
    picture.corners = {put(left, top), put(right, top), put(left, low), put(right, low)};
    picture.box = QRectF(left * unit, low * unit, (right - left) * unit, (top - low) * unit);
    if (entry["flat"].toBool()) {  // exactly its diamond, so that neighbours meet without a seam at any zoom
        picture.isFlat = true;
        const int order[] = {0, 1, 3, 2};  // a polygon goes round, a quad from row to row
        for (int i = 0; i < 4; ++i)
            picture.corners[i] = put(picture.ground[order[i]].x(), picture.ground[order[i]].y());
        picture.box = picture.ground.boundingRect();
    }
    const QJsonObject points = entry["points"].toObject();
    for (auto it = points.begin(); it != points.end(); ++it) picture.points[it.key()] = point(it.value()) * unit;
    return std::make_shared<const Picture>(std::move(picture));
}

}  // namespace

SpriteSheets::SpriteSheets() : m_textures(std::make_shared<Textures>()), m_shared(m_textures) {}

QString SpriteSheets::packed(const QString& name)
{
    const QDir program(QCoreApplication::applicationDirPath());
    const QString installed = program.filePath("../share/pomerium/sprites/" + name + ".json");
    return QFile::exists(installed) ? installed : program.filePath("../sprites/" + name + ".json");
}

bool SpriteSheets::load(const QString& index)
{
    QImageReader::setAllocationLimit(512);  // MB; Qt refuses pictures above 128, a full page has 256
    QFile file(index);
    const QJsonObject sheet =
        file.open(QIODevice::ReadOnly) ? QJsonDocument::fromJson(file.readAll()).object() : QJsonObject();
    std::vector<std::vector<Part>> pages;
    for (const QJsonValue& page : sheet["pages"].toArray()) {
        QStringList strips;
        for (const QJsonValue& name : page["strips"].toArray()) {
            strips.append(QFileInfo(index).dir().filePath(name.toString()));
            if (QFile::exists(strips.last())) continue;
            qCCritical(sprites, "%s is missing", qPrintable(strips.last()));
            return false;
        }
        const QRect whole(0, 0, page["size"][0].toInt(), page["size"][1].toInt());
        const int step = std::max(whole.width(), whole.height()) <= largestTexture() ? kWholePage : kWholePage / 2;
        auto& parts = pages.emplace_back();
        for (int y = 0; y < whole.height(); y += step)
            for (int x = 0; x < whole.width(); x += step) {
                const QRect place = QRect(x, y, step, step) & whole;
                parts.push_back(
                    {std::make_shared<AtlasPage>(strips, sheet["strip"].toInt(), place), quint32(m_textures->size())});
                const auto load = [page = parts.back().page] { return page->takePixels(); };
                m_textures->push_back(std::make_shared<Texture>(Texture{load}));
            }
    }
    if (pages.empty()) {
        qCCritical(sprites, "%s is no sprite sheet", qPrintable(index));
        return false;
    }
    const QJsonObject collections = sheet["collections"].toObject();
    for (auto collection = collections.begin(); collection != collections.end(); ++collection) {
        const QJsonObject entries = collection.value().toObject();
        for (auto it = entries.begin(); it != entries.end(); ++it) {
            const QJsonObject entry = it.value().toObject();
            const QPoint corner(entry["at"][0].toInt(), entry["at"][1].toInt());
            for (const Part& part : pages.at(entry["page"].toInt()))
                if (part.page->place.contains(corner))
                    m_pictures[collection.key() + '/' + it.key()] = read(it.key(), entry, part);
        }
    }
    return true;
}

PicturePtr SpriteSheets::find(const QString& collection, const QString& name)
{
    const QString key = collection + '/' + name;
    if (const auto it = m_pictures.constFind(key); it != m_pictures.constEnd()) return *it;
    PicturePtr& picture = m_standIns[key];
    if (!picture) {
        qCWarning(sprites, "no sprite %s", qPrintable(key));
        picture = standIn(name);
    }
    return picture;
}

std::vector<PicturePtr> SpriteSheets::frames(const QString& collection, const QString& start) const
{
    std::vector<PicturePtr> found;
    for (auto it = m_pictures.begin(); it != m_pictures.end(); ++it)
        if (it.key().startsWith(collection + '/' + start)) found.push_back(*it);
    std::sort(found.begin(), found.end(), [](const auto& a, const auto& b) { return a->name < b->name; });
    return found;
}

std::vector<PicturePtr> SpriteSheets::sides(const QString& collection, const QString& name)
{
    std::vector<PicturePtr> found;
    for (QString side = name + "_v0"; has(collection, side); side = name + QString("_v%1").arg(found.size()))
        found.push_back(find(collection, side));
    return found.empty() ? std::vector{find(collection, name)} : found;
}

PicturePtr SpriteSheets::standIn(const QString& name)
{
    constexpr int kSize = 1024, kWidth = 128, kHeight = 64, kColumns = kSize / kWidth;  // of the page and its cells
    if (!m_standInPage) {
        m_standInPage = std::make_shared<QImage>(kSize, kSize, QImage::Format_RGBA8888_Premultiplied);
        m_standInPage->fill(Qt::transparent);
        m_standInTexture = quint32(m_textures->size());
        m_textures->push_back(std::make_shared<Texture>(Texture{[page = m_standInPage] { return page->copy(); }}));
    }
    const int cell =
        std::min(int(m_standIns.size()) - 1, kColumns * kSize / kHeight - 1);  // the last ones share a label
    const QRectF part(cell % kColumns * kWidth, cell / kColumns * kHeight, kWidth, kHeight),
        inner = part.adjusted(2, 2, -2, -2);
    QPainter painter(m_standInPage.get());
    painter.setRenderHint(QPainter::Antialiasing);
    painter.setBrush(QColor(255, 0, 200, 170));
    painter.setPen(QPen(Qt::white, 2));
    const double x = inner.center().x(), y = inner.center().y();
    painter.drawPolygon(QPolygonF({{x, inner.top()}, {inner.right(), y}, {x, inner.bottom()}, {inner.left(), y}}));
    QFont font;
    font.setPixelSize(11);
    painter.setFont(font);
    painter.drawText(inner, Qt::AlignCenter | Qt::TextWrapAnywhere, name);
    ++(*m_textures)[m_standInTexture]->edition;

    const auto digits = QRegularExpression("(\\d)x\\d").match(name);
    Picture picture;
    picture.name = name;
    picture.texture = m_standInTexture;
    picture.ground = footprint(digits.hasMatch() ? digits.captured(1).toInt() : 1);
    picture.box = picture.ground.boundingRect();
    const QRectF &box = picture.box, at(part.topLeft() / kSize, part.size() / kSize);
    const auto put = [](double x, double y, double u, double v) {
        return Picture::Point{float(x), float(y), float(u), float(v)};
    };
    picture.corners = {
        put(box.left(), box.bottom(), at.left(), at.top()), put(box.right(), box.bottom(), at.right(), at.top()),
        put(box.left(), box.top(), at.left(), at.bottom()), put(box.right(), box.top(), at.right(), at.bottom())};
    return std::make_shared<const Picture>(std::move(picture));
}

}  // namespace engine
