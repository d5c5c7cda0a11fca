#pragma once

#include "engine/map/MapCanvas.h"
#include "engine/map/Numerals.h"
#include "screens/empire/map/EmpireLooks.h"
#include "screens/empire/map/EmpireSprites.h"
#include "screens/empire/map/Lettering.h"

#include <optional>
#include <unordered_map>
#include <vector>

/// The empire's towns with their names, and whoever is on his way. From afar a town is a dot.
class PlaceLayers {
public:
    PlaceLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites);

    void show(std::vector<PlaceLook> places);
    /// `seconds` moves their feet. False when nothing has changed.
    bool show(std::vector<TravellerLook> travellers, double seconds);
    /// Lets the fires in `area` flicker. False when nothing burns there.
    bool burn(const QRectF& area, double seconds);
    /// Shines around the place; -1 = none.
    void select(int64_t shardID);
    double shine() const;  // how far, in map units
    /// The way of whoever is looked at: behind him, and ahead to where he goes. Empty: none.
    /// Says whether it has changed.
    bool showWay(const std::optional<Way>& way);

    /// Before each frame. `height`: of the picture, in map units; `pixel`: how large one is.
    void update(double height, double pixel);

    /// What lies under a pixel, or whose name does, and is drawn at this height of the picture.
    const PlaceLook* placeAt(const engine::MapCamera& camera, QPointF pixel, double height) const;
    const TravellerLook* travellerAt(const engine::MapCamera& camera, QPointF pixel, double height) const;

    /// None when he isn't in sight.
    const TravellerLook* traveller(int64_t ID) const;

    bool areTravellersShown(double height) const;

private:
    struct WrittenName {
        const PlaceLook* place;
        const engine::MapLayer* layer;
        QPointF at;
        QRectF box;  // around it, in the layer's lengths
    };

    void writePlaces();
    void writeNames();
    void findRoomForNames();
    void writeDot(const PlaceLook& place);
    void writeChosen();
    void writeCounts();

    const EmpireSprites& m_sprites;
    const Lettering m_names;
    const engine::Numerals m_numerals;
    std::vector<PlaceLook> m_places;
    std::vector<TravellerLook> m_travellers;
    std::vector<QPointF> m_armies;  // that stand beside a place
    int64_t m_chosen = -1;
    std::optional<Way> m_shownWay;

    engine::MapLayer &m_marks, &m_shadows, &m_ring, &m_way, &m_settlements, &m_pictures, &m_fires, &m_goods;
    engine::MapLayer &m_groups, &m_walkers, &m_health, &m_counts;
    engine::MapLayer &m_smallDots, &m_townSigns, &m_cityDots, &m_capitalDots;
    std::vector<engine::MapLayer*> m_nameLayers;     // by the step of the zoom from which they have room
    std::unordered_map<int64_t, size_t> m_nameStep;  // a place's layer
    std::vector<WrittenName> m_written;
};
