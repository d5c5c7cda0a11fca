#include "engine/map/MapLayer.h"

#include <future>

namespace engine {

std::shared_ptr<Texture> loadInBackground(std::function<QImage()> read)
{
    const auto firstResult = std::make_shared<std::future<QImage>>(std::async(std::launch::async, read));
    const auto load = [read = std::move(read), firstResult] {
        const bool isFirstCall = firstResult->valid();
        return isFirstCall ? firstResult->get() : read();
    };
    return std::make_shared<Texture>(Texture{load});
}

std::shared_ptr<Texture> loadInBackground(const QString& file)
{
    return loadInBackground([file] { return QImage(file).convertToFormat(QImage::Format_ARGB32_Premultiplied); });
}

TexturesPtr loadRepeatingTexture(const QString& file)
{
    const auto texture = loadInBackground(file);
    texture->repeats = true;
    return listOf(texture);
}

void MapLayer::addOnGround(QVector3D middle, QVector3D across, QVector3D along, Shape shape, quint32 tint)
{
    const auto corner = [&](float u, float v) {
        const QVector3D point = middle + across * u - along * v;
        return Corner{point.x(), point.y(), point.z(), 0, 0, u, v, tint, quint32(shape)};
    };
    quad(corner(-1, -1), corner(1, -1), corner(-1, 1), corner(1, 1));
}

void MapLayer::addFacingCamera(QVector3D position, QRectF box, Shape shape, quint32 tint)
{
    const auto corner = [&](double right, double up, float u, float v) {
        return Corner{position.x(), position.y(), position.z(), float(right), float(up), u, v, tint, quint32(shape)};
    };
    // y points up, so bottom() is the upper edge.
    quad(corner(box.left(), box.bottom(), -1, -1), corner(box.right(), box.bottom(), 1, -1),
         corner(box.left(), box.top(), -1, 1), corner(box.right(), box.top(), 1, 1));
}

void MapLayer::line(QVector3D from, QVector3D to, double width, quint32 tint)
{
    const QVector3D halfLength = (to - from) / 2;
    const QVector3D halfWidth = QVector3D(-halfLength.y(), halfLength.x(), 0).normalized() * (width / 2);
    addOnGround((from + to) / 2, halfLength, halfWidth, Shape::Line, tint);
}

void MapLayer::outline(QRectF area, double width, quint32 tint)
{
    const QVector3D corners[] = {QVector3D(area.topLeft()), QVector3D(area.topRight()), QVector3D(area.bottomRight()),
                                 QVector3D(area.bottomLeft())};
    for (int i = 0; i < 4; ++i) line(corners[i], corners[(i + 1) % 4], width, tint);
}

}
