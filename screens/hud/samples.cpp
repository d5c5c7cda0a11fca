#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/shard/Shard.h"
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
PnlShardMap& inCity(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    const Shard& shard = *client.shards.playingShard();
    client.game.PlayingShardID = shard.ShardID;
    client.user.m_userName = "Aurelia Prisca";
    UserShardEntry home;
    home.ShardID = shard.ShardID;
    home.thisPlayerID = toInt(shard.findPlayer(client.user.userID));
    client.user.cities.importUserShardEntries({home});
    client.scenes.OpenShardScene();
    return *canvas.find<PnlShardMap>();
}

/// Replaces a family's functions with empty ones, so that their buttons are visible, until the display closes.
template <class Family> void fill(ui::UICanvasManager& canvas, PnlShardMap& panel, void (*set)(Family&))
{
    Family& ways = canvas.to<Family>();
    panel.onClose([&ways, before = ways] { ways = before; });
    set(ways);
}

void fillAll(ui::UICanvasManager& canvas, PnlShardMap& panel)
{
    fill<ways::Scenes>(canvas, panel, [](ways::Scenes& to) {
        to.OpenShardScene = to.OpenEmpireMap = to.OpenSenateScene = to.OpenEpochsScreenScene = [] {};
    });
    fill<ways::Store>(canvas, panel, [](ways::Store& to) {
        to.OpenCardsPanel = [](auto&&...) {};
        to.OpenShopPanel = [](auto&&...) {};
    });
    fill<ways::Epochs>(canvas, panel, [](ways::Epochs& to) { to.OpenEpochInfoPanel = [] {}; });
    fill<ways::Profile>(canvas, panel, [](ways::Profile& to) {
        to.OpenResearchPanel = [] {};
        to.OpenMyPlayerInfoPanel = [](auto&&...) {};
    });
    fill<ways::Politics>(canvas, panel,
                         [](ways::Politics& to) { to.OpenAlliancePanel = to.OpenLeaderboardsPanel = [] {}; });
    fill<ways::Comms>(canvas, panel, [](ways::Comms& to) { to.OpenCommunicationsPanel = [](auto&&...) {}; });
    fill<ways::Trade>(canvas, panel, [](ways::Trade& to) { to.OpenSuburbMenuPanel = [] {}; });
}

void showForMap(ui::UICanvasManager& canvas, SceneKind scene)
{
    fillAll(canvas, inCity(canvas));
    ui::MapOnShow map;
    map.scene = scene;
    map.zoom = [] { return ui::MapOnShow::Zoom{900, 100, 400}; };
    map.locate = [] {};
    canvas.to<ways::Hud>().Show(map);
}

}

void samples_hud(ui::Samples& samples)
{
    samples.add("PnlShardMap", [](ui::UICanvasManager& canvas) { inCity(canvas); });
    samples.add("PnlShardMap, all buttons", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Shard); });
    samples.add("PnlShardMap, menu", [](ui::UICanvasManager& canvas) {
        showForMap(canvas, SceneKind::Shard);
        ui::Item(&canvas.find<PnlShardMap>()->fader(), "menu").set("open", true);
    });
    samples.add("PnlShardMap, empire", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Empire); });
    samples.add("PnlShardMap, senate", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Senate); });
    samples.add("PnlShardMap, denarii",
                [](ui::UICanvasManager& canvas) { inCity(canvas).OpenInfo(InfoType::Denarii); });
    samples.add("PnlShardMap, build teams", [](ui::UICanvasManager& canvas) {
        PnlShardMap& panel = inCity(canvas);
        InPlayAccountCard& card = canvas.client.user.accountCards.emplace_back();
        card.cardType = Cards::Building_Build_Teams_Level_2;
        card.endTime = canvas.client.serverClock.getCurrentSystemTime() + 80'000s;
        canvas.client.notices.changed(Topic::Cards);
        panel.OpenInfo(InfoType::BuildTeams);
    });
    samples.add("PnlShardMap, goods in store", [](ui::UICanvasManager& canvas) {
        PnlShardMap& panel = inCity(canvas);
        panel.OpenResources();
        panel.OpenInfo(InfoType::none, Commodities::Wood);
    });
}
