#pragma once

#include "engine/map/MapCanvas.h"
#include "model/records/Legions.h"
#include "screens/battle/map/BattleBuildingTracker.h"
#include "screens/battle/map/BattleMissileTracker.h"
#include "screens/battle/map/BattleTroopTracker.h"
#include "screens/battle/map/BattleUnderlayBuilding.h"
#include "screens/battle/map/Battlefield.h"
#include "screens/battle/map/BehaviourCommandTarget.h"
#include "screens/battle/map/CameraKeys.h"

/// Draws a battle, without panels. It shows the state of a BattleMapCreator, which its owner advances.
class BattleMapView : public engine::MapCanvas {
public:
    /// Fills its parent. `battle` must outlive the view. The armies decide which pictures are loaded.
    BattleMapView(const BattleMapCreator& battle, const ShardArmy_Army& defenders,
                  const std::vector<Cohort_FormationSetup>& attackers, QQuickItem* parent);

    /// Loads the pictures of other troops, when the player changes cohorts before the battle.
    void changeAttackers(const std::vector<Cohort_FormationSetup>& attackers);

    /// Updates everything that the next frame draws. Called after the battle was advanced.
    void drawFrame(double seconds, int gameTick, bool isFirstTroopPlaced);

    // ---- The camera
    /// Turns by an eighth: -1 = to the left, 1 = to the right.
    void RotateCamera(int leftRight) { moveCamera().turnBy(-45 * leftRight); }
    /// Shows the attacker's deployment area.
    void lookAtDeployment();
    /// Shows the whole ground of the defender, next to a panel that covers `coveredPixels` at the left.
    void lookAtFort(double coveredPixels);
    /// Shows the enemy, above the buttons.
    void lookAtEnemy();
    /// Shows the enemy and the part of the deployment area that faces it, between the headings and the buttons.
    void lookAtBothSides();
    /// Follows the pressed keys. Called once a frame.
    void moveByKeys(double seconds) { m_keys.move(moveCamera(), seconds); }

    /// Returns the point of the field at a pixel, in cells; none outside the map.
    std::optional<QPointF> pointAt(QPointF pixel) const;
    const BattleTroop* defenderAt(QPointF pixel) const;
    const BattleBuilding* buildingAt(QPointF pixel) const;

    // ---- Previews
    BehaviourCommandTarget powerPreview;
    BehaviourCommandTarget rangeCircle;
    bool showsDeploymentArea = false;
    struct Ghost {  // the cohort that is about to be placed
        eTroopType troopType = eTroopType::none;
        int troops = 0;
        QPointF corner;  // the cell with the lowest coordinates
        bool isValid = false;
    };
    std::optional<Ghost> ghost;
    /// Draws more things with every frame.
    std::function<void(BattleBrush&)> extras = [](BattleBrush&) {};

    void SetShadow(bool isOn) { m_brush.hasShadows = isOn; }

    /// Called once for each defending cohort that falls during the battle, with its place. Captains don't count.
    std::function<void(QPointF)> formationFell = [](QPointF) {};

    /// Called on a right click: the player cancels the current selection.
    std::function<void()> selectionCancelled = [] {};

protected:
    void geometryChange(const QRectF& now, const QRectF& before) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    std::optional<QPointF> middleOfEnemy() const;  // none without living defenders
    void drawDeploymentArea();
    void drawGhost();

    const BattleMapCreator& m_battle;
    CameraKeys m_keys;
    BattleSprites m_sprites;
    Battlefield m_field;
    BattleBrush m_brush;
    std::vector<BattleTroopTracker> m_attackers;
    std::vector<BattleTroopTracker> m_defenders;
    std::vector<BattleBuildingTracker> m_buildings;
    std::map<int, BattleUnderlayBuilding> m_formations;  // the defending cohorts, by formationID
    BattleMissileTracker m_missiles;
    int m_shownBattle = -1;  // edition of the battle that the trackers belong to
};
