#include "engine/map/LayerSquares.h"

#include "engine/map/MapLayer.h"
#include "engine/map/MapSight.h"

#include <algorithm>
#include <limits>

namespace engine {
namespace {

/// The area of the screen that some corners take up, in pixels.
class ScreenArea {
public:
    void add(const QVector4D& projected)
    {
        constexpr float kLeastDepth = 0.001f;
        if (projected.w() < kLeastDepth) {  // behind the camera: the area could be anywhere
            m_left = m_top = -kFarthest;
            m_right = m_bottom = kFarthest;
            return;
        }
        const float x = projected.x() / projected.w();
        const float y = projected.y() / projected.w();
        m_left = std::min(m_left, x);
        m_right = std::max(m_right, x);
        m_top = std::min(m_top, y);
        m_bottom = std::max(m_bottom, y);
    }

    QRect squares() const
    {
        // One pixel more on each side, since the graphics card may round differently.
        return {MapSight::squareOf({m_left - 1, m_top - 1}), MapSight::squareOf({m_right + 1, m_bottom + 1})};
    }

private:
    static constexpr float kFarthest = std::numeric_limits<float>::max();
    float m_left = kFarthest;
    float m_right = -kFarthest;
    float m_top = kFarthest;
    float m_bottom = -kFarthest;
};

}

void LayerSquares::sort(const MapLayer& layer, const MapSight& sight, QVector3D offsetRight, QVector3D offsetUp)
{
    const QRect& visibleSquares = sight.squares;
    const bool areQuads = layer.triangles.empty();
    const size_t numCorners = areQuads ? 4 : 3;  // of a quad or triangle
    m_fingerprints.assign(size_t(sight.numSquares()), {});
    m_covered.resize((areQuads ? layer.corners.size() : layer.triangles.size()) / numCorners);
    for (size_t i = 0; i < m_covered.size(); ++i) {
        Fingerprint fingerprint;
        ScreenArea area;
        for (size_t index = i * numCorners; index < (i + 1) * numCorners; ++index) {
            const Corner& corner = layer.corners[areQuads ? index : layer.triangles[index]];
            fingerprint.add(corner);
            const QVector3D position =
                QVector3D(corner.x, corner.y, corner.z) + offsetRight * corner.right + offsetUp * corner.up;
            area.add(sight.matrix * QVector4D(position, 1));
        }
        const QRect covered = area.squares() & visibleSquares;
        m_covered[i] = covered;
        for (int y = covered.top(); y <= covered.bottom(); ++y)
            for (int x = covered.left(); x <= covered.right(); ++x)
                m_fingerprints[(y - visibleSquares.top()) * visibleSquares.width() + x - visibleSquares.left()].add(
                    fingerprint);
    }
}

std::vector<quint32> LayerSquares::within(const QRect& squares, const std::vector<quint32>& triangles) const
{
    std::vector<quint32> found;
    for (size_t i = 0; i < m_covered.size(); ++i) {
        if (!m_covered[i].intersects(squares)) continue;
        if (triangles.empty())
            for (const quint32 corner : kTrianglesOfQuad) found.push_back(quint32(4 * i) + corner);
        else found.insert(found.end(), triangles.begin() + qsizetype(3 * i), triangles.begin() + qsizetype(3 * i + 3));
    }
    return found;
}

}
