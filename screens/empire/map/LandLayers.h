#pragma once

#include "screens/empire/map/GroundShapes.h"
#include "screens/empire/map/MapRegions.h"

#include <QColor>

/// The land with its coasts and borders at one level of detail. A region is written when it comes into view and dropped
/// afterwards: all regions would take a hundred megabytes.
class LandLayers {
public:
    /// `colours`: one for each zone. The more opaque a colour is, the less of the landscape shows through it.
    LandLayers(engine::MapCanvas& canvas, const GroundShapes& shapes, const std::vector<QColor>& colours,
               const engine::TexturesPtr& land, const engine::TexturesPtr& grass);

    /// Called after a change of the colours, which belong to the caller.
    void paint()
    {
        m_land.markChanged();
        m_wash.markChanged();
    }

    /// Called before each frame. `isShown`: this is the level of detail for the current zoom. `pixel` is the size of a
    /// pixel in map units.
    void update(bool isShown, double surfOpacity, double grainOpacity, double pixel);

private:
    struct Region {
        std::vector<size_t> zones;
        std::vector<GroundShapes::Piece> coast;
        std::vector<const GroundShapes::Edge*> borders;
    };
    void sortIntoRegions();
    void writeZones(engine::MapLayer& layer, const Region& region,
                    const std::function<engine::Corner(QPointF point, const QColor& colour)>& cornerAt) const;
    void writeCoast(engine::MapLayer& layer, const Region& region, double width, quint32 atLand, quint32 atSea) const;
    void writeBorders(engine::MapLayer& layer, const Region& region) const;

    const GroundShapes& m_shapes;
    const std::vector<QColor>& m_colours;
    std::vector<Region> m_regions{MapRegions::kCount};
    // From bottom to top
    MapRegions m_surf;
    MapRegions m_beach;
    MapRegions m_land;
    MapRegions m_wash;   // the owners' colours over the land
    MapRegions m_grain;  // the texture of grass, only shown from near
    MapRegions m_borders;
};
