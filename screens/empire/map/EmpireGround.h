#pragma once

#include "screens/empire/map/LandLayers.h"
#include "screens/empire/map/Rivers.h"

#include <memory>

/// Draws sea, land, rivers and borders of the empire. Some of them fade in and out with the zoom. After a change of
/// owners, only the land in view is drawn anew.
class EmpireGround {
public:
    EmpireGround(engine::MapCanvas& canvas, const MapDefinition& map);

    const std::vector<GroundShapes::Zone>& zones() const { return m_shapes.front()->zones(); }
    bool isSea(QPointF point) const { return m_shapes.front()->zoneAt(point) < 0; }
    /// Returns -1 for the sea.
    int provinceAt(QPointF point) const
    {
        const int zone = m_shapes.front()->zoneAt(point);
        return zone < 0 ? -1 : m_shapes.front()->provinceOf(zone);
    }

    /// Colours the land. `colours` has one for each of zones(), in the same order. The more opaque a colour is, the
    /// less of the landscape shows through it.
    void paint(const std::vector<QColor>& colours);
    /// Draws a bright line around the zones for which `isInside` returns true.
    void outline(const std::function<bool(const GroundShapes::Zone&)>& isInside);

    /// Called before each frame. `height` is the view's height and `pixel` the size of a pixel, in map units; `middle`
    /// is the point that the camera looks at.
    void update(double height, double pixel, QPointF middle);

private:
    std::vector<std::unique_ptr<LandLayers>> layLand(engine::MapCanvas& canvas) const;
    void drawDusk();
    void drawZoneLines(int provinceID);

    std::vector<std::unique_ptr<GroundShapes>> m_shapes;  // one for each level of detail, the finest first
    std::vector<QColor> m_colours;                        // by zone
    engine::MapLayer& m_sea;
    engine::MapLayer& m_waves;
    std::vector<std::unique_ptr<LandLayers>> m_land;  // one for each of m_shapes
    Rivers m_rivers;
    engine::MapLayer& m_zoneLines;
    engine::MapLayer& m_dusk;  // darkens what lies beyond the known world
    engine::MapLayer& m_outline;
    int m_province = -1;  // the province whose borders m_zoneLines shows; -1 = none yet
};
