#pragma once
#include <QMatrix4x4>
#include <QRect>
#include <QVector3D>

namespace engine {

class MapCamera;

/// How one frame sees the map, in dots of the screen. The map is divided into squares, which stay with it while it is
/// panned: what was drawn once is then shown in another place.
struct MapSight {
    static constexpr int kSquare = 64;  // dots; a software renderer works in blocks of this size

    MapSight() = default;
    MapSight(const MapCamera& camera, double dotsPerPixel);

    QMatrix4x4 matrix;    // from the world to the map's own dots
    QVector3D right, up;  // of the camera
    QPoint corner;        // the map's dot in the screen's upper left corner
    QSizeF size;          // of the screen
    QRect squares;        // those in view

    static QPoint squareOf(QPointF dot);
    int count() const { return squares.width() * squares.height(); }
    QPoint square(int i) const { return squares.topLeft() + QPoint(i % squares.width(), i / squares.width()); }
};

}
