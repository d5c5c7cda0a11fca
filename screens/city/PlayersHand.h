#pragma once

#include "base/Lifetime.h"
#include "client/ClientEnums.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/map/RoadPreview.h"

#include <QObject>
#include <functional>
#include <memory>
#include <optional>
#include <string>

class CityLabels;
class Shard;
struct CityViewer;

namespace ui {
class UICanvasManager;
}

/// What the player holds over his city until he puts it down or gives it up: a building, a piece of road, or strokes of
/// road to lay or take away. It ends before the map.
class PlayersHand : public QObject {
    Q_OBJECT

public:
    PlayersHand(ui::UICanvasManager& canvas, CityMapView& view, CityLabels& labels, const CityViewer& viewer);

    /// Takes up what the interface action says, see InterfaceAction.
    void take(ClientDefinitions action, int data);
    void clear();

    void carryRoad(IPoint tile);
    void removeRoads();

    PlacementBuildingSprite& building() { return m_building; }
    const RoadLines* roads() const { return m_roads ? &m_roads->lines() : nullptr; }

    /// Why it can't be put down as it is held now; nothing when it can.
    std::string refusal() const;
    /// Command points for carrying a building to where it is held now.
    int moveCost() const;
    /// Builds or moves what is carried, or lays the roads that are drawn. The server's no leaves it in the hand.
    void ConfirmPlaceBuilding(std::function<void(bool isDone)> then = {});

Q_SIGNALS:
    /// What is carried has moved, or a stroke has changed.
    void carried();

private:
    template <class Use> auto withDeed(Use use) const;
    bool isBackInPlace() const;
    void carry(buildingTypes type, int movedBuildingID);
    std::optional<IPoint> findPlace(buildingTypes type, IPoint middle, const std::function<bool(IPoint)>& fits) const;
    void carryRoadPiece(IPoint from);
    void drawRoads(bool isRemoving);
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView& m_view;
    CityLabels& m_labels;
    const CityViewer& m_viewer;
    PlacementBuildingSprite m_building{m_view};
    std::unique_ptr<RoadPreview> m_roads;
    std::optional<IPoint> m_carriedRoad;  // where it lay
    Lifetime m_lifetime;
};
