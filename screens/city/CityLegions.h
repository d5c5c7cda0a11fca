#pragma once

#include "base/Lifetime.h"
#include "client/city/entities/ClientEntities.h"
#include "model/layer/BlockingCircles.h"
#include "model/layer/Combat.h"
#include "screens/city/map/CityFigures.h"
#include "screens/city/map/PlacementCharacterSprite.h"
#include "ui/WorldSpaceLabel.h"

#include <QObject>

#include <map>
#include <memory>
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

/// The armies of the city that is shown: their figures move, and one that is tapped is selected and gets its ring. What
/// the player's own legion does then are modes of the map: it looks for its way, or for whom it attacks.
class CityLegions : public QObject {
public:
    CityLegions(ui::UICanvasManager& canvas, CityMapView& map);
    ~CityLegions() override;

    /// After each update of the city and each deed.
    void refresh();
    /// Once a frame.
    void update();
    void clear();

    /// While no mode has the map. True when the tap was for an army, or for one that was selected.
    bool tap(QPointF pixel);

    /// Selects an army and opens its ring, unless it is on the march.
    void OpenLegionMarkerSelectOptions(int entityID);
    void RemoveCharacterControls();
    int selectedEntity() const { return m_selected; }
    /// None while another player's army is selected.
    const Legion* selectedLegion() const { return myLegion(m_selected); }
    /// Whom it can attack.
    const AttackableItems& targets() const { return m_targets; }
    bool hasTargets() const { return !m_targets.attackableEntities.empty() || !m_targets.attackableBuildings.empty(); }
    /// The building under a pixel if it is one of them.
    std::optional<Building> targetAt(QPointF pixel) const;
    /// There stands an enemy whom the selected legion could attack, were it closer.
    bool isOutOfReach(QPointF pixel) const;
    /// A tap on one of them marks all, and the next one attacks. False when there is none.
    bool threaten(QPointF pixel);
    /// Sends the selected legion there; it stays selected when it can't go.
    void march(int entityID, IPoint target);
    /// Out onto the empire map, which opens then.
    void leaveCity(int entityID);

    /// The player's legion behind a marker, or nullptr.
    const Legion* myLegion(int entityID) const;
    /// Whose figure is under a pixel of the map; 0 = nobody's.
    int armyAt(QPointF pixel) const { return m_figures.at(pixel); }
    CharacterLook lookOf(int entityID) const { return m_figures.lookOf(entityID); }
    /// Where its feet are on the map, and on the screen in pixels of the map.
    QPointF placeOf(int entityID) const { return m_figures.placeOf(entityID); }
    QPointF placeOnScreen(int entityID) const;
    /// Where an attacker of the city is bound to stay; -1 for anybody else.
    int areaOf(const EPtr& legion) const;
    /// Whose reach it is in, or would be on another tile.
    std::vector<BlockingCircle> circlesAround(const EPtr& legion, IPoint tile) const;

    // For its modes
    ui::UICanvasManager& canvas() { return m_canvas; }
    Client& client() { return m_client; }
    CityMapView& map() { return m_map; }
    const Shard* shard() const;  // nullptr while no city is there
    LayerData& layers() { return *m_layers; }
    PlacementCharacterSprite& ghost() { return m_ghost; }

private:
    struct Badge {  // a battle or a repair that takes its time
        engine::MapPin* pin = nullptr;
        ui::WorldSpaceLabel label;
    };

    void forgetArmies();
    AttackableItems targetsOf(int entityID) const;
    void showReach(const EPtr& army);
    void tellWhyItStays() const;
    void watchMarch();
    void updateBadges();
    void showGoal(const Shard& shard);

    ui::UICanvasManager& m_canvas;
    Client& m_client;
    CityMapView& m_map;
    ClientEntities m_entities;
    CityFigures m_figures;
    PlacementCharacterSprite m_ghost;  // of the legion that looks for its way
    std::unique_ptr<LayerData> m_layers;
    AttackableItems m_targets;
    std::map<int, Badge> m_badges;  // by entity
    Badge m_goal;                   // the forum that he attacks
    int m_selected = 0;
    IPoint m_selectedAt;  // who has marched on since then isn't selected any more
    bool m_showsReach = false;
    int m_marching = 0;  // the legion that he has sent; it shows its ring again when it has reached an enemy
    bool m_isOnItsWay = false;
    int64_t m_sentAt = 0;  // game tick
    int64_t m_lastSecond = -1;
    Lifetime m_lifetime;
};
