#include "engine/map/Picture.h"

#include "engine/AssetFile.h"
#include "engine/map/AtlasPage.h"

#include <QJsonObject>

namespace engine {

bool Picture::isSolidAt(QPointF point) const
{
    if (!box.contains(point)) return false;
    if (!page) return true;
    // The names are those of a flat tile, a diamond. An upright picture is a rectangle, with its top left, top right,
    // bottom left and bottom right corners in this order. The formulas fit both: u depends only on x, and v only on y.
    const auto& [top, right, left, bottom] = corners;
    const double u = left.u + (right.u - left.u) * (point.x() - left.x) / (right.x - left.x);
    const double v = top.v + (bottom.v - top.v) * (point.y() - top.y) / (bottom.y - top.y);
    return page->isSolidAt({int(u * AtlasPage::kWidth), int(v * page->maxHeight)});
}

Picture cutOut(QRectF area, QPointF pivot, double pixelsPerUnit, QSize page, quint32 texture)
{
    const auto corner = [&](QPointF pixel) {
        return Picture::Point{.x = float((pixel.x() - pivot.x()) / pixelsPerUnit),
                              .y = float((pivot.y() - pixel.y()) / pixelsPerUnit),
                              .u = float(pixel.x() / page.width()),
                              .v = float(pixel.y() / page.height())};
    };
    Picture picture{.corners = {corner(area.topLeft()), corner(area.topRight()), corner(area.bottomLeft()),
                                corner(area.bottomRight())},
                    .texture = texture};
    const Picture::Point& first = picture.corners[0];
    const Picture::Point& last = picture.corners[3];
    picture.box = QRectF(QPointF(first.x, last.y), QPointF(last.x, first.y));
    return picture;
}

void cutOutAll(std::string_view index, QSize page, quint32 texture,
               const std::function<void(const std::string& name, const Picture& picture, QRectF area)>& visit)
{
    const QJsonObject sheet = assetJson(index);
    const QJsonObject sprites = sheet["sprites"].toObject();
    for (auto sprite = sprites.begin(); sprite != sprites.end(); ++sprite) {
        const QJsonValue box = sprite.value();
        const QRectF area = areaOf(box);
        const QPointF pivot = area.topLeft() + QPointF(box[4].toInt(), box[5].toInt());
        visit(sprite.key().toStdString(), cutOut(area, pivot, sheet["pixelsPerUnit"].toDouble(1), page, texture), area);
    }
}

QPolygonF footprint(int size)
{
    if (size < 1) return {};
    constexpr double kHalfWidth = kTileWidth / 2;
    constexpr double kHalfHeight = kTileHeight / 2;
    const QPointF top(kHalfWidth * (size - 1), kHalfHeight * (size + 1));
    const QPointF right(kHalfWidth * (2 * size - 1), kHalfHeight);
    const QPointF bottom(kHalfWidth * (size - 1), -kHalfHeight * (size - 1));
    const QPointF left(-kHalfWidth, kHalfHeight);
    return QPolygonF({top, right, bottom, left});
}

void addPicture(MapLayer& layer, const Picture& picture, QVector3D foot, quint32 tint, double scale, QPointF offset)
{
    for (const Picture::Point& p : picture.corners)
        layer.corners.push_back({foot.x(), foot.y(), foot.z(), float(offset.x() + p.x * scale),
                                 float(offset.y() + p.y * scale), p.u, p.v, tint, picture.texture});
}

void addShadow(MapLayer& layer, const Picture& picture, QVector3D foot, QVector3D right, QVector3D ahead, double alpha,
               double scale)
{
    const QVector3D shadowOfUnit = right * 0.86f + ahead * 0.42f;  // of one unit of the picture's height
    const quint32 black = tint(Qt::black, alpha);
    for (const Picture::Point& p : picture.corners) {
        const QVector3D ground = foot + (right * p.x + shadowOfUnit * p.y) * scale;
        layer.corners.push_back({ground.x(), ground.y(), 0, 0, 0, p.u, p.v, black, picture.texture});
    }
}

}
