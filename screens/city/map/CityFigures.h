#pragma once

#include "client/city/entities/CharacterLook.h"
#include "client/city/entities/EntityFigure.h"
#include "engine/map/MapScene.h"

#include <functional>
#include <vector>

class CityMapView;

/// Armies, carts and ships on the city's map: who stands or walks where, how strong he is, and what he sets on fire.
class CityFigures {
public:
    explicit CityFigures(CityMapView& map);
    ~CityFigures();

    /// Asked for each army after `refreshLooks`, so once an update and not once a frame.
    std::function<CharacterLook(int entityID)> lookOf = [](int) { return CharacterLook(); };
    void refreshLooks() { ++m_edition; }

    /// Once a frame. Only what has moved or changed costs time.
    void show(const std::vector<EntityFigure>& figures);
    void clear();

    /// Whose figurine a finger is on; 0 = nobody's.
    int at(QPointF pixel) const;
    /// Where an army's feet are on the map; (0, 0) when it isn't there.
    QPointF placeOf(int entityID) const;

    /// While its double looks for a way.
    void fade(int entityID);

    /// An army's pictures. The player carries a second set over the map while he looks for a way.
    struct Figurine {
        engine::Sprite shadow, pedestal, band, character;
        void place(QPointF feet, float depth, double lift = 0);
        void tint(QColor colour, double alpha = 1);
    };
    Figurine make(const CharacterLook& look) const;

private:
    struct Shown {
        int id = 0;
        int edition = -1;  // of its look
        bool isSeen = false;
        EntityFigure figure;
        CharacterLook look;
        Figurine army;
        engine::PicturePtr rank;
        engine::Sprite vehicle;
        std::vector<engine::Sprite> load;
        bool isUnderBridge = false;
        QPointF feet;
    };
    void dress(Shown& shown);
    void dressVehicle(Shown& shown);
    bool isNearBridge(const EntityFigure& ship) const;
    void place(Shown& shown);
    void colour(Shown& shown);
    void drawBanners();
    void drawFlames(const Shown& shown);

    CityMapView& m_map;
    std::vector<Shown> m_shown;  // by id
    int m_faded = 0;
    int m_edition = 0;
    double m_time = 0;  // of the flames
    bool m_isBurning = false;
    QMetaObject::Connection m_frames;
};
