#pragma once

#include "engine/map/MapCanvas.h"
#include "engine/map/Numerals.h"
#include "screens/empire/map/EmpireLooks.h"
#include "screens/empire/map/EmpireSprites.h"
#include "screens/empire/map/Lettering.h"

#include <optional>
#include <vector>

/// Draws the places of the empire with their names, and all travellers. Far away, a place is a dot.
class PlaceLayers {
public:
    PlaceLayers(engine::MapCanvas& canvas, const EmpireSprites& sprites);

    void show(std::vector<PlaceLook> places);
    /// Takes the positions of all standing armies, also of those outside the view: names don't move with the camera.
    void keepNamesClearOf(std::vector<QPointF> armies);
    /// `seconds` drives the walk cycle. Returns false when nothing has changed.
    bool show(std::vector<TravellerLook> travellers, double seconds);
    /// Animates the fires in `area`. Returns false when there are none.
    bool animateFires(const QRectF& area, double seconds);
    /// Lets a place glow; -1 = none.
    void select(int64_t shardID);
    /// Returns the radius of the ring that the selected place's panel draws around it, in map units; 0 = none selected.
    double ringRadius() const;
    /// Draws the selected traveller's whole route; std::nullopt hides the last one. Returns false when nothing has
    /// changed.
    bool showRoute(const std::optional<Route>& route);

    /// Called before each frame. `height` is the view's height and `pixel` the size of a pixel, in map units.
    void update(double height, double pixel);

    /// Returns the place whose picture or name is at a pixel, if it is visible at this height of the view.
    const PlaceLook* placeAt(const engine::MapCamera& camera, QPointF pixel, double height) const;
    const TravellerLook* travellerAt(const engine::MapCamera& camera, QPointF pixel, double height) const;

    /// Returns nullptr when the traveller isn't in view, or stands in a group that has another traveller's ID.
    const TravellerLook* traveller(int64_t ID) const;

    /// Returns whether travellers are drawn at this height of the view.
    bool areTravellersShown(double height) const;

private:
    struct WrittenName {
        const PlaceLook* place;
        const engine::MapLayer* layer;
        QPointF position;
        QRectF box;  // around `position`, in the layer's units
    };

    void writePlaces();
    void writeNames();
    void writeDot(const PlaceLook& place);
    void writeGlowAndNames();
    void writeFigure(const TravellerLook& traveller, double seconds);
    void writeHealth(const TravellerLook& traveller);
    void writeCounts();

    const EmpireSprites& m_sprites;
    const Lettering m_names;
    const engine::Numerals m_numerals;
    std::vector<PlaceLook> m_places;
    std::vector<TravellerLook> m_travellers;
    std::vector<QPointF> m_armies;  // positions of standing armies
    int64_t m_selected = -1;
    std::optional<Route> m_shownRoute;

    engine::MapLayer& m_ownGrounds;  // below the player's places
    engine::MapLayer& m_shadows;
    engine::MapLayer& m_glow;  // below the selected place
    engine::MapLayer& m_route;
    engine::MapLayer& m_settlements;
    engine::MapLayer& m_pictures;
    engine::MapLayer& m_fires;
    engine::MapLayer& m_goods;
    engine::MapLayer& m_sides;  // discs below the figures' feet, in the colour of their side
    engine::MapLayer& m_walkers;
    engine::MapLayer& m_health;
    engine::MapLayer& m_counts;
    engine::MapLayer& m_smallDots;
    engine::MapLayer& m_townSigns;
    engine::MapLayer& m_cityDots;
    engine::MapLayer& m_capitalDots;
    std::vector<engine::MapLayer*> m_nameLayers;  // by index of kNameSteps
    std::vector<WrittenName> m_writtenNames;
    double m_windowHeight = 0;  // pixels, as if names had their normal size; known from the first frame on
};
