#pragma once

#include "client/city/entities/CharacterLook.h"
#include "client/city/entities/EntityFigure.h"
#include "engine/map/MapScene.h"

#include <functional>
#include <vector>

class CityMapView;

/// Draws armies, carts and ships on the city's map, with their banners.
class CityFigures {
public:
    explicit CityFigures(CityMapView& map);

    /// Returns an army's look. Set by the owner; called once for each army after refreshLooks().
    std::function<CharacterLook(int entityID)> lookOf = [](int) { return CharacterLook(); };
    void refreshLooks() { ++m_edition; }

    /// Called once a frame. Only changed figures are updated.
    void show(const std::vector<EntityFigure>& figures);
    void clear();

    /// Returns the army whose figure or banner is at this pixel; 0 = none.
    int armyAt(QPointF pixel) const;
    /// Returns where an army stands on the map; (0, 0) when it isn't there.
    QPointF placeOf(int entityID) const;

    /// Fades an army while the player carries its ghost; 0 = none.
    void fade(int entityID);
    /// Draws an army in front of the buildings and trees that would hide it; 0 = none.
    void bringToFront(int entityID);

    /// The sprites of an army, or of the ghost that the player carries.
    struct Figurine {
        engine::Sprite shadow;  // only of the ghost
        engine::Sprite pedestal;
        engine::Sprite band;
        engine::Sprite character;
        void place(QPointF feet, float depth, double lift = 0);
        void tint(QColor colour, double alpha = 1);
    };
    Figurine makeFigurine(const CharacterLook& look) const;

private:
    struct Shown {
        int id = 0;           // negative for carts and ships
        int edition = -1;     // the value of m_edition when the look was read
        bool isSeen = false;  // show() has found it in the new list
        EntityFigure figure;
        CharacterLook look;
        Figurine army;
        engine::PicturePtr rankPicture;
        engine::Sprite vehicle;
        std::vector<engine::Sprite> load;
        bool isUnderBridge = false;
        QPointF feet;
    };
    void updateLook(Shown& shown);
    void updateVehicle(Shown& shown);
    bool isNearBridge(const EntityFigure& ship) const;
    void place(Shown& shown);
    void colour(Shown& shown);
    void drawBanners();
    void drawFlames(const Shown& shown);

    CityMapView& m_map;
    std::vector<Shown> m_shown;  // in the order of show()
    int m_faded = 0;
    int m_inFront = 0;
    int m_edition = 0;
    double m_time = 0;         // seconds, for the flames
    bool m_hasFlames = false;  // while true, banners and flames are redrawn in every frame
    QObject m_receiver;        // of the map's frames, which end with it
};
