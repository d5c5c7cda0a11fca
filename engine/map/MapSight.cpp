#include "engine/map/MapSight.h"

#include "engine/map/MapCamera.h"

#include <algorithm>
#include <cmath>

namespace engine {

MapSight::MapSight(const MapCamera& camera, double dotsPerPixel)
    : right(camera.right()),
      up(camera.up()),
      size(camera.screen() * dotsPerPixel)
{
    matrix.scale(float(dotsPerPixel), float(dotsPerPixel));
    matrix *= camera.matrix();
    // If the map is seen straight from above, moving the camera only shifts its pixels. Otherwise each position gives
    // another picture.
    const QPoint shift(int(std::lround(matrix(0, 3))), int(std::lround(matrix(1, 3))));
    const float remainder = std::abs(matrix(0, 3) - float(shift.x())) + std::abs(matrix(1, 3) - float(shift.y()));
    const bool isShiftedByWholePixels = remainder < 0.01f;
    if (camera.fov == 0 && isShiftedByWholePixels) {
        corner = -shift;
        matrix(0, 3) = matrix(1, 3) = 0;
    }
    // .01 pixels less, so that a square that only begins at the screen's edge isn't included
    squares = QRect(squareOf(corner), squareOf(corner + QPointF(size.width() - 0.01, size.height() - 0.01)));
}

QPoint MapSight::squareOf(QPointF pixel)
{
    constexpr double kFar = 1e6;  // limit in pixels, since objects behind the camera have no finite position
    const auto square = [&](double coordinate) {
        return int(std::floor(std::clamp(coordinate, -kFar, kFar) / kSquare));
    };
    return {square(pixel.x()), square(pixel.y())};
}

}
