#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "loc/Loc.h"
#include "screens/city/BuildingPictures.h"
#include "screens/city/CityMap.h"
#include "screens/city/PnlBuild.h"
#include "screens/city/PnlBuildingRadialUI.h"
#include "screens/city/PnlBuildingSelectOptions.h"
#include "screens/city/SceneShard.h"
#include "ui/Dialogs.h"
#include "ui/UICanvasManager.h"

#include <QQmlEngine>

void register_city(ui::UICanvasManager& canvas)
{
    qmlEngine(canvas.behind())->addImageProvider("building", new BuildingPictures);
    auto* map = new CityMap(canvas);  // it ends with the canvas
    canvas.client.scenes.provide(SceneKind::Shard, [map] { return std::make_unique<SceneShard>(*map); });

    canvas.client.lastRoundBegins = [&canvas] {
        ui::CreateInformationPanel(canvas, Loc::General::key_WelcomeToTheFinalAge(),
                                   Loc::General::key_EndOfWorldEnteredFinalEpoch() + "\n\n" +
                                       Loc::General::key_EndOfWorldChanges());
    };
    canvas.openers.OpenPanelForBuilding = [&canvas](int x, int y) {
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>(); panel && !panel->isPanelClosing())
            return panel->SetBuilding(x, y);
        canvas.open<PnlBuildingSelectOptions>(x, y);
    };
    canvas.openers.SetCurrentBuildingInfoPanelToNewBuilding = [&canvas](int x, int y) {
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>()) panel->SetBuilding(x, y);
    };
    canvas.openers.OpenBuildingTypeInfo = [&canvas](int type, int level) {
        canvas.open<PnlBuildingSelectOptions>(buildingTypes(type), level);
    };
    using enum BuildingPanelFunctions;
    canvas.openers.BuildingPages[info] = canvas.openers.OpenPanelForBuilding;
    canvas.openers.BuildingPages[upgrade] = [&canvas](int x, int y) {
        canvas.openers.OpenPanelForBuilding(x, y);
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>()) panel->showUpgrade();
    };
    canvas.openers.BuildingPages[resourceSelect] = [&canvas](int x, int y) {
        canvas.openers.OpenPanelForBuilding(x, y);
        if (auto* panel = canvas.find<PnlBuildingSelectOptions>()) panel->showMore();
    };

    canvas.openers.OpenBuildMenu = [&canvas] {
        if (auto* ring = canvas.find<PnlBuildingRadialUI>()) ring->TryToDestroy();
        canvas.openOnce<PnlBuild>();
    };
    canvas.openers.OpenBuildingRadialUI = [&canvas] { PnlBuildingRadialUI::on(canvas).SetupButtonsForPlacement(); };
    canvas.openers.ReEnableBuildPanel = [&canvas] {
        if (auto* menu = canvas.find<PnlBuild>()) menu->ReEnablePanel();
    };
}
