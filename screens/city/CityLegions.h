#pragma once

#include "base/Lifetime.h"
#include "client/ClientEnums.h"
#include "client/city/entities/ClientEntities.h"
#include "model/layer/Combat.h"
#include "screens/city/map/CityFigures.h"
#include "screens/city/map/PlacementCharacterSprite.h"
#include "ui/WorldSpaceLabel.h"

#include <map>
#include <span>

class CityMapView;
class Client;
struct Legion;

namespace engine {
class MapPin;
}
namespace ui {
class UICanvasManager;
}

/// The armies of the city that is shown: their figures move, and the player's own legion takes his orders. He taps it
/// for its ring, drags it or taps a tile to see the way, and chooses whom it attacks.
class CityLegions {
public:
    CityLegions(ui::UICanvasManager& canvas, CityMapView& map);
    ~CityLegions();

    /// After each update of the city and each deed.
    void refresh();
    /// Once a frame.
    void update();
    void clear();

    /// True when the tap was for an army, or for one that was selected.
    bool tap(QPointF pixel);
    /// The action on the map changes. False when the legion can't march.
    bool enter(ClientDefinitions action, int data);
    void leave(ClientDefinitions action);

    /// Selects an army and opens its ring, unless it is on the march.
    void OpenLegionMarkerSelectOptions(int entityID);
    void RemoveCharacterControls();

    // ---- For the ring
    int selectedEntity() const { return m_selected; }
    /// None while another player's army is selected.
    const Legion* selectedLegion() const;
    bool hasTargets() const { return !m_targets.attackableEntities.empty() || !m_targets.attackableBuildings.empty(); }
    /// To its barracks, also from another city.
    void sendHome(int entityID);
    /// Out onto the empire map, which opens then.
    void leaveCity(int entityID);
    /// Why it can't leave; nothing when it can.
    ErrorCodes whyNotOut(int entityID) const;
    /// The next tap chooses one of them.
    void chooseTarget();
    /// On the screen, in pixels of the map.
    QPointF placeOnScreen(int entityID) const;

private:
    struct Badge {  // a battle or a repair that takes its time
        engine::MapPin* pin = nullptr;
        ui::WorldSpaceLabel label;
    };

    void forgetArmies();
    const Legion* myLegion(int entityID) const;
    PlacementCharacterSprite::Preview plan(IPoint tile);
    /// The tile itself, or the nearest one that he can reach: barbarians let nobody come close to their huts.
    IPoint nearestWayTo(IPoint tile);
    void preview(IPoint tile);
    void sendLegion();
    void refuse();
    void showCost();
    AttackableItems targetsOf(int entityID) const;
    void markTarget(QPointF middle, double radius, double height, std::function<void()> attack);
    void forgetMarks();
    void findTargets();
    void watchMarch();
    void AttackTarget(const EPtr* army, const Building* building);
    void updateBadges();
    bool takesDrag(QPointF pixel);

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    CityMapView& m_map;
    ClientEntities m_entities;
    CityFigures m_figures;
    PlacementCharacterSprite m_placement;
    std::unique_ptr<LayerData> m_layers;
    AttackableItems m_targets;
    std::map<int, Badge> m_badges;         // by entity
    std::vector<engine::MapPin*> m_marks;  // over all whom the legion can attack, while the player chooses
    engine::MapPin* m_costPin = nullptr;
    ui::WorldSpaceLabel m_cost;
    ui::Item m_confirm;
    ErrorCodes m_refusal{};
    int m_commandPoints = 0;
    int m_selected = 0;
    int m_marching = 0;  // the legion that he has sent; it shows its ring again when it has reached an enemy
    bool m_isOnItsWay = false;
    int64_t m_sentAt = 0;  // game tick
    int64_t m_lastSecond = -1;
    std::vector<QMetaObject::Connection> m_connections;
    Lifetime m_lifetime;
};
