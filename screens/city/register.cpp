#include "client/Client.h"
#include "client/Notices.h"
#include "client/city/ShardHandling.h"
#include "client/scenes/SceneUpdater.h"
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

/// Opens a city and moves the camera to a tile as soon as the city is loaded.
void showPlace(ui::UICanvasManager& canvas, CityMap& map, int64_t shardID,
               const std::function<IPoint(const Shard& city)>& findTile)
{
    canvas.closePanelsOverMap();
    Client& client = canvas.client;
    const auto isThere = [&client, shardID] { return client.scenes.isCityShown(shardID); };
    if (!isThere()) client.scenes.OpenShardScene(shardID);
    const auto moveCamera = [&client, &map, isThere, findTile] {
        if (!isThere()) return;
        const IPoint tile = findTile(*client.shards.playingShard());
        if (tile.isTile()) map.view().CenterCameraToMapXY(tile);
    };
    Lifetime& awaited = canvas.to<ui::ways::Scenes>().awaitedPlace;
    awaited.end();  // an earlier request may still be waiting
    if (isThere()) return moveCamera();
    client.notices.listen(Topic::CityShown, awaited, [&client, &map, &awaited, moveCamera] {
        if (!client.shards.playingShard()) return;  // the player has only left the former city
        awaited.end();
        moveCamera();
        map.view().skipGlide();
    });
}

}

void register_city(ui::UICanvasManager& canvas)
{
    qmlEngine(canvas.mapArea())->addImageProvider("building", new BuildingPictures);
    auto* map = new CityMap(canvas);  // owned by the canvas
    canvas.client.scenes.provide(SceneKind::Shard, [map] { return std::make_unique<SceneShard>(*map); });

    auto& scenes = canvas.to<ui::ways::Scenes>();
    auto& ways = canvas.to<ui::ways::City>();
    scenes.ShowCity = [map, &canvas](int64_t shardID, IPoint tile) {
        showPlace(canvas, *map, shardID, [tile](const Shard&) { return tile; });
    };
    scenes.ShowForum = [map, &canvas](int64_t shardID, int64_t userID) {
        showPlace(canvas, *map, shardID, [userID](const Shard& city) { return city.findForumXYForUserID(userID); });
    };

    ways.OpenPanelPage = [&canvas](BuildingPanelFunctions page, IPoint tile) {
        if (auto* panel = canvas.findOpen<PnlBuildingSelectOptions>()) return panel->SetBuilding(tile, page);
        canvas.open<PnlBuildingSelectOptions>(tile, page);
    };
    ways.OpenPanelForBuilding = [&ways](IPoint tile) { ways.OpenPanelPage(BuildingPanelFunctions::info, tile); };
    ways.ClosePanelForBuilding = [&canvas] { canvas.fadeAway<PnlBuildingSelectOptions>(); };
    ways.SetCurrentBuildingInfoPanelToNewBuilding = [&canvas](IPoint tile) {
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>()) panel->switchTo(tile);
    };
    ways.OpenBuildingTypeInfo = [&canvas](buildingTypes type, int level) {
        canvas.open<PnlBuildingSelectOptions>(type, level);
    };
    using enum BuildingPanelFunctions;
    ways.OpenFromRing[info] = ways.OpenPanelForBuilding;
    ways.OpenFromRing[upgrade] = [&ways](IPoint tile) { ways.OpenPanelPage(upgrade, tile); };

    ways.PinOn = [map](double x, double y) { return ui::Item(map->view().pin(worldOf(x, y))); };
    ways.PinOnGoods = [map](IPoint tile) { return ui::Item(map->view().pin(map->view().bubblePlace(tile))); };
    ways.LookAt = [map](IPoint tile) { map->view().CenterCameraToMapXY(tile); };
    ways.SelectArmy = [map, &canvas](int entityID) {
        const Shard* shard = canvas.client.scenes.shownCity();
        const auto army = shard ? shard->findEntity(entityID) : std::nullopt;
        if (!army) return;
        map->legions().OpenLegionMarkerSelectOptions(entityID);
        // Last, as selecting the army also moves the camera.
        map->view().CenterCameraToMapXY(tileOf(*army));
    };
    ways.OpenBuildMenu = [&canvas, map] {
        map->legions().RemoveCharacterControls();
        canvas.close<PnlBuildingRadialUI>();
        // The reports lie where the menu opens.
        if (auto* reports = canvas.find("PnlReports")) reports->OnCustomClose();
        canvas.openOnce<PnlBuild>();
    };
    ways.OpenBuildingRadialUI = [&canvas] { canvas.openOnce<PnlBuildingRadialUI>().SetupButtonsForPlacement(); };
    ways.ReEnableBuildPanel = [&canvas] {
        if (auto* menu = canvas.find<PnlBuild>()) menu->ReEnablePanel();
    };
}
