#pragma once

#include "client/city/build/BuildingRing.h"
#include "screens/city/map/CityMapView.h"
#include "ui/BehaviourPanel.h"
#include "ui/RadialUIHelper.h"

class Building;
class CityMap;
class HandMode;
class Shard;

/// The ring of actions around what the player has chosen in his city: a building, a road, scrub, a ruin. While he
/// carries a building or draws roads it is a cross and a tick.
class PnlBuildingRadialUI : public ui::Panel<"city/PnlBuildingRadialUI"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init();
    /// The ring that is open, or a new one: one that fades away serves nobody any more.
    static PnlBuildingRadialUI& on(ui::UICanvasManager& canvas);

    void SetSelectedBuilding(int buildingID);
    int selectedBuilding() const { return m_for == For::building && !isPanelClosing() ? m_buildingID : 0; }
    void SetupButtonsForRoadRuinScrub(IPoint tile);
    /// Goes with what the player carries or draws by now. `ended` runs when he has placed it or given it up.
    using Ended = std::function<void(bool isPlaced)>;
    void SetupButtonsForPlacement(Ended ended = {});

    /// A tap that just missed the cross or the tick; it shall not carry the building there.
    bool isBesideButton(QPointF pixelOfMap) const;

    /// A button, its title or a line below it lies there, in the window.
    bool covers(const QRectF& area) const;

    /// Gives up what is being carried, too.
    void TryToDestroy();
    void OnCustomClose() override { TryToDestroy(); }
    bool hasWayOut() const override { return true; }

private:
    enum class For { nothing, building, tile, placement };

    static CityMap* mapOf(const ui::UICanvasManager& canvas);
    const Shard* shard() const;
    HandMode* hand() const;  // what the player holds, or nullptr
    void start(For purpose, IPoint tile, int size);
    void add(const RingAction& action, const ui::Text& title, const ui::Text& body, Action run);
    void addPage(const RingAction& action);
    void show();
    void makeRoom();
    QPointF middle() const;
    double halfWidth() const;
    void follow();
    void followCarried();
    QPointF onCanvas(QPointF world) const;
    void updatePlacement();
    void confirm();
    void update();
    void showRepair(const Building& building) const;

    void DeleteConfirmed();
    void ClearScrub(const ClearableTile& clearable);

    CityMap& m_map = *mapOf(canvas);
    ui::RadialUIHelper m_ring{root, "ring"};
    For m_for = For::nothing;
    IPoint m_tile;  // north-west
    int m_size = 1;
    int m_buildingID = 0;
    std::optional<IPoint> m_roadTakenBefore;
    double m_shownRadius = 0;
    int m_side = 0;                               // where both buttons stand, at the screen's edge
    std::optional<CityMapView::Detour> m_detour;  // to have room
    std::string m_shown;                          // of a building: drawn anew only when that changes
    bool m_isWaiting = false, hasShownBarbTriggerWarning = false;
    Ended m_ended;
    bool m_isPlaced = false;
    bool m_isUpgradePaid = true;
    int m_missingForUpgrade = 0;
};
