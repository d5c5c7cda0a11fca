#pragma once

#include "screens/empire/map/GroundShapes.h"
#include "screens/empire/map/MapRegions.h"

#include <QColor>

/// The land with its coasts and borders, as finely as it is seen from some height. A part of it is written when it
/// comes into view and forgotten when it leaves: all of it would take a hundred megabytes.
class LandLayers {
public:
    /// `colours`: one for each zone; its alpha tells how much of the land it covers.
    LandLayers(engine::MapCanvas& canvas, const GroundShapes& shapes, const std::vector<QColor>& colours,
               const engine::TexturesPtr& land, const engine::TexturesPtr& grass);

    /// After the colours have changed.
    void paint()
    {
        m_land.writeAnew();
        m_wash.writeAnew();
    }

    /// Before each frame. `surf`, `grain`: how clearly they are seen; `pixel`: how large one is, in map units.
    void update(bool isShown, double surf, double grain, double pixel);

private:
    struct Region {
        std::vector<size_t> zones;
        std::vector<GroundShapes::Piece> coast;
        std::vector<const GroundShapes::Edge*> borders;
    };
    void sortIntoRegions();
    void writeZones(engine::MapLayer& layer, const Region& region,
                    const std::function<engine::Corner(QPointF at, const QColor& colour)>& cornerAt) const;
    void writeCoast(engine::MapLayer& layer, const Region& region, double reach, quint32 inner, quint32 outer) const;
    void writeBorders(engine::MapLayer& layer, const Region& region) const;

    const GroundShapes& m_shapes;
    const std::vector<QColor>& m_colours;
    std::vector<Region> m_regions{MapRegions::kCount};
    MapRegions m_surf, m_beach, m_land, m_wash, m_grain, m_borders;  // from below
};
