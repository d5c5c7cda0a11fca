#pragma once

#include "base/Lifetime.h"
#include "client/city/entities/ClientEntities.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "screens/city/map/CityFigures.h"
#include "screens/city/map/PlacementCharacterSprite.h"
#include "ui/WorldSpaceLabel.h"

#include <QElapsedTimer>
#include <QObject>

#include <map>
#include <optional>

class CityMapView;
class Client;
class Shard;
struct Legion;

namespace engine {
class MapPin;
}
namespace ui {
class UICanvasManager;
}

/// The armies on the map of a city. It moves their figures, selects one that is tapped and opens its ring. While the
/// player's own legion is sent or chooses a target, SendLegionMode or ChooseTargetMode handles the taps.
class CityLegions : public QObject {
public:
    CityLegions(ui::UICanvasManager& canvas, CityMapView& map);
    ~CityLegions() override;

    /// Called after each update of the city and each action of the player.
    void refresh();
    /// Called once a frame.
    void update();
    void clear();

    /// Handles a tap while no mode is active. Returns true when it hit an army or ended a selection.
    bool tap(QPointF pixel);

    /// Selects an army and opens its ring. Does nothing while the army marches.
    void OpenLegionMarkerSelectOptions(int entityID);
    /// Handles a tap on the selected army, which closes its ring. A ring that has just opened by itself stays, as the
    /// tap was meant to open it.
    void tapSelected();
    /// Ends the selection and closes its ring.
    void RemoveCharacterControls();
    int selectedEntity() const { return m_selected; }
    /// Returns nullptr while another player's army is selected.
    const Legion* selectedLegion() const { return myLegion(m_selected); }
    /// What the selected legion can attack.
    const AttackableItems& targets() const { return m_targets; }
    bool hasTargets() const { return !m_targets.isEmpty(); }
    /// Returns the player's legion that can attack this army from where it stands, or nullptr.
    const Legion* findLegionAgainst(int armyID) const;
    /// Returns the attackable building under a pixel.
    std::optional<Building> targetAt(QPointF pixel) const;
    /// Returns whether the pixel shows an enemy that the selected legion could attack if it were closer.
    bool isOutOfReach(QPointF pixel) const;
    /// Marks all targets when the tap hit one of them; the next tap attacks. Returns false when it hit none.
    bool offerAttackAt(QPointF pixel);
    /// Sends a legion to a tile and ends the selection, unless the order is refused.
    void march(int entityID, IPoint target);
    /// Sends the legion out of the city and opens the empire map.
    void leaveCity(int entityID);

    /// Returns the player's legion behind a marker, or nullptr.
    const Legion* myLegion(int entityID) const;
    /// Returns the entity whose figure is under a pixel of the map; 0 = none.
    int armyAt(QPointF pixel) const { return m_figures.armyAt(pixel); }
    CharacterLook lookOf(int entityID) const { return m_figures.lookOf(entityID); }
    /// Returns where the army stands on the map.
    QPointF placeOf(int entityID) const { return m_figures.placeOf(entityID); }
    /// Returns where the army stands in the view, in pixels, when the camera has finished its movement.
    QPointF placeOnScreen(int entityID) const;
    /// Returns the blocking circles that matter to the legion if it stands on `tile`.
    std::vector<BlockingCircle> circlesAround(const EPtr& legion, IPoint tile) const;
    /// Returns for how many seconds a battle keeps the army busy; 0 = it doesn't.
    int64_t secondsInBattle(const EPtr& army) const;
    /// Tells when the player can attack the army: after its battle, and in the player's own city not while the attacker
    /// is protected. Empty if it can be attacked now.
    std::string explainWaitForAttack(const EPtr& army) const;
    /// Returns whether the time left of an army's battle or repair is shown in this area of the window.
    bool hasTimeAt(const QRectF& area) const;
    /// Returns whether the legion would reach only inactive huts that it can't attack. In a city, only visitors and the
    /// owner of the ground can attack an inactive hut.
    bool isAtHutOfOthers(int entityID, IPoint tile) const;

    // For the modes of the map
    ui::UICanvasManager& canvas() { return m_canvas; }
    Client& client() { return m_client; }
    CityMapView& map() { return m_map; }
    const Shard* shard() const;  // nullptr while no city is loaded
    PlacementCharacterSprite& ghost() { return m_ghost; }
    /// Creates a round button above a pin of the map.
    ui::Item makeMedal(engine::MapPin* pin, const char* name, const char* sprite, const char* face, int size,
                       ui::Action action);

private:
    struct Badge {  // a label on the map: the time left of a battle or a repair, or the forum to attack
        engine::MapPin* pin = nullptr;
        ui::WorldSpaceLabel label;
    };

    void removeArmies();
    AttackableItems targetsOf(int entityID) const;
    void markBlockedGround(const EPtr& army);
    void explainWhyLegionStays() const;
    void watchMarch();
    bool isPlayerBusy() const;
    void updateBadges();
    void refreshCountdowns(const Shard& shard);
    void showGoal(const Shard& shard);
    void removeGoal();

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    CityMapView& m_map;
    ClientEntities m_entities;         // where armies, carts and ships are
    CityFigures m_figures;             // draws them
    PlacementCharacterSprite m_ghost;  // of the legion that the player is about to send
    AttackableItems m_targets;
    std::map<int, Badge> m_badges;  // by entity ID
    Badge m_goal;                   // over the forum that the player attacks
    int m_goalForumID = 0;
    int m_selected = 0;              // entity ID; 0 = none
    IPoint m_selectedTile;           // an army that has left this tile is deselected
    bool m_isEnemySelected = false;  // or was, when the last selection ended
    bool m_marksBlockedGround = false;
    int m_marching = 0;  // entity ID of the legion that was sent last; its ring opens again when it reaches an enemy
    bool m_hasSetOut = false;
    int64_t m_sentAt = 0;          // game tick
    QElapsedTimer m_openByItself;  // since a ring opened without a tap; invalid for any other ring
    int64_t m_lastSecond = -1;     // in which the countdowns were refreshed; -1 = they are outdated
    Lifetime m_lifetime;
};
