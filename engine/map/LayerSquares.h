#pragma once

#include "engine/map/Fingerprint.h"

#include <QRect>
#include <QVector3D>

#include <vector>

namespace engine {

class MapLayer;
struct MapSight;

/// The corners of the two triangles that make a quad.
inline constexpr quint32 kTrianglesOfQuad[] = {0, 1, 2, 2, 1, 3};

/// Sorts a layer's triangles by the squares into which MapSight divides the map. Fingerprints show in which squares the
/// layer has changed.
class LayerSquares {
public:
    /// `offsetRight` and `offsetUp` are what a unit of Corner::right and Corner::up adds to a position in the world.
    void sort(const MapLayer& layer, const MapSight& sight, QVector3D offsetRight, QVector3D offsetUp);

    /// Returns the layer's fingerprint for each visible square, row by row.
    const std::vector<Fingerprint>& fingerprints() const { return m_fingerprints; }

    /// Returns the triangles that touch these squares, as three indexes of corners each. `triangles` is the layer's
    /// list. If it is empty, the layer consists of quads, and each quad gives two triangles.
    std::vector<quint32> within(const QRect& squares, const std::vector<quint32>& triangles) const;

private:
    std::vector<Fingerprint> m_fingerprints;
    std::vector<QRect> m_covered;  // the squares under each quad, or under each triangle if the layer lists triangles
};

}
