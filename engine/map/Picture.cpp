#include "engine/map/Picture.h"

#include "engine/map/AtlasPage.h"

namespace engine {

bool Picture::isSolidAt(QPointF at) const
{
    if (!box.contains(at)) return false;
    if (!page) return true;
    const auto& [top, right, left, bottom] = corners;  // also correct for a flat diamond
    const double u = left.u + (right.u - left.u) * (at.x() - left.x) / (right.x - left.x);
    const double v = top.v + (bottom.v - top.v) * (at.y() - top.y) / (bottom.y - top.y);
    return page->isSolidAt({int(u * AtlasPage::kWidth), int(v * page->highest)});
}

Picture cutOut(QRectF place, QPointF pivot, double pixelsPerUnit, QSize page, quint32 texture)
{
    const auto corner = [&](QPointF at) {
        return Picture::Point{float((at.x() - pivot.x()) / pixelsPerUnit), float((pivot.y() - at.y()) / pixelsPerUnit),
                              float(at.x() / page.width()), float(at.y() / page.height())};
    };
    Picture picture{.corners = {corner(place.topLeft()), corner(place.topRight()), corner(place.bottomLeft()),
                                corner(place.bottomRight())},
                    .texture = texture};
    const Picture::Point& first = picture.corners[0];
    const Picture::Point& last = picture.corners[3];
    picture.box = QRectF(QPointF(first.x, last.y), QPointF(last.x, first.y));
    return picture;
}

QPolygonF footprint(int n)
{
    if (n <= 0) return {};
    const double half = 16 * n;
    const double low = -16 * (n - 1);
    return QPolygonF(
        {{32. * (n - 1), low + 2 * half}, {64. * n - 32, low + half}, {32. * (n - 1), low}, {-32, low + half}});
}

void addPicture(MapLayer& layer, const Picture& picture, QVector3D at, quint32 tint, double scale)
{
    for (const Picture::Point& p : picture.corners)
        layer.corners.push_back(
            {at.x(), at.y(), at.z(), float(p.x * scale), float(p.y * scale), p.u, p.v, tint, picture.texture});
}

void addShadow(MapLayer& layer, const Picture& picture, QVector3D at, QVector3D right, QVector3D ahead, double alpha,
               double scale)
{
    const QVector3D fall = right * .86f + ahead * .42f;  // shadow of one unit of the picture's height
    const quint32 dark = quint32(alpha * 255) << 24;
    for (const Picture::Point& p : picture.corners) {
        const QVector3D g = at + (right * p.x + fall * p.y) * scale;
        layer.corners.push_back({g.x(), g.y(), 0, 0, 0, p.u, p.v, dark, picture.texture});
    }
}

}
