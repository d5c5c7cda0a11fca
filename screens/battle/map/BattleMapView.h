#pragma once

#include "engine/map/MapCanvas.h"
#include "model/records/Legions.h"
#include "screens/battle/map/BattleBuildingTracker.h"
#include "screens/battle/map/BattleMissileTracker.h"
#include "screens/battle/map/BattleTroopTracker.h"
#include "screens/battle/map/BattleUnderlayBuilding.h"
#include "screens/battle/map/Battlefield.h"
#include "screens/battle/map/BehaviourCommandTarget.h"

/// The battle on the screen, without panels. It draws what a BattleMapCreator tells; whoever owns it moves that on.
class BattleMapView : public engine::MapCanvas {
public:
    /// Fills its parent. `battle` must live longer. The armies decide which pictures are read.
    BattleMapView(const BattleMapCreator& battle, const ShardArmy_Army& defenders,
                  const std::vector<Cohort_FormationSetup>& attackers, QQuickItem* parent);

    /// Before the battle the player may still give his cohorts other troops.
    void changeAttackers(const std::vector<Cohort_FormationSetup>& attackers);

    /// After the battle has moved on, before the frame is drawn.
    void show(double seconds, int gameTick, bool isFirstTroopPlaced);

    // ---- The camera turns in eighths of a circle: 1 to the right, -1 to the left.
    void RotateCamera(int leftRight) { moveCamera().turnBy(-45 * leftRight); }
    /// From the whole field down to where the attacker lines up.
    void lookAtDeployment();
    /// The defender's ground, whole; so many pixels at the left are covered.
    void lookAtFort(double coveredPixels);
    /// Whoever scouts wants to see whom he will fight, above the buttons.
    void lookAtEnemy();
    /// Where attackers are placed, and so far ahead that the enemy is in sight, too.
    void lookAtBothSides();

    /// The point of the field under a pixel, in cells; none beside the map.
    std::optional<QPointF> pointAt(QPointF pixel) const;
    const BattleTroop* defenderAt(QPointF pixel) const;
    const BattleBuilding* buildingAt(QPointF pixel) const;

    // ---- What the player is about to do
    BehaviourCommandTarget powerPreview;
    BehaviourCommandTarget rangeCircle;
    bool showsDeploymentArea = false;
    struct Ghost {  // the cohort that he is about to place
        eTroopType troopType = eTroopType::none;
        int troops = 0;
        QPointF at;  // the upper left cell
        bool isValid = false;
    };
    std::optional<Ghost> ghost;
    int markedCohort = -2;  // the men of this one stand out
    /// What its owner draws besides, with every frame.
    std::function<void(BattleBrush&)> extras = [](BattleBrush&) {};

    void SetShadow(bool isOn) { m_brush.hasShadows = isOn; }

    /// Told once for each defending cohort, with the place where it stood.
    std::function<void(QPointF)> formationFell = [](QPointF) {};

    /// The other mouse button: the player puts away what he has in his hand.
    std::function<void()> putAway = [] {};

protected:
    void geometryChange(const QRectF& now, const QRectF& before) override;
    void mousePressEvent(QMouseEvent* event) override;
    void mouseReleaseEvent(QMouseEvent* event) override;

private:
    std::optional<QPointF> middleOfEnemy() const;  // none before anybody stands there
    void drawDeploymentArea();
    void drawGhost();

    const BattleMapCreator& m_battle;
    BattleSprites m_sprites;
    Battlefield m_field;
    BattleBrush m_brush;
    std::vector<BattleTroopTracker> m_attackers, m_defenders;
    std::vector<BattleBuildingTracker> m_buildings;
    std::map<int, BattleUnderlayBuilding> m_formations;
    BattleMissileTracker m_missiles;
    int m_shownBattle = -1;
};
