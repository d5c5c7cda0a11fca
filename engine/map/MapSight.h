#pragma once

#include <QMatrix4x4>
#include <QRect>
#include <QVector3D>

namespace engine {

class MapCamera;

/// The view of one frame, in pixels of the screen. The map is divided into squares, which move with it while it is
/// dragged, so that their pictures can be used again at another place.
struct MapSight {
    static constexpr int kSquare = 64;  // pixels; software renderers work in blocks of this size

    MapSight() = default;
    MapSight(const MapCamera& camera, double dotsPerPixel);

    QMatrix4x4 matrix;  // from the world to pixels of the map
    // Axes of the camera
    QVector3D right;
    QVector3D up;
    QPoint corner;  // the map's pixel in the screen's upper left corner
    QSizeF size;    // of the screen
    QRect squares;  // the visible squares

    /// Returns the column and row of the square that contains a pixel of the map.
    static QPoint squareOf(QPointF pixel);
    int numSquares() const { return squares.width() * squares.height(); }
    /// Returns the visible square with this number, row by row.
    QPoint square(int i) const { return squares.topLeft() + QPoint(i % squares.width(), i / squares.width()); }
};

}
