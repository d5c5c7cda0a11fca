/*
 * Registers sample views of the login screens, each under a name and with made-up content. A
 * callback gets the canvas on which it opens its panel. Where a panel shows worlds, the callback
 * first imports the response built by sampleWorlds() into the canvas's client, from which the
 * worlds are then read.
 */
#include "client/Client.h"
#include "client/account/ChangeLog.h"
#include "client/world/WorldManagement.h"
#include "model/records/Worlds.h"
#include "screens/login/BehaviourPnlPatchNotes.h"
#include "screens/login/LoginScreenWorldInfo.h"
#include "screens/login/PnlAfterLoginAdminMessage.h"
#include "screens/login/PnlGDPR.h"
#include "screens/login/PnlLogin.h"
#include "screens/login/PnlRegister.h"
#include "screens/login/PnlSettings.h"
#include "screens/login/UpdateOperator.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

// The first second of 2030 in UTC: 21,915 days of 86,400 seconds after the start of 1970.
constexpr int64_t kYear2030 = 1'893'456'000;  // Unix time, in seconds

ZelcorWorldsResponse sampleWorlds()
{
    // The defaults describe an online world that the player doesn't play in and that takes no
    // newcomers, so Etruria needs only a name. The other entries set just the flags in which they
    // differ from it.
    const struct {
        const char* name;
        bool online = true;
        bool playing = false;
        bool accepting = false;
        int recommended = 0;
    } worlds[] = {{.name = "Latium", .playing = true, .accepting = true, .recommended = 1},
                  {.name = "Campania", .accepting = true},
                  {.name = "Etruria"},
                  {.name = "Umbria (ended)", .playing = true},
                  {.name = "Sicilia", .online = false, .playing = true, .accepting = true}};
    // A world's type follows from its map; these give all three types.
    constexpr const char* kMaps[] = {"", "empirealpha3", "empiremap5"};
    // Lies outside the IDs 1 to 5 that the loop gives out, so that it can't be mistaken for one of
    // the normal worlds.
    constexpr int kNewcomersIsland = 101;  // ID of a world
    ZelcorWorldsResponse list;
    // The loop appends through `normal`, so the list has to exist before it starts.
    list.normal.emplace();
    list.feed.emplace().emplace_back().worldID = kNewcomersIsland;
    int id = 0;
    for (const auto& world : worlds) {
        ZelcorWorldResponse& entry = list.normal->emplace_back();
        entry.worldID = ++id;
        entry.worldName = world.name;
        entry.feedInWorld = kNewcomersIsland;
        entry.online = world.online;
        entry.playingNow = world.playing;
        entry.acceptingNewPlayers = world.accepting;
        entry.recommended = world.recommended;
        entry.activePlayer = 120 * id;
        // The IDs 1 to 5 pick the maps 1, 2, 0, 1 and 2, so each map is used at least once.
        entry.mapName = kMaps[size_t(id) % std::size(kMaps)];
        // The other worlds keep the default date, which the list of worlds takes as "no last
        // login".
        if (world.playing) entry.lastSeen = kYear2030;
    }
    return list;
}

}

void samples_login(ui::Samples& samples)
{
    samples.add("PnlGDPR", [](ui::UICanvasManager& canvas) { canvas.open<PnlGDPR>(); });
    samples.add("UpdateOperator", [](ui::UICanvasManager& canvas) { canvas.open<UpdateOperator>(ui::Action([] {})); });
    samples.add("PnlRegister", [](ui::UICanvasManager& canvas) { canvas.open<PnlRegister>(); });
    samples.add("PnlLogin", [](ui::UICanvasManager& canvas) { canvas.open<PnlLogin>(); });
    samples.add("PnlLogin, new account",
                [](ui::UICanvasManager& canvas) { canvas.open<PnlLogin>().ShowCreateAccountLogin(); });
    samples.add("PnlLogin, worlds", [](ui::UICanvasManager& canvas) {
        // Has to come before the list is shown, because its rows are made from the worlds that the
        // client holds at that moment.
        canvas.client.worlds.import(sampleWorlds());
        canvas.open<PnlLogin>().ShowWorldSelection();
    });
    samples.add("PnlSettings", [](ui::UICanvasManager& canvas) { canvas.open<PnlSettings>(); });
    samples.add("LoginScreenWorldInfo", [](ui::UICanvasManager& canvas) {
        canvas.client.worlds.import(sampleWorlds());
        // front() needs a list with at least one world, hence the import before it.
        canvas.open<LoginScreenWorldInfo>().UpdateToWorld(canvas.client.worlds.activeWorlds().front());
    });
    samples.add("PnlAfterLoginAdminMessage", [](ui::UICanvasManager& canvas) {
        canvas.open<PnlAfterLoginAdminMessage>(
            "<h3>The roads are being mended</h3><p>On the <b>Ides of May</b> the gates stay closed for an hour.</p>"
            "<p>Why? <a href='https://pomerium.example/news'>Read on</a>.</p>");
    });
    samples.add("BehaviourPnlPatchNotes", [](ui::UICanvasManager& canvas) {
        canvas.open<BehaviourPnlPatchNotes>(ClientDataText{.Version = "1.4.12",
                                                           .Additions = "Ships from Ostia bring amber and silk.",
                                                           .Fixes = "Wells no longer run dry at night."});
    });
}
