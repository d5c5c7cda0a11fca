#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "screens/hud/PnlShardMap.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Comms.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Profile.h"
#include "ui/ways/Scenes.h"
#include "ui/ways/Store.h"
#include "ui/ways/Trade.h"

namespace ways = ui::ways;

namespace {

/// Opens the display in the player's city.
PnlShardMap& openInCity(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    client.user.m_userName = "Aurelia Prisca";
    ui::makeHome(canvas);
    client.scenes.OpenShardScene();
    return *canvas.find<PnlShardMap>();
}

/// Sets the functions that open a family of panels to empty ones until the display closes. Otherwise the buttons that
/// call them would be hidden.
template <class Family> void replaceWays(ui::UICanvasManager& canvas, PnlShardMap& panel, void (*set)(Family&))
{
    Family& ways = canvas.to<Family>();
    panel.onClose([&ways, ownWays = ways] { ways = ownWays; });
    set(ways);
}

void showAllButtons(ui::UICanvasManager& canvas, PnlShardMap& panel)
{
    replaceWays<ways::Scenes>(canvas, panel, [](ways::Scenes& family) {
        family.OpenShardScene = family.OpenEmpireMap = family.OpenSenateScene = family.OpenEpochsScreenScene = [] {};
    });
    replaceWays<ways::Store>(canvas, panel, [](ways::Store& family) {
        family.OpenCardsPanel = [](auto&&...) {};
        family.OpenShopPanel = [](auto&&...) {};
    });
    replaceWays<ways::Epochs>(canvas, panel, [](ways::Epochs& family) { family.OpenEpochInfoPanel = [] {}; });
    replaceWays<ways::Profile>(canvas, panel, [](ways::Profile& family) {
        family.OpenResearchPanel = [] {};
        family.OpenMyPlayerInfoPanel = [](auto&&...) {};
    });
    replaceWays<ways::Politics>(
        canvas, panel, [](ways::Politics& family) { family.OpenAlliancePanel = family.OpenLeaderboardsPanel = [] {}; });
    replaceWays<ways::Comms>(canvas, panel,
                             [](ways::Comms& family) { family.OpenCommunicationsPanel = [](auto&&...) {}; });
    replaceWays<ways::Trade>(canvas, panel, [](ways::Trade& family) { family.OpenSuburbMenuPanel = [] {}; });
}

void showForMap(ui::UICanvasManager& canvas, SceneKind scene)
{
    showAllButtons(canvas, openInCity(canvas));
    ui::ShownMap map;
    map.scene = scene;
    map.zoom = [] { return ui::ShownMap::Zoom{.farthest = 900, .nearest = 100, .current = 400}; };
    map.locate = [] {};
    canvas.to<ways::Hud>().Show(map);
}

}

void samples_hud(ui::Samples& samples)
{
    samples.add("PnlShardMap", [](ui::UICanvasManager& canvas) { openInCity(canvas); });
    samples.add("PnlShardMap, all buttons", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Shard); });
    samples.add("PnlShardMap, menu", [](ui::UICanvasManager& canvas) {
        showForMap(canvas, SceneKind::Shard);
        ui::Item(&canvas.find<PnlShardMap>()->fader(), "menu").set("isOpen", true);
    });
    samples.add("PnlShardMap, empire", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Empire); });
    samples.add("PnlShardMap, senate", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Senate); });
    samples.add("PnlShardMap, denarii",
                [](ui::UICanvasManager& canvas) { openInCity(canvas).OpenInfo(InfoType::Denarii); });
    samples.add("PnlShardMap, build teams", [](ui::UICanvasManager& canvas) {
        PnlShardMap& panel = openInCity(canvas);
        InPlayAccountCard& card = canvas.client.user.accountCards.emplace_back();
        card.cardType = Cards::Building_Build_Teams_Level_2;
        card.endTime = canvas.client.serverClock.getCurrentSystemTime() + 80'000s;
        canvas.client.notices.changed(Topic::Cards);
        panel.OpenInfo(InfoType::BuildTeams);
    });
    samples.add("PnlShardMap, goods in store", [](ui::UICanvasManager& canvas) {
        PnlShardMap& panel = openInCity(canvas);
        panel.OpenResources();
        panel.OpenInfo(InfoType::none, Commodities::Wood);
    });
}
