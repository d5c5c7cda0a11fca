#pragma once
#include "engine/map/MapLayer.h"

#include <QHash>
#include <QPolygonF>

#include <array>
#include <memory>

namespace engine {

class AtlasPage;

/// One sprite: a part of an atlas page. Positions are relative to its pivot, in world units with y up.
struct Picture {
    struct Point {
        float x = 0, y = 0, u = 0, v = 0;
    };

    QString name;
    std::array<Point, 4> corners;    // top left, top right, bottom left, bottom right
    quint32 texture = 0;             // place in the sheets' list
    QRectF box;                      // around the corners; top() is its lower edge
    bool isFlat = false;             // lies on the ground: nothing stands behind it
    QPolygonF ground;                // the tiles it stands on, if it has any
    QHash<QString, QPointF> points;  // attach points
    std::shared_ptr<const AtlasPage> page;

    bool isSolidAt(QPointF at) const;
};
using PicturePtr = std::shared_ptr<const Picture>;

/// What a page shows in `place`, standing on the point `pivot`; both in pixels of the page.
Picture cutOut(QRectF place, QPointF pivot, double pixelsPerUnit, QSize page, quint32 texture);

/// The diamond that n x n tiles of 64 x 32 cover, seen from the bottom corner of the leftmost one.
QPolygonF footprint(int n);

// For views that fill their layers anew each frame instead of keeping Sprites.
/// The picture upright on the point `at`.
void stand(MapLayer& layer, const Picture& picture, QVector3D at, quint32 tint = 0xffffffff, double scale = 1);
/// Its shadow: the same outline laid on the ground. `right` and `ahead` are the camera's.
void shade(MapLayer& layer, const Picture& picture, QVector3D at, QVector3D right, QVector3D ahead, double alpha,
           double scale = 1);

}
