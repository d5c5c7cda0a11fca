#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/city/BuildingPictures.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuildingSelectOptions.h"
#include "screens/city/SceneShard.h"
#include "ui/UICanvasManager.h"

#include <QQmlEngine>

void register_city(ui::UICanvasManager& canvas)
{
    qmlEngine(canvas.behind())->addImageProvider("building", new BuildingPictures);
    auto* map = new CityMap(canvas);  // it ends with the canvas
    canvas.client.scenes.provide(SceneKind::Shard, [map] { return std::make_unique<SceneShard>(*map); });

    canvas.openers.OpenPanelForBuilding = [&canvas](int x, int y) {
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>(); panel && !panel->isPanelClosing())
            return panel->SetBuilding(x, y);
        canvas.open<PnlBuildingSelectOptions>(x, y);
    };
    canvas.openers.SetCurrentBuildingInfoPanelToNewBuilding = [&canvas](int x, int y) {
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>()) panel->SetBuilding(x, y);
    };
}
