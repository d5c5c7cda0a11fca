#pragma once

#include "engine/map/MapCanvas.h"
#include "screens/empire/map/GroundShapes.h"

#include <QColor>

class Resources;

/// Sea, coasts, land, rivers and borders of the empire. Everything is written once; zooming only fades parts in and
/// out, and a change of owners writes colours anew.
class EmpireGround {
public:
    EmpireGround(engine::MapCanvas& canvas, const Resources& resources, const MapDefinition& map);

    const std::vector<GroundShapes::Zone>& zones() const { return m_shapes.zones(); }
    bool isSea(QPointF at) const { return m_shapes.zoneAt(at) < 0; }

    /// One colour for each zone, in their order; its alpha tells how much of the land it covers.
    void paint(const std::vector<QColor>& colours);
    /// Draws a bright line around these zones.
    void outline(const std::function<bool(const GroundShapes::Zone&)>& isInside);

    /// Before each frame. `height`: of the picture, in map units; `pixel`: how large one is; `middle`: what is looked
    /// at.
    void update(double height, double pixel, QPointF middle);

private:
    using Regions = std::vector<engine::MapLayer*>;  // so that only those in view are drawn

    void layCoasts();
    void layLand();
    void layDusk();
    void layBorders();
    void drawZonesOf(int provinceID);
    void layRivers(const Resources& resources);
    Regions addRegions(engine::MapCanvas& canvas, const engine::TexturesPtr& textures = {}) const;
    static engine::MapLayer& in(const Regions& regions, QPointF at);

    GroundShapes m_shapes;
    std::vector<quint32> m_first;  // of each zone's corners in the region's layer
    engine::MapLayer &m_sea, &m_waves;
    Regions m_surf, m_beach, m_land, m_wash, m_grain, m_borders, m_rivers;
    engine::MapLayer &m_zoneLines, &m_dusk, &m_outline;
    int m_province = -1;  // whose zones are drawn
};
