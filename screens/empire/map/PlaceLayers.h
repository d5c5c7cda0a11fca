#pragma once

#include "engine/map/MapCanvas.h"
#include "engine/map/Numerals.h"
#include "screens/empire/map/EmpireLooks.h"
#include "screens/empire/map/EmpireSprites.h"
#include "screens/empire/map/Lettering.h"

#include <vector>

class MapDefinition;

/// What stands on the empire's ground: hills and woods, towns with their names, and whoever is on his way. From afar a
/// town is a dot.
class PlaceLayers {
public:
    PlaceLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites, const MapDefinition& map);

    void show(std::vector<PlaceLook> places);
    /// `seconds` moves their feet. False when nothing has changed.
    bool show(std::vector<TravellerLook> travellers, double seconds);
    /// Shines around the place; -1 = none.
    void select(int64_t shardID);

    /// Before each frame. `height`: of the picture, in map units; `pixel`: how large one is.
    void update(double height, double pixel);

    /// What lies under a pixel and is drawn at this height of the picture.
    const PlaceLook* placeAt(const engine::MapCamera& camera, QPointF pixel, double height) const;
    const TravellerLook* travellerAt(const engine::MapCamera& camera, QPointF pixel, double height) const;

    /// None when he isn't in sight.
    const TravellerLook* traveller(int64_t ID) const;

    bool areTravellersShown(double height) const;

private:
    void layRelief(const MapDefinition& map);
    void writePlaces();
    void writeChosen();

    const EmpireSprites& m_sprites;
    const Lettering m_names;
    const engine::Numerals m_numerals;
    std::vector<PlaceLook> m_places;
    std::vector<TravellerLook> m_travellers;
    int64_t m_chosen = -1;

    engine::MapLayer &m_hillShadows, &m_shadows, &m_relief, &m_ring, &m_settlements, &m_pictures, &m_goods;
    engine::MapLayer &m_groups, &m_walkers, &m_counts;
    engine::MapLayer &m_smallDots, &m_cityDots, &m_capitalDots;
    engine::MapLayer &m_placeNames, &m_capitalNames;
};
