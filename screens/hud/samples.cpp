/*
 * Registers sample views of the map display. Each one starts in a city with a made-up player, then
 * opens a menu, details or goods, or switches to another map. The order matters: the home and the
 * scene have to exist before the panel can be fetched and changed.
 */
#include "client/Client.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "client/world/ServerClock.h"
#include "screens/hud/PnlShardMap.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

/// Opens the display in the player's city.
PnlShardMap& openInCity(ui::UICanvasManager& canvas)
{
    Client& client = canvas.client;
    // Set before the scene opens, so that the name is there when the display first reads it.
    client.user.m_userName = "Aurelia Prisca";
    ui::makeHome(canvas);
    client.scenes.OpenShardScene();
    // Relies on the scene having opened the panel already, as find() returns null for a closed
    // one.
    return *canvas.find<PnlShardMap>();
}

void showForMap(ui::UICanvasManager& canvas, SceneKind scene)
{
    // The city comes first, so the sample also goes through the change from a city to another map.
    openInCity(canvas);
    const auto zoom = [] { return ui::ShownMap::Zoom{.farthest = 900, .nearest = 100, .current = 400}; };
    canvas.to<ui::ways::Hud>().Show({.scene = scene, .zoom = zoom, .locate = [] {}});
}

}

void samples_hud(ui::Samples& samples)
{
    samples.add("PnlShardMap", [](ui::UICanvasManager& canvas) { openInCity(canvas); });
    samples.add("PnlShardMap, menu",
                [](ui::UICanvasManager& canvas) { ui::Item(&openInCity(canvas).fader(), "menu").set("isOpen", true); });
    samples.add("PnlShardMap, empire", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Empire); });
    samples.add("PnlShardMap, senate", [](ui::UICanvasManager& canvas) { showForMap(canvas, SceneKind::Senate); });
    samples.add("PnlShardMap, denarii",
                [](ui::UICanvasManager& canvas) { openInCity(canvas).OpenInfo(InfoType::Denarii); });
    samples.add("PnlShardMap, build teams", [](ui::UICanvasManager& canvas) {
        PnlShardMap& panel = openInCity(canvas);
        // The card's end is counted from the server's clock. With 80,000 seconds it has 22 hours,
        // 13 minutes and 20 seconds left.
        const DateTime now = canvas.client.serverClock.getCurrentSystemTime();
        canvas.client.user.accountCards.push_back(
            {.cardType = Cards::Building_Build_Teams_Level_2, .endTime = now + 80'000s});
        // Announced after the card is in the list, so that whoever listens finds it there, and
        // before the details are opened.
        canvas.client.notices.changed(Topic::Cards);
        panel.OpenInfo(InfoType::BuildTeams);
    });
    samples.add("PnlShardMap, goods in store", [](ui::UICanvasManager& canvas) {
        PnlShardMap& panel = openInCity(canvas);
        panel.OpenResources();
        panel.OpenInfo(InfoType::none, Commodities::Wood);
    });
}
