/*
 * Connects the city scene and its panels with the rest of the client. register_city creates the
 * map, hands it to the scenes of kind Shard and fills the function tables Scenes and City, through
 * which callers reach cities, panels and pins. The ways to a place in a city share showPlace,
 * which opens the city if needed and runs the camera move once it is there. The functions hold the
 * map by pointer and the canvas by reference, so both must outlive every call through the tables.
 */
#include "client/Client.h"
#include "client/Notices.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "model/city/PlayerInSlot.h"
#include "model/rules/Legions.h"
#include "screens/city/BuildingPictures.h"
#include "screens/city/CityLegions.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlBuildingSelectOptions.h"
#include "screens/city/map/CityMapView.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/City.h"
#include "ui/ways/Scenes.h"

#include <QQmlEngine>

namespace {

/// Opens and closes the city's map with its scene.
struct SceneShard : RScene {
    explicit SceneShard(CityMap& map) : map(map) {}
    void Initialise() override { map.open(); }
    void OnUnload() override { map.close(); }
    void UpdateFunction() override { map.update(); }
    CityMap& map;
};

/// Opens a city and calls `show`, which moves the camera, as soon as the city is loaded.
void showPlace(ui::UICanvasManager& canvas, CityMap& map, int64_t shardID,
               const std::function<void(const Shard& city)>& show)
{
    canvas.closePanelsOverMap();
    Client& client = canvas.client;
    // A function rather than a value, because the listener below has to ask again after the scene
    // has changed.
    const auto isThere = [&client, shardID] { return client.scenes.isCityShown(shardID); };
    if (!isThere()) client.scenes.OpenShardScene(shardID);
    // One Lifetime serves all requests, so a new one replaces the one still waiting: after
    // requests for city A and then B, only B's camera move is left.
    Lifetime& awaited = canvas.to<ui::ways::Scenes>().awaitedPlace;
    awaited.end();  // an earlier request may still be waiting
    // Asked again, as the city may have been on the screen from the start. Then nothing is left to
    // wait for, and no listener is added.
    if (isThere()) return show(*client.shards.playingShard());
    client.notices.listen(Topic::CityShown, awaited, [&client, &map, &awaited, isThere, show] {
        const Shard* city = client.shards.playingShard();
        if (!city) return;  // the player has only left the former city
        // Whichever city appears ends the wait. If it isn't the requested one, `show` isn't called
        // and the request lapses, so a later visit doesn't move the camera unexpectedly.
        awaited.end();
        if (isThere()) show(*city);
        map.view().skipGlide();
    });
}

}

void register_city(ui::UICanvasManager& canvas)
{
    qmlEngine(canvas.mapArea())->addImageProvider("building", new BuildingPictures);
    auto* map = new CityMap(canvas);  // owned by the canvas
    // Each opening of the scene gets a new SceneShard, but they all refer to this one map.
    canvas.client.scenes.provide(SceneKind::Shard, [map] { return std::make_unique<SceneShard>(*map); });

    auto& scenes = canvas.to<ui::ways::Scenes>();
    auto& ways = canvas.to<ui::ways::City>();
    const auto lookAt = [map](IPoint tile) {
        // A position that is no tile leaves the camera alone, so ShowCity can also open a city
        // without a goal in it.
        if (tile.isTile()) map->view().CenterCameraToMapXY(tile);
    };
    scenes.ShowCity = [=, &canvas](int64_t shardID, IPoint tile) {
        showPlace(canvas, *map, shardID, [=](const Shard&) { lookAt(tile); });
    };
    scenes.ShowForum = [=, &canvas](int64_t shardID, int64_t userID) {
        showPlace(canvas, *map, shardID, [=](const Shard& city) { lookAt(city.findForumXYForUserID(userID)); });
    };
    scenes.ShowLegion = [=, &canvas](int64_t shardID, int32_t legionID) {
        showPlace(canvas, *map, shardID, [=, &canvas](const Shard& city) {
            // Looked up only now, with the city loaded. If the legion or its marker isn't found,
            // the city stays open without a selection or a camera move.
            const Legion* legion = findLegion(canvas.client.user, legionID);
            const auto marker = legion ? findMarker(city, *legion) : std::nullopt;
            if (!marker) return;
            map->legions().OpenLegionMarkerSelectOptions(marker->entityID());
            lookAt(tileOf(*marker));  // last, as selecting the legion also moves the camera
        });
    };

    ways.OpenPanelPage = [&canvas](BuildingPanelFunctions page, IPoint tile) {
        // A panel that is already open changes its tile and page instead of getting a second one
        // beside it.
        if (auto* panel = canvas.findOpen<PnlBuildingSelectOptions>()) return panel->SetBuilding(tile, page);
        canvas.open<PnlBuildingSelectOptions>(tile, page);
    };
    ways.OpenPanelForBuilding = [&ways](IPoint tile) { ways.OpenPanelPage(BuildingPanelFunctions::info, tile); };
    ways.ClosePanelForBuilding = [&canvas] { canvas.fadeAway<PnlBuildingSelectOptions>(); };
    ways.SetCurrentBuildingInfoPanelToNewBuilding = [&canvas](IPoint tile) {
        // Without a panel this does nothing: it redirects one but doesn't open one.
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>()) panel->switchTo(tile);
    };
    ways.OpenBuildingTypeInfo = [&canvas](buildingTypes type, int level) {
        canvas.open<PnlBuildingSelectOptions>(type, level);
    };
    using enum BuildingPanelFunctions;
    // Takes the function assigned above, so this line has to stay below that assignment.
    ways.OpenFromRing[info] = ways.OpenPanelForBuilding;
    ways.OpenFromRing[upgrade] = [&ways](IPoint tile) { ways.OpenPanelPage(upgrade, tile); };

    ways.PinOn = [map](double x, double y) { return ui::Item(map->view().pin(worldOf(x, y))); };
    ways.PinOnGoods = [map](IPoint tile) { return ui::Item(map->view().pin(map->view().bubblePlace(tile))); };
    ways.LookAt = lookAt;
    ways.OpenBuildMenu = [&canvas, map] {
        map->legions().RemoveCharacterControls();
        canvas.close<PnlBuildingRadialUI>();
        // The reports lie where the menu opens.
        if (auto* reports = canvas.findOpen("PnlReports")) reports->FadeAwayAndDestroyPanel();
        canvas.openOnce<PnlBuild>();
    };
    ways.OpenBuildingRadialUI = [&canvas] { canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForPlacement(); };
    ways.ReEnableBuildPanel = [&canvas] {
        if (auto* menu = canvas.find<PnlBuild>()) menu->ReEnablePanel();
    };
}
