#pragma once

#include "base/Lifetime.h"
#include "client/Guide.h"
#include "client/city/CityViewer.h"
#include "client/city/NeighboursRounds.h"

#include <QObject>

#include <memory>
#include <set>
#include <utility>

class Building;
class CityCollector;
class CityLabels;
class CityLegions;
class CityMapView;
class LayerData;
struct MapTap;
class PlacementBuildingSprite;
class Shard;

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
    /// What the player carries over the map.
    PlacementBuildingSprite& ghost();
    CityCollector& collector();
    CityLegions& legions();
    CityLabels& labels();

    ui::UICanvasManager& canvas() { return m_canvas; }
    const CityViewer& viewer() const { return m_viewer; }
    /// For answers that change what the map shows.
    const Lifetime& lifetime() const { return m_lifetime; }

    /// To the player's forum; where he has none to his legion or his colony, else to the middle.
    /// On what is the player's own there; false when nothing is.
    bool CenterCamera();

Q_SIGNALS:
    /// What the player holds has come to another tile, or a stroke of road has changed.
    void carried();

private:
    void refresh();
    void judgeBubbles();
    void tellWhenWayIsFree(const Building& forum);
    void tellOfHuts(const std::vector<Building>& huts);
    void tellOfMissingServices();
    void tellOfNeighboursRounds();
    bool isWithoutLegionAtTreasure() const;
    void calmSigns();
    void takeSettings();
    void tap(QPointF pixel);
    void choose(QPointF pixel);
    void choose(const Guide::Mark& mark);
    void follow(const MapTap& tap);
    void tellWhyNothing(IPoint hit, bool canBuildInTown);
    bool isOnGoods(QPointF pixel);
    const Shard* shard() const;

    ui::UICanvasManager& m_canvas;
    CityMapView* m_view = nullptr;        // its parent is the canvas's place for maps
    std::unique_ptr<LayerData> m_layers;  // for searches
    std::unique_ptr<CityLegions> m_legions;
    std::unique_ptr<CityLabels> m_labels;
    std::unique_ptr<PlacementBuildingSprite> m_ghost;
    std::unique_ptr<CityCollector> m_collector;
    enum class Signs { States, Ranks, None } m_signs = Signs::States;
    CityViewer m_viewer;
    int64_t m_shownShard = -1, m_lastSecond = -1;
    int64_t m_shutInAt = 0;                                    // his city whose huts let no legion out, as last seen
    std::pair<int64_t, std::set<std::pair<int, int>>> m_huts;  // the city or town, and where they stood
    std::pair<int64_t, int> m_missingServices;                 // his city, and how many his houses lack, as last seen
    NeighboursRounds m_rounds;
    int m_attacker = 0;  // the entity of his legion that fights in this city
    bool m_hasForum = false;
    bool m_isOpen = false;
    Lifetime m_lifetime;
};
