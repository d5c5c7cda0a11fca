#pragma once

#include "base/Lifetime.h"
#include "client/ClientEnums.h"
#include "client/city/CityViewer.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"

#include "ui/WorldSpaceLabel.h"

#include <QObject>
#include <memory>
#include <vector>

class CityMapView;
class PlacementBuildingSprite;
class RoadPreview;
class Shard;

namespace engine {
class MapPin;
}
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

    // Where the camera looks
    void CenterCameraToForum();

    /// Builds or moves what the player carries, where it stands now, or lays the roads that he has drawn. Nothing
    /// happens while the rules are against it.
    void ConfirmPlaceBuilding();

private:
    void refresh();
    void tap(QPointF pixel);
    void collect(IPoint tile);
    void enter(ClientDefinitions action, int data);
    void carry(buildingTypes type, int movedBuildingID);
    void drawRoads();
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView* m_view = nullptr;  // its parent is the canvas's place for maps
    std::unique_ptr<PlacementBuildingSprite> m_placement;
    std::unique_ptr<RoadPreview> m_roads;
    /// Over a scaffolding: how long it still stands.
    struct Countdown {
        IPoint tile;
        engine::MapPin* pin;
        ui::WorldSpaceLabel label;
    };
    std::vector<Countdown> m_countdowns;
    CityViewer m_viewer;
    int64_t m_shownShard = -1, m_lastSecond = -1;
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
