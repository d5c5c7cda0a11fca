#pragma once

#include "base/Lifetime.h"
#include "client/Guide.h"
#include "client/city/CityViewer.h"
#include "client/city/NeighboursVisits.h"

#include <QObject>

#include <memory>
#include <vector>

class Building;
class CityCollector;
class CityLabels;
class CityLegions;
class CityMapView;
class LayerData;
class PlacementBuildingSprite;
class Shard;
struct MapTap;

namespace ui {
class UICanvasManager;
}

/// Connects the city that the client plays with its view: passes updates to the view and taps to the game. It lives as
/// long as the canvas, so that sprites are loaded once; SceneShard opens and closes it.
class CityMap : public QObject {
    Q_OBJECT

public:
    explicit CityMap(ui::UICanvasManager& canvas);
    ~CityMap() override;

    /// Returns the map of this canvas.
    static CityMap* of(const ui::UICanvasManager& canvas);

    void open();
    void close();
    /// Called once a frame.
    void update();

    CityMapView& view();
    /// The building that the player carries over the map.
    PlacementBuildingSprite& ghost();
    CityCollector& collector();
    CityLegions& legions();
    CityLabels& labels();

    ui::UICanvasManager& canvas() { return m_canvas; }
    const CityViewer& viewer() const { return m_viewer; }
    /// Returns the map's lifetime, for answers of the server that change what it shows.
    const Lifetime& lifetime() const { return m_lifetime; }

    /// Moves the camera to the player's forum, or else to a legion, a colony or the middle of the map. Returns false
    /// when nothing of the player's is there.
    bool CenterCamera();

Q_SIGNALS:
    /// Emitted when the carried building has reached another tile or a drawn line of road has changed.
    void carried();

private:
    void createView();
    void openHomeCity();
    void refresh();
    void updateViewer(const Shard& shard);
    void greyOutBubbles();
    void reportFreeWayOut(const Building& forum);
    void reportHuts(const std::vector<Building>& huts);
    void reportMissingServices();
    void reportNeighboursVisits();
    bool lacksLegionInSacredSpace() const;
    void updateSigns();
    void readSettings();
    void tap(QPointF pixel);
    void select(QPointF pixel);
    void select(const Guide::Mark& mark);
    void respondTo(const MapTap& tap);
    void explainTapWithoutEffect(IPoint hit, bool canBuildInTown);
    bool isOnGoods(QPointF pixel);
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView* m_view = nullptr;        // child of the canvas's item for maps
    std::unique_ptr<LayerData> m_layers;  // for path searches
    std::unique_ptr<CityLegions> m_legions;
    std::unique_ptr<CityLabels> m_labels;
    std::unique_ptr<PlacementBuildingSprite> m_ghost;
    std::unique_ptr<CityCollector> m_collector;
    enum class Signs { States, Ranks, None } m_signs = Signs::States;  // shown over buildings
    CityViewer m_viewer;
    int64_t m_shownShard = -1;   // -1 = the next refresh() enters the city anew
    int64_t m_enteredWith = -1;  // ID of the update with which the city was entered
    int64_t m_lastSecond = -1;   // in which the countdowns were refreshed; -1 = they are outdated
    // The player's city if huts blocked its way out at the last update, else 0.
    int64_t m_blockedCity = 0;
    /// The huts of a city or town at the last update.
    struct Huts {
        int64_t shardID = 0;
        std::vector<IPoint> tiles;
    } m_huts;
    /// The services that the player's houses in a city lacked at the last update.
    struct MissingServices {
        int64_t shardID = 0;
        int count = 0;
    } m_missingServices;
    NeighboursVisits m_visits;  // what neighbours collect from the player's buildings
    int m_attacker = 0;         // entity ID of the player's legion that attacks in this city
    bool m_hasForum = false;
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
