#pragma once
#include "engine/map/Fingerprint.h"

#include <QRect>
#include <QVector3D>

#include <vector>

namespace engine {

class MapLayer;
struct MapSight;

/// Which triangles of a layer lie in which squares of the map, and so where it has changed.
class LayerSquares {
public:
    /// `right` and `up` are those of the layer's offsets.
    void sort(const MapLayer& layer, const MapSight& sight, QVector3D right, QVector3D up);

    /// What it shows in each square in view, row by row.
    const std::vector<Fingerprint>& looks() const { return m_looks; }

    /// Corners of the triangles that touch these squares.
    std::vector<quint32> within(const QRect& squares, const std::vector<quint32>& triangles) const;

private:
    std::vector<Fingerprint> m_looks;
    std::vector<QRect> m_boxes;  // squares that a quad covers, or a triangle of a layer that names them
};

}
