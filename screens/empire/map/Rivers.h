#pragma once

#include "screens/empire/map/MapRegions.h"

#include <QPointF>

#include <vector>

class Resources;

/// Draws rivers and lakes. A region is written when it comes into view.
class Rivers {
public:
    Rivers(engine::MapCanvas& canvas, const Resources& resources);

    void setOpacity(double opacity) { m_layers.setOpacity(opacity); }

    /// Water is a ribbon. Each point has its width to the left and right, and its opacity.
    struct Place {
        QPointF at;
        double left;
        double right;
        double strength;
    };
    using Course = std::vector<Place>;

private:
    void write(size_t region, const Course& course, const QColor& colour, double alpha, double rim) const;

    std::vector<Course> m_courses;
    MapRegions m_layers;
};
