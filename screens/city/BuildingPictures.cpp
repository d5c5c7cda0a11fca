/*
 * Composes pictures of buildings from sprite pieces. requestImage() splits the ID into type, rank
 * and state and looks in the cache; on a miss, draw() loads each piece with loadPart(), places it
 * relative to the first one, paints them all and crops the result. Full pictures and their scaled
 * copies share one cache under different keys.
 */
#include "screens/city/BuildingPictures.h"

#include "base/Enum.h"
#include "client/city/pages/BuildingPicture.h"
#include "engine/AssetFile.h"
#include "engine/SolidPart.h"
#include "ui/Pictures.h"
#include "ui/Text.h"

#include <QJsonObject>
#include <QPainter>

using engine::pointOf;

BuildingPictures::BuildingPictures() : QQuickImageProvider(Image) {}

BuildingPictures::Part BuildingPictures::loadPart(const SpritePiece& piece)
{
    const std::string folder = "sprites/" + wordOf(piece.sprite.collection) + "/";
    // An empty object means that the collection's details haven't been read yet; the reference
    // stores them for later pieces.
    QJsonObject& sprites = m_spriteDetails[toInt(piece.sprite.collection)];
    if (sprites.isEmpty()) sprites = engine::assetJson(folder + "sprites.json");
    const ui::Text name = piece.sprite.spriteName;
    // All sprites without an entry of their own share the one called "*".
    const QJsonObject details = sprites[sprites.contains(name) ? name : "*"].toObject();
    Part part{QImage(engine::assetFile(folder + piece.sprite.spriteName + ".png")), pointOf(details["pivot"])};
    const QJsonObject points = details["points"].toObject();
    for (const QString& point : points.keys()) part.points[point] = pointOf(points[point]);
    return part;
}

QImage BuildingPictures::draw(int type, int rank, int state)
{
    struct Placed {
        QImage image;
        QRectF area;
    };
    std::vector<Placed> parts;
    QRectF bounds;
    QHash<QString, QPointF> points;
    for (const SpritePiece& piece : picturePieces(buildingTypes(type), rank, state)) {
        if (piece.sprite.collection == SpriteCollection::ResourceIcons62)
            continue;  // only the map shows the sign of a wharf's goods
        const Part part = loadPart(piece);
        // A piece without an image is left out before the next line, so the attachment points come
        // from the first piece that did load.
        if (part.image.isNull()) continue;
        if (parts.empty()) points = part.points;  // the other parts are attached to the first one
        QPointF offset(piece.x, piece.y);
        const QString pointName = piece.point;
        if (!pointName.isEmpty()) {
            // A piece that asks for a point the first one lacks has no known place, so it is
            // skipped and not drawn at the origin.
            if (!points.contains(pointName)) continue;
            offset += points[pointName];
        }
        // The offset's y axis points up, the image's points down.
        const QPointF corner = QPointF(offset.x(), -offset.y()) - part.pivot * piece.scale;
        // With offset (10, 30), pivot (20, 40) and scale 0.5, the corner is (10, -30) - (10, 20) =
        // (0, -50). An image of 60 x 80 then covers 30 x 40 from there.
        parts.push_back({part.image, {corner, QSizeF(part.image.size()) * piece.scale}});
        bounds |= parts.back().area;
    }
    if (parts.empty()) return ui::emptyPicture({1, 1});
    // The aligned rectangle is rounded outwards, so parts at fractional positions aren't cut off
    // at the edge.
    QImage image = ui::emptyPicture(bounds.toAlignedRect().size());
    QPainter painter(&image);
    painter.setRenderHint(QPainter::SmoothPixmapTransform);
    // Corners can be negative; the shift puts the top left of all parts at (0, 0). Later pieces
    // cover earlier ones.
    for (const Placed& part : parts) painter.drawImage(part.area.translated(-bounds.topLeft()), part.image);
    painter.end();
    constexpr int kHardlyVisible = 8;  // alpha; soft edges don't count
    return image.copy(engine::solidPart(image, kHardlyVisible));
}

QImage BuildingPictures::requestImage(const QString& id, QSize* size, const QSize& requested)
{
    QImage image = ui::cached(m_cache, id, [&] {
        const QStringList parts = id.split('/');
        // A part missing from the ID counts as 0, so TYPE/RANK is drawn with state 0.
        return draw(parts.value(0).toInt(), parts.value(1).toInt(), parts.value(2).toInt());
    });
    // A side that isn't requested sets no limit. A picture of 200 x 300 asked for at 100 x 0 gets
    // the limit 100 x 300 and, with its proportions kept, becomes 100 x 150.
    const QSize maxSize(requested.width() > 0 ? requested.width() : image.width(),
                        requested.height() > 0 ? requested.height() : image.height());
    // Only scaled down: a larger copy would cost memory, and the item can stretch the image itself.
    if (image.width() > maxSize.width() || image.height() > maxSize.height())
        image = ui::cached(m_cache, QString("%1#%2x%3").arg(id).arg(maxSize.width()).arg(maxSize.height()),
                           [&] { return image.scaled(maxSize, Qt::KeepAspectRatio, Qt::SmoothTransformation); });
    *size = image.size();
    return image;
}
