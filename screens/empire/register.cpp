#include "client/Client.h"
#include "client/empire/EmpireVillages.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "screens/empire/ArmyList.h"
#include "screens/empire/BehaviourInvasionMarker.h"
#include "screens/empire/BehaviourPnlEmpireLegend.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/PnlEmpireCity.h"
#include "screens/empire/PnlEmpireCitySelector.h"
#include "screens/empire/PnlEmpireDockingUI.h"
#include "screens/empire/PnlEmpireLegion.h"
#include "screens/empire/PnlEmpireSearchbar.h"
#include "screens/empire/PnlInvasionMarker.h"
#include "screens/empire/PnlJoinCity.h"
#include "screens/empire/modes/ChooseHomeMode.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Empire.h"
#include "ui/ways/Hud.h"
#include "ui/ways/Scenes.h"

namespace {

/// Opens and closes the empire map with its scene.
struct SceneEmpire : RScene {
    SceneEmpire(EmpireMap& map, ui::UICanvasManager& canvas) : map(map), canvas(canvas) {}
    void Initialise() override
    {
        map.open();
        canvas.openOnce<BehaviourInvasionMarker>();
        chooseFirstHome(canvas, map);
        continueChoice(canvas, map, std::exchange(interruptedChoice, {}));
    }
    void OnUnload() override
    {
        // The player may only have a look at a city.
        if (const auto* choice = canvas.modes.as<ChooseHomeMode>()) interruptedChoice = choice->offer;
        map.close();
    }
    void UpdateFunction() override { map.update(); }
    EmpireMap& map;
    ui::UICanvasManager& canvas;
    HomeOffer interruptedChoice;
};

/// Several armies on one side of a place.
struct Crowd {
    int64_t shardID;
    bool isHostile;  // the place's attackers, not its defenders
};

/// Returns the crowd in which an army stands; none when it is alone or marches.
std::optional<Crowd> findCrowd(const Client& client, int64_t moverID)
{
    const auto mover = client.empire.movers.find(moverID);
    if (!mover || !mover->isArmy() || mover->isMoving(client.serverClock.getCurrentSystemTime())) return {};
    const Crowd crowd{mover->endShardID, mover->hostile};
    return listArmies(client, crowd.shardID, crowd.isHostile).size() > 1 ? std::optional(crowd) : std::nullopt;
}

/// Fills the display with the parts that always lie over the map.
void fillDisplay(ui::UICanvasManager& canvas, ui::ways::Empire& empireWays)
{
    auto& display = canvas.to<ui::ways::Hud>();
    display.Searchbar = [&canvas](const ui::Item& parent) { canvas.openIn<PnlEmpireSearchbar>(parent); };
    display.CitySelector = [&canvas](const ui::Item& parent) { canvas.openIn<PnlEmpireCitySelector>(parent); };
    // The legend opens in this part of the display, but only when its button is pressed. A second press closes it.
    display.Legend = [&canvas, &empireWays](const ui::Item& parent) {
        empireWays.OpenEmpireMapLegendPanel = [&canvas, &empireWays, parent] {
            if (auto* legend = canvas.findOpen<BehaviourPnlEmpireLegend>()) return legend->FadeAwayAndDestroyPanel();
            // Closes the map's panels: the legend would cover a place's close button.
            empireWays.OpenEmpireCityPanel(-1);
            canvas.openIn<BehaviourPnlEmpireLegend>(parent);
        };
    };
}

/// Opens the panels of places and travellers, one at a time.
void providePanels(ui::UICanvasManager& canvas, ui::ways::Empire& empireWays, EmpireMap* map)
{
    empireWays.CloseEmpireMapLegendPanel = [&canvas] { canvas.fadeAway<BehaviourPnlEmpireLegend>(); };
    const auto makeRoom = [&canvas, &empireWays] {
        empireWays.CloseEmpireMapLegendPanel();  // it would cover the new panel's close button
        // The report of a lost suburb would cover the panel, too.
        if (auto* reports = canvas.findOpen("PnlReports")) reports->FadeAwayAndDestroyPanel();
    };
    empireWays.OpenEmpireCityPanel = [&canvas, map, makeRoom](int64_t shardID) {
        canvas.fadeAway<PnlEmpireLegion>();
        canvas.fadeAway<PnlInvasionMarker>();
        if (shardID < 1) return map->closePlacePage();  // a tap on free land
        makeRoom();
        map->select(shardID);
        map->keepPlaceVisible(shardID);
        if (auto* panel = canvas.findOpen<PnlEmpireCity>()) panel->SetSelected(shardID);
        else canvas.open<PnlEmpireCity>(shardID);
    };
    empireWays.OpenInvasionMarkerPanel = [&canvas, &empireWays, makeRoom](int32_t marker) {
        empireWays.OpenEmpireCityPanel(-1);  // closes the map's panels
        makeRoom();
        canvas.open<PnlInvasionMarker>(marker);
    };
    empireWays.OpenEmpireLegionPanel = [&canvas, map](int64_t moverID) {
        map->closePlacePage();
        canvas.fadeAway<PnlInvasionMarker>();
        auto* ring = canvas.findOpen<PnlEmpireLegion>();
        const bool isSecondTap = ring && ring->selected() == moverID;
        if (ring) ring->FadeAwayAndDestroyPanel();
        if (const auto crowd = findCrowd(canvas.client, moverID))  // the panel lists its armies
            return void(canvas.open<PnlEmpireDockingUI>(crowd->shardID, crowd->isHostile));
        if (!isSecondTap) canvas.open<PnlEmpireLegion>(moverID);  // a second tap only closes the ring
    };
}

}

void register_empire(ui::UICanvasManager& canvas)
{
    auto* map = new EmpireMap(canvas);  // owned by the canvas
    SceneUpdater& scenes = canvas.client.scenes;
    scenes.provide(SceneKind::Empire, [map, &canvas] { return std::make_unique<SceneEmpire>(*map, canvas); });

    auto& empireWays = canvas.to<ui::ways::Empire>();
    providePanels(canvas, empireWays, map);
    empireWays.CommandLegionOnMap = [&canvas, &scenes, map](int32_t legionID) {
        const auto command = [&canvas, moverID = EmpireMovers::createID(MMVO::LEGION, legionID)] {
            if (canvas.client.empire.movers.find(moverID)) canvas.open<PnlEmpireLegion>(moverID);
        };
        if (scenes.IsInEmpireScene()) return command();
        QObject::connect(map, &EmpireMap::opened, map, command, Qt::SingleShotConnection);
        scenes.OpenEmpireMap();
    };

    empireWays.OpenEmpireCitySelectorToFound = [&canvas, &scenes, map](int32_t cityID, ProvinceZones region) {
        const HomeOffer offer = offerFor(canvas.client, cityID);
        if (offer.cityID < 0) return;
        if (!scenes.IsInEmpireScene()) scenes.OpenEmpireMap();
        // Orders on the empire map concern the displayed city, so the one that moves is displayed.
        if (offer.isMove() && offer.currentShardID != canvas.client.game.PlayingShardID)
            scenes.changeShard(offer.currentShardID);
        chooseHome(canvas, *map, offer, region);
    };
    empireWays.OpenJoinCityPanel = [&canvas, map](int64_t shardID) {
        const HomeOffer offer = currentOffer(canvas);
        if (offer.cityID < 0) return;
        map->closePlacePage();
        canvas.open<PnlJoinCity>(shardID, offer);
    };

    fillDisplay(canvas, empireWays);
    auto& ways = canvas.to<ui::ways::Scenes>();
    ways.ShowOnEmpireMap = [&canvas, &scenes, map](int64_t shardID) {
        canvas.closePanelsOverMap();
        map->show(shardID);
        if (!scenes.IsInEmpireScene()) scenes.OpenEmpireMap();
    };
    ways.FollowOnEmpireMap = [&canvas, &scenes, map](int64_t moverID, int64_t goal) {
        canvas.closePanelsOverMap();
        map->follow(moverID, goal);
        if (!scenes.IsInEmpireScene()) scenes.OpenEmpireMap();
    };
}
