#pragma once

#include "base/Lifetime.h"
#include "client/ClientEnums.h"
#include "client/city/CityViewer.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"
#include "model/rules/EconomyEnums.h"

#include <QObject>
#include <functional>
#include <memory>
#include <optional>
#include <string>
#include <vector>

class CityLabels;
class CityLegions;
class CityMapView;
class PlacementBuildingSprite;
class RoadLines;
class RoadPreview;
class LayerData;
class Shard;
struct ClearableTile;
struct PlaceBuildingParams;

namespace ui {
class UICanvasManager;
}

/// Joins the city that the client plays with its picture: updates go there, taps come back. It lives as long as the
/// canvas, so that sprites are read once; SceneShard opens and closes it.
class CityMap : public QObject {
    Q_OBJECT

public:
    explicit CityMap(ui::UICanvasManager& canvas);
    ~CityMap() override;

    /// The canvas's own, for panels of the city.
    static CityMap* of(const ui::UICanvasManager& canvas);

    void open();
    void close();
    /// Once a frame.
    void update();

    CityMapView& view();
    PlacementBuildingSprite& placementBuilding();
    CityLegions& legions();
    CityLabels& labels();

    /// To the player's forum; where he has none to his legion or his colony, else to the middle.
    void CenterCamera();

    /// What the player carries or draws, see InterfaceAction. A piece of road can be carried too, and strokes can take
    /// roads away.
    void carryRoad(IPoint tile);
    void removeRoads();
    const RoadLines* roads() const;
    /// Why it can't be confirmed as it stands now; nothing when it can.
    std::string refusal() const;
    /// Command points for carrying a building to where it is held now.
    int moveCost() const;
    /// Builds or moves what the player carries, or lays the roads that he has drawn. The server's no leaves it in his
    /// hands.
    void ConfirmPlaceBuilding(std::function<void(bool isDone)> then = {});

    /// Has scrub or a ruin taken away. `replacement` is placed where it lay.
    void ClearScrub(IPoint tile, const ClearableTile& what, const PlaceBuildingParams* replacement = nullptr);

Q_SIGNALS:
    /// What is carried has moved, or a stroke has changed.
    void carried();

private:
    template <class Use> auto withDeed(Use use) const;
    bool isBackInPlace() const;
    IPoint forumTile() const;
    void refresh();
    void judgeBubbles();
    void calmSigns();
    void takeSettings();
    void tap(QPointF pixel);
    void collect(IPoint tile, Commodities fromHome);
    void collectSenatePoints();
    void fly(const Shard& shard, IPoint tile, Commodities commodity, int amount);
    void enter(ClientDefinitions action, int data);
    void carry(buildingTypes type, int movedBuildingID);
    std::optional<IPoint> findPlace(buildingTypes type, IPoint middle, const std::function<bool(IPoint)>& fits) const;
    void carryRoadPiece(IPoint from);
    void drawRoads(bool isRemoving);
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView* m_view = nullptr;  // its parent is the canvas's place for maps
    std::unique_ptr<PlacementBuildingSprite> m_placement;
    std::unique_ptr<RoadPreview> m_roads;
    std::optional<IPoint> m_carriedRoad;  // where it lay
    std::unique_ptr<LayerData> m_layers;  // for searches
    std::unique_ptr<CityLegions> m_legions;
    std::unique_ptr<CityLabels> m_labels;
    enum class Signs { States, Ranks, None } m_signs = Signs::States;
    CityViewer m_viewer;
    int64_t m_shownShard = -1, m_lastSecond = -1;
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
