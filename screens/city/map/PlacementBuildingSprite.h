#pragma once

#include "engine/map/MapScene.h"
#include "model/city/ServiceLayers.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include <functional>
#include <vector>

class CityMapView;

/// Draws the building that the player carries over the map, the ground below it, arrows to other possible places and
/// what it would reach. At most one building is carried.
class PlacementBuildingSprite {
public:
    /// The result of the rules for a place. The server checks them again.
    struct Verdict {
        bool isValid = false;
        std::vector<int> triggeredBarbBuildings;  // barbarians that would attack
        int barbRange = 0;                        // in tiles
        HousesOfService service;                  // empty if the building offers none
        std::vector<IPoint> resourceTiles;        // the resource that the building needs

        bool operator==(const Verdict&) const = default;
    };
    struct Rules {
        std::function<Verdict(IPoint)> check;
        std::function<bool(IPoint)> fits;  // a quicker check, for the arrows
        // Snaps to the place that the guide has marked, if that is near.
        std::function<IPoint(IPoint)> adjustPlace = [](IPoint tile) { return tile; };
    };

    struct Look {
        buildingTypes type;
        int upgradeRank = 0;
        int fortDamage = 0;  // percent
    };

    explicit PlacementBuildingSprite(CityMapView& map);
    ~PlacementBuildingSprite();

    /// Shows a building in place of the one carried before; `northWest` is its upper corner. `movedBuildingID` is 0 for
    /// a new building and -1 for an existing piece of road. An existing building disappears from its old place
    /// once the player moves it.
    void ActivatePlacementSprite(const Look& look, IPoint northWest, Rules rules, int movedBuildingID = 0);
    void SetMapPosition(IPoint northWest);
    /// Moves the building's middle to this pixel of the map.
    void followPointer(QPointF pixel);
    /// Checks the place again.
    void replan();
    /// Takes up an existing building that is still at its place. This counts as its first move.
    void lift();
    void ClearBuilding();

    bool isActive() const { return m_isActive; }
    bool hasBeenMoved() const { return m_hasBeenMoved; }
    bool isMovingExistingBuilding() const { return m_movedBuildingID != 0; }
    buildingTypes buildingType() const { return m_type; }
    int buildingSize() const { return m_size; }
    IPoint GetMapPosition() const { return m_northWest; }
    /// Returns the area of the building and its ground, on the map.
    QRectF area() const;
    /// Houses that a service would reach from here.
    size_t numSuppliedHouses() const { return m_verdict.service.houseIDs.size(); }
    bool AreThereTriggeredBarbBuildings() const { return !m_verdict.triggeredBarbBuildings.empty(); }

    /// Called when the building has reached another tile.
    std::function<void()> moved = [] {};

    /// Draws a circle around a building until the carried one reaches another tile. `radius` is in tiles.
    void showCircle(IPoint northWest, int size, double radius, QColor colour);

    // Unused part of the agreed interface:
    /// The result of the last check; true when no building is carried.
    bool IsPlaceable() const { return !m_isActive || m_verdict.isValid; }

private:
    struct Circle {
        QPointF middle;
        double radius;
        QColor colour;
    };
    // An existing building isn't carried before its first move.
    bool isCarried() const { return m_hasBeenMoved || !m_movedBuildingID; }
    void showPlace();
    void updateSprites();
    void layGrid();
    void drawShapes();
    void drawArrows();
    bool takesDragAt(QPointF pixel) const;

    CityMapView& m_map;
    Rules m_rules;
    Verdict m_verdict;
    buildingTypes m_type{};
    int m_size = 1;
    IPoint m_northWest;
    int m_movedBuildingID = 0;
    bool m_isActive = false;
    bool m_hasBeenMoved = false;
    engine::Sprite m_main;
    std::vector<std::pair<engine::Sprite, QPointF>> m_pieces;  // and their offsets
    std::vector<engine::Sprite> m_grid;
    std::vector<Circle> m_circles;
    QObject m_receiver;  // of the map's signals, which end with it
};
