#pragma once

#include "engine/map/MapLayer.h"

#include <QHash>
#include <QPolygonF>

#include <array>
#include <functional>
#include <memory>
#include <string>

namespace engine {

class AtlasPage;

/// A sprite's picture, which is a part of a texture. Positions are relative to its pivot, in world units with y up.
struct Picture {
    struct Point {
        float x = 0;
        float y = 0;
        float u = 0;
        float v = 0;
    };

    QString name;
    std::array<Point, 4> corners;    // top left, top right, bottom left, bottom right
    quint32 texture = 0;             // index of the texture in the sheets' list
    QRectF box;                      // bounds of the corners; top() is the lower edge
    bool isFlat = false;             // lies on the ground, so that nothing can stand behind it
    QPolygonF ground;                // outline of its tiles, if it has any
    QHash<QString, QPointF> points;  // points at which other pictures are attached, by name
    std::shared_ptr<const AtlasPage> page;

    bool isSolidAt(QPointF point) const;
};
using PicturePtr = std::shared_ptr<const Picture>;

/// Returns the picture in this area of a page, standing on the point `pivot`; both are in pixels of the page.
Picture cutOut(QRectF area, QPointF pivot, double pixelsPerUnit, QSize page, quint32 texture);
/// Does so for each picture of a sheet. `index` is an asset that lists them by name: x, y, width, height, pivot x, y.
void cutOutAll(std::string_view index, QSize page, quint32 texture,
               const std::function<void(const std::string& name, const Picture& picture, QRectF area)>& visit);

/// The size of a tile in units.
constexpr int kTileWidth = 64;
constexpr int kTileHeight = 32;
/// Returns the outline of `size` x `size` tiles: a diamond with its left corner at (-32, 16). The bottom corner of its
/// leftmost tile is at (0, 0).
QPolygonF footprint(int size);

// The functions below are for views that write their layers in each frame instead of keeping Sprites.

/// Adds a picture that stands at this point, or that is shifted from it on the screen by `offset`, in units.
void addPicture(MapLayer& layer, const Picture& picture, QVector3D foot, quint32 tint = kUntinted, double scale = 1,
                QPointF offset = {});
/// Adds a picture's shadow, which is the same outline on the ground. `right` and `ahead` are the camera's.
void addShadow(MapLayer& layer, const Picture& picture, QVector3D foot, QVector3D right, QVector3D ahead, double alpha,
               double scale);

}
