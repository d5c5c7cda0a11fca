#pragma once

#include "screens/empire/map/MapRegions.h"

#include <QPointF>

#include <vector>

/// Draws rivers and lakes. A region is written when it comes into view.
class Rivers {
public:
    explicit Rivers(engine::MapCanvas& canvas);

    void setOpacity(double opacity) { m_layers.setOpacity(opacity); }

    /// A point of a ribbon of water, with its width to the left and right.
    struct Section {
        QPointF position;
        double widthToLeft;
        double widthToRight;
        double opacity;
    };
    using Course = std::vector<Section>;

private:
    void write(size_t region, const Course& course, const QColor& colour, double alpha, double rim) const;

    std::vector<Course> m_courses;
    MapRegions m_layers;
};
