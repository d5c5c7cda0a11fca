#pragma once

#include "screens/empire/map/LandLayers.h"
#include "screens/empire/map/Rivers.h"

#include <memory>

class Resources;

/// Sea, land, rivers and lines of the empire. Zooming fades parts in and out, and a change of owners writes the land in
/// view anew.
class EmpireGround {
public:
    EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map);

    const std::vector<GroundShapes::Zone>& zones() const { return m_shapes.front()->zones(); }
    bool isSea(QPointF at) const { return m_shapes.front()->zoneAt(at) < 0; }
    /// -1: the sea.
    int provinceAt(QPointF at) const
    {
        const int zone = m_shapes.front()->zoneAt(at);
        return zone < 0 ? -1 : m_shapes.front()->provinceOf(zone);
    }

    /// One colour for each zone, in their order; its alpha tells how much of the land it covers.
    void paint(const std::vector<QColor>& colours);
    /// Draws a bright line around these zones.
    void outline(const std::function<bool(const GroundShapes::Zone&)>& isInside);

    /// Before each frame. `height`: of the picture, in map units; `pixel`: how large one is; `middle`: what is looked
    /// at.
    void update(double height, double pixel, QPointF middle);

private:
    std::vector<std::unique_ptr<LandLayers>> layLand(engine::MapCanvas& canvas, const Resources& resources) const;
    void layDusk();
    void drawZonesOf(int provinceID);

    std::vector<std::unique_ptr<GroundShapes>> m_shapes;  // the finest first
    std::vector<QColor> m_colours;                        // of the zones
    engine::MapLayer &m_sea, &m_waves;
    std::vector<std::unique_ptr<LandLayers>> m_land;  // as the shapes
    Rivers m_rivers;
    engine::MapLayer &m_zoneLines, &m_dusk, &m_outline;
    int m_province = -1;  // whose zones are drawn
};
