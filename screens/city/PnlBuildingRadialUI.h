#pragma once

#include "client/city/build/BuildingRing.h"
#include "model/records/BuildingCalls.h"
#include "screens/city/CityMap.h"
#include "screens/city/map/CityMapView.h"
#include "ui/BehaviourPanel.h"
#include "ui/RadialUIHelper.h"

class Building;
class PlacementMode;
class Shard;

/// The ring of actions around what the player has selected in the city: a building, a road, scrub or a ruin. While a
/// building is carried or roads are drawn, it has only a cross and a tick.
class PnlBuildingRadialUI : public ui::Panel<"city/PnlBuildingRadialUI"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init();

    void SetSelectedBuilding(int buildingID);
    int selectedBuilding() const { return m_purpose == Purpose::Building && !isPanelClosing() ? m_buildingID : 0; }
    void SetupButtonsForRoadRuinScrub(IPoint tile);
    using OnEnd = std::function<void(bool isPlaced)>;
    /// Shows the cross and the tick for what the player carries or draws. `onEnd` runs when it was placed or given up.
    void SetupButtonsForPlacement(OnEnd onEnd = {});

    /// Returns whether a tap only just missed the cross or the tick. It was meant for them, and mustn't move the
    /// building. While the guide asks for a tile, all taps are meant for the ground.
    bool isBesideButton(QPointF pixelOfMap) const;

    /// Returns whether a button or a text of the ring lies in this area of the window.
    bool covers(const QRectF& area) const;

    /// Closes the ring and gives up what is being carried.
    void TryToDestroy();
    void OnCustomClose() override { TryToDestroy(); }
    bool closesOnEscape() const override { return true; }

private:
    enum class Purpose { Nothing, Building, Tile, Placement };

    const Shard* shard() const;
    PlacementMode* placement() const;  // what the player holds, or nullptr
    void startRing(Purpose purpose, IPoint tile, int size, bool keepsButtons = false);
    void add(const RingAction& action, const Text& title, const Text& body, Action run);
    void addButton(const RingAction& action);
    void addButtonWithoutPage(const RingAction& action, const std::string& title, const std::string& body);
    void addMarch(const RingAction& action, const std::string& title, const std::string& body);
    bool hasUpgrade() const;
    /// Returns an action that closes the ring first.
    Action closeThen(Action nextStep);
    void placeButtons();
    void makeRoom();
    void addRoadButtons(const ClearableTile& road, const std::string& refusal);
    QPointF middle() const;
    double halfBuildingWidth() const;
    double radiusThatFits() const;
    void follow();  // moves the ring to where the map shows its middle now
    void followCarried();
    QPointF onCanvas(QPointF world) const;
    void updatePlacement();
    bool isMarkElsewhere() const;
    void showCancelButton();
    void confirm();
    void update();
    void updateTile();
    void showRepair(const Building& building) const;

    void DeleteConfirmed();
    void ClearScrub(const ClearableTile& clearable, const std::optional<PlaceBuildingParams>& replacement = {});

    CityMap& m_map = *CityMap::of(canvas);
    ui::RadialUIHelper m_ring{root, "ring"};
    Purpose m_purpose = Purpose::Nothing;
    IPoint m_tile;  // the building's north-west tile; of a ruin the south-west one
    int m_size = 1;
    int m_buildingID = 0;
    std::optional<IPoint> m_roadRemovedLast;
    double m_shownRadius = 0;  // of the ring on show; 0 = the buttons have yet to be placed
    int m_side = 0;            // of the cross and the tick: -1 = both left, 0 = one on each side, 1 = both right
    std::optional<CityMapView::Detour> m_detour;  // the camera's move that made room for the ring
    // The state of the building on show. The ring is rebuilt only when it changes. Empty = no building.
    std::string m_shown;
    bool m_lacksPoints = false;  // for removing what stands on the selected tile
    bool hasShownBarbTriggerWarning = false;
    OnEnd m_onEnd;
    bool m_isPlaced = false;
    bool m_hasAllForUpgrade = true;  // goods and research
    int m_numMissingForUpgrade = 0;  // kinds of goods and services
};
