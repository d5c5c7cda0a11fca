#include "engine/map/LayerSquares.h"

#include "engine/map/MapLayer.h"
#include "engine/map/MapSight.h"

#include <algorithm>
#include <limits>

namespace engine {

void LayerSquares::sort(const MapLayer& layer, const MapSight& sight, QVector3D offsetRight, QVector3D offsetUp)
{
    constexpr float kEverywhere = std::numeric_limits<float>::max();
    const QRect& visibleSquares = sight.squares;
    const bool areQuads = layer.triangles.empty();
    const size_t numCorners = areQuads ? 4 : 3;  // of each
    m_fingerprints.assign(size_t(visibleSquares.width()) * size_t(visibleSquares.height()), {});
    m_boxes.resize((areQuads ? layer.corners.size() : layer.triangles.size()) / numCorners);
    for (size_t i = 0; i < m_boxes.size(); ++i) {
        Fingerprint fingerprint;
        float left = kEverywhere;
        float right = -kEverywhere;
        float top = kEverywhere;
        float bottom = -kEverywhere;
        for (size_t index = i * numCorners; index < (i + 1) * numCorners; ++index) {
            const Corner& corner = layer.corners[areQuads ? index : layer.triangles[index]];
            fingerprint.add(corner);
            const QVector3D position =
                QVector3D(corner.x, corner.y, corner.z) + offsetRight * corner.right + offsetUp * corner.up;
            const QVector4D projected = sight.matrix * QVector4D(position, 1);
            if (projected.w() < .001f) {  // behind the camera
                left = top = -kEverywhere;
                right = bottom = kEverywhere;
            }
            const float x = projected.x() / projected.w();
            const float y = projected.y() / projected.w();
            left = std::min(left, x);
            right = std::max(right, x);
            top = std::min(top, y);
            bottom = std::max(bottom, y);
        }
        // One pixel more on each side, since the graphics card may round differently.
        const QRect box = QRect(MapSight::squareOf({left - 1, top - 1}), MapSight::squareOf({right + 1, bottom + 1})) &
                          visibleSquares;
        m_boxes[i] = box;
        for (int y = box.top(); y <= box.bottom(); ++y)
            for (int x = box.left(); x <= box.right(); ++x)
                m_fingerprints[size_t((y - visibleSquares.top()) * visibleSquares.width() + x - visibleSquares.left())]
                    .add(fingerprint);
    }
}

std::vector<quint32> LayerSquares::within(const QRect& squares, const std::vector<quint32>& triangles) const
{
    std::vector<quint32> found;
    for (size_t i = 0; i < m_boxes.size(); ++i) {
        if (!m_boxes[i].intersects(squares)) continue;
        if (triangles.empty())
            for (const quint32 corner : kTrianglesOfQuad) found.push_back(quint32(4 * i) + corner);
        else found.insert(found.end(), triangles.begin() + qsizetype(3 * i), triangles.begin() + qsizetype(3 * i + 3));
    }
    return found;
}

}
