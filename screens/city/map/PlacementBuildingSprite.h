#pragma once

#include "engine/map/MapScene.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <functional>
#include <vector>

class CityMapView;

/// The building that the player carries over the map until it has found its place, with the ground under it, the ways
/// it could still go, and whom it would reach. There is at most one.
class PlacementBuildingSprite {
public:
    /// What the rules say about a place, by its north-west tile. The server asks them again.
    struct Verdict {
        bool isValid = false;
        std::vector<int> triggeredBarbBuildings;                 // they would attack
        int barbRange = 0;                                       // how far away they still hear of it
        std::vector<int> suppliedHouses, closeOutOfRangeHouses;  // of a service building
        std::vector<IPoint> inRangeTiles, outOfRangeTiles;
        std::vector<IPoint> resourceTiles;  // where it can work
    };
    struct Rules {
        std::function<Verdict(IPoint)> judge;
        std::function<bool(IPoint)> fits;                                          // the same in short, for the arrows
        std::function<IPoint(IPoint)> meantBy = [](IPoint tile) { return tile; };  // where it goes if put there
    };

    struct Look {
        buildingTypes type;
        int upgradeRank = 0;
        int fortDamage = 0;
    };

    explicit PlacementBuildingSprite(CityMapView& map);
    ~PlacementBuildingSprite();

    /// Takes the place of the one before it. A building that stands already (`movedBuildingID`, -1 = a piece of road)
    /// shows only where it could go, until it is carried off.
    void ActivatePlacementSprite(const Look& look, IPoint northWest, Rules rules, int movedBuildingID = 0);
    void SetMapPosition(IPoint northWest);
    /// Its middle comes under that pixel of the map.
    void followPointer(QPointF pixel);
    /// Takes a standing building into the hand before it goes anywhere.
    void lift();
    void ClearBuilding();

    bool isActive() const { return m_isActive; }
    bool hasBeenMoved() const { return m_hasBeenMoved; }
    bool isMovingExistingBuilding() const { return m_movedBuildingID != 0; }
    buildingTypes buildingType() const { return m_type; }
    int buildingSize() const { return m_size; }
    IPoint GetMapPosition() const { return m_at; }  // its north-west tile
    /// Its ground and its picture, on the map.
    QRectF area() const;
    /// That a service would reach from here.
    size_t numSuppliedHouses() const { return m_verdict.suppliedHouses.size(); }
    bool AreThereTriggeredBarbBuildings() const { return !m_verdict.triggeredBarbBuildings.empty(); }

    /// It has been carried to another tile.
    std::function<void()> moved = [] {};

    /// Rings on the ground, in tiles: what a fort blocks, what a forum rules.
    void showCircle(IPoint northWest, int size, double radius, QColor colour);

    // The game doesn't use this yet.
    /// The last word of the rules; nothing is wrong with a building that isn't there.
    bool IsPlaceable() const { return !m_isActive || m_verdict.isValid; }

private:
    struct Circle {
        QPointF middle;
        double radius;
        QColor colour;
    };
    bool isCarried() const { return m_hasBeenMoved || !m_movedBuildingID; }  // or it stands where it stood
    void showPlace(IPoint northWest);
    void carry();
    void layGrid();
    void drawShapes();
    void drawArrows();
    bool takes(QPointF pixel) const;

    CityMapView& m_map;
    Rules m_rules;
    Verdict m_verdict;
    buildingTypes m_type{};
    int m_size = 1;
    IPoint m_at;
    int m_movedBuildingID = 0;
    bool m_isActive = false, m_hasBeenMoved = false;
    engine::Sprite m_main;
    std::vector<std::pair<engine::Sprite, QPointF>> m_pieces;  // and where they hang
    std::vector<engine::Sprite> m_grid;
    std::vector<Circle> m_circles;
    std::vector<QMetaObject::Connection> m_connections;
};
