/*
 * Registers sample states of the profile screens by name, so that a panel can be looked at without
 * playing up to that state. A sample is a callback that gets a canvas, writes made-up data into
 * its client where the panel needs some, and then opens the panel. The data goes in before the
 * panel is opened, while calls that switch the panel to a view or hand it a record come after. The
 * samples write to the client itself, so a value stays there until something overwrites or
 * restores it. The helpers at the top prepare states that several samples share or that take more
 * steps.
 */
#include "base/Find.h"
#include "base/Resources.h"
#include "client/Client.h"
#include "client/Things.h"
#include "client/empire/EmpireVillages.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/empire/MapDefinition.h"
#include "model/politics/SenateStructure.h"
#include "model/rules/Cards.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchQueue.h"
#include "model/rules/ShardIdentifier.h"
#include "screens/profile/AncientForumInfoPanel.h"
#include "screens/profile/BehaviourPnlAvatarEditor.h"
#include "screens/profile/BehaviourPnlResearch.h"
#include "screens/profile/OtherPlayerInfoPanel.h"
#include "screens/profile/PnlPlayerInfoAndRankUp.h"
#include "screens/profile/PnlRankUpUnlocks.h"
#include "screens/profile/PnlShieldEditor.h"
#include "screens/profile/RankUpRewardsPanel.h"
#include "screens/profile/SubPnlHallOfConquests.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

namespace {

constexpr int kIdle = -1;  // for setResearches(): the queue is empty, and there is no current research either

/// Gives the player a number of researches. `numWaiting` is the length of the queue, or kIdle.
void setResearches(ui::UICanvasManager& canvas, int numWaiting)
{
    using enum Researches;
    // Overwrites the research state in the client, so nothing of an earlier call shows through.
    // With 3, one research runs and three wait; with 0, one runs and none waits; with kIdle,
    // nothing runs and none waits.
    ClientUserData& user = canvas.client.user;
    user.rank = 24;
    user.researchPoints = 4;
    user.numCompletedResearches = 60;
    // Emptied first, so that the researches granted below are the whole set.
    user.researches.clear();
    for (const auto& [research, level] : {std::pair{Fish_Warehouse_storage, 3},
                                          {Water_Warehouse_storage, 4},
                                          {Wood_Warehouse_storage, 6},
                                          {Fish_Production, 3},
                                          {Healer_Range, 2},
                                          {Healer_Num_Place, 2},
                                          {Troop_LightInfantry, 5},
                                          {TacticalPower_Deploy, 2},
                                          {Coin_Cap, 1}})
        grantResearch(user, research, level);
    const DateTime now = canvas.client.serverClock.getCurrentSystemTime();
    // Only kIdle leaves the player without a current research. A length of 0 still gives one,
    // which is why kIdle can't simply be 0.
    user.currentResearch = numWaiting == kIdle ? NONE : Fish_Production;
    // The end lies 2 minutes 10 seconds after the server clock's time rather than at a fixed date,
    // so the remaining time is the same whenever the sample is opened.
    user.researchEndTime = now + 130s;
    user.researchQueue.clear();
    int64_t id = 0;
    // `id` is both the number of entries so far and the last ID given, so IDs start at 1. With
    // numWaiting = 2 the queue gets Healer_Range as 1 and Troop_LightInfantry as 2, and the third
    // round breaks off. With 0 or kIdle the first round already does. Numbers above 3 give no more
    // than these three entries.
    for (const Researches research : {Healer_Range, Troop_LightInfantry, Coin_Cap}) {
        if (id >= numWaiting) break;
        user.researchQueue.push_back({.researchItem = research, .queueID = ++id});
    }
    // Cards are dropped in each case, so a sample with an empty queue doesn't keep the card from
    // one that was opened earlier.
    user.accountCards.clear();
    if (numWaiting < 1) return;
    // Without this card the queue has fewer places.
    user.accountCards.push_back({.cardType = Cards::Research_Queue_Level_5, .endTime = now + 24h});
}

/// Loads the empire map into the client and returns one of its cities.
int64_t cityOnMap(Client& client)
{
    // A map that can't be loaded is replaced by an empty definition, so the sample goes on without
    // one. The user data and the empire get the same shared object.
    const auto map = std::make_shared<const MapDefinition>(
        MapDefinition::load(Resources::ofProgram(), "EmpireMap2", {.worldID = 1}).value_or(MapDefinition()));
    client.user.currentDisplayMapDefinition = map;
    client.empire.init(map, client.game.PlayingShardID);
    // Read only after init() above, which fills the empire from the map.
    const auto& places = client.empire.places();
    const auto* city =
        findWhere(places, [](const VillageMapData& place) { return ShardIdentifier::isPlayerShard(place.shardID); });
    // Without a player city on the map the result is -1, which the caller puts into its record as
    // it is.
    return city ? city->shardID : -1;
}

/// Opens the player's own profile. `prestigeShare` is the player's prestige in relation to what the next rank costs.
void openProfile(ui::UICanvasManager& canvas, double prestigeShare)
{
    // The rank must be set before the prestige, because the cost is looked up for the rank in the
    // user data. If the next rank cost 1000, a share of 1.07 would give 1070, enough to rank up,
    // and 0.4 would give 400, too little.
    ClientUserData& user = canvas.client.user;
    user.rank = 14;
    user.m_userName = "Aurelia Prisca";
    user.prestigeLevel = prestigeShare * getRankupPrestigeCost(user.rank);
    canvas.open<PnlPlayerInfoAndRankUp>();
}

}

void samples_profile(ui::Samples& samples)
{
    using ui::UICanvasManager;
    // `type` is captured by value, since the loop variable is gone by the time a stored callback
    // runs.
    for (const auto type : {AncientForumTypes::type1, AncientForumTypes::type4})
        samples.add("AncientForumInfoPanel, " + wordOf(type),
                    [type](UICanvasManager& canvas) { canvas.open<AncientForumInfoPanel>(type); });
    samples.add("SubPnlHallOfConquests", [](UICanvasManager& canvas) {
        // Some of the statues
        canvas.client.user.skins = {"skin_ft_1004", "skin_ft_1005", "skin_ft_1012", "skin_ft_1015"};
        canvas.open<SubPnlHallOfConquests>();
    });
    samples.add("BehaviourPnlResearch", [](UICanvasManager& canvas) {
        setResearches(canvas, 3);
        canvas.open<BehaviourPnlResearch>();
    });
    samples.add("BehaviourPnlResearch, no queue", [](UICanvasManager& canvas) {
        setResearches(canvas, 0);
        canvas.open<BehaviourPnlResearch>();
    });
    samples.add("BehaviourPnlResearch, idle", [](UICanvasManager& canvas) {
        setResearches(canvas, kIdle);
        canvas.open<BehaviourPnlResearch>();
    });
    samples.add("BehaviourPnlResearch, list", [](UICanvasManager& canvas) {
        setResearches(canvas, 0);
        canvas.open<BehaviourPnlResearch>().ViewAllResearches();
    });
    samples.add("BehaviourPnlResearch, at one research", [](UICanvasManager& canvas) {
        setResearches(canvas, 0);
        canvas.open<BehaviourPnlResearch>().showResearch(Researches::Troop_LightInfantry);
    });
    samples.add("BehaviourPnlResearch, completed", [](UICanvasManager& canvas) {
        setResearches(canvas, 0);
        canvas.open<BehaviourPnlResearch>().ViewCompletedResearches();
    });
    samples.add("PnlPlayerInfoAndRankUp", [](UICanvasManager& canvas) { openProfile(canvas, 1.07); });
    samples.add("PnlPlayerInfoAndRankUp, too little prestige",
                [](UICanvasManager& canvas) { openProfile(canvas, 0.4); });
    // The flag belongs to the client's user data, not to the panel, so it would stay set for
    // whatever is opened next. The handler that resets it is attached after opening, to the panel
    // that the canvas finds, because openProfile() returns nothing.
    samples.add("PnlPlayerInfoAndRankUp, when the world has ended", [](UICanvasManager& canvas) {
        canvas.client.user.isWorldEnded = true;
        openProfile(canvas, 0.4);
        canvas.find<PnlPlayerInfoAndRankUp>()->onClose([&user = canvas.client.user] { user.isWorldEnded = false; });
    });
    samples.add("RankUpRewardsPanel", [](UICanvasManager& canvas) {
        canvas.client.user.rank = 14;
        canvas.open<RankUpRewardsPanel>();
    });
    // A local helper, so the samples below copy it into their captures instead of referring to it.
    // The gifts are looked up for the same rank that the panel gets, with the epoch fixed at 1.
    const auto openRank = [](UICanvasManager& canvas, int rank) {
        constexpr int kEpoch = 1;
        canvas.open<PnlRankUpUnlocks>(rank, giftsOfRank(rank, kEpoch));
    };
    samples.add("PnlRankUpUnlocks", [openRank](UICanvasManager& canvas) { openRank(canvas, 15); });
    samples.add("PnlRankUpUnlocks, politics", [openRank](UICanvasManager& canvas) {
        auto& researches = canvas.client.user.researches;
        // std::exchange empties the client's list and keeps the old one for the restoring below.
        // This works as long as the panel reads the researches while it is being opened.
        const auto ownResearches = std::exchange(researches, {});  // the panel leaves out those that the player has
        openRank(canvas, 40);
        researches = ownResearches;
    });
    samples.add("PnlRankUpUnlocks, no research", [openRank](UICanvasManager& canvas) { openRank(canvas, 1201); });
    samples.add("OtherPlayerInfoPanel", [](UICanvasManager& canvas) {
        UserInfoData info;
        info.userID = 900'001;
        canvas.client.user.names.setUserNames({{info.userID, "Gnaeus Cornelius"}});
        info.rank = 43;
        // cityOnMap() also loads the map into the client, so this has to run before the panel is
        // opened.
        info.cities = {{.shardID = cityOnMap(canvas.client), .forumLevel = 12, .glory = 4300, .numPlayers = 5}};
        canvas.open<OtherPlayerInfoPanel>(info.userID).show(info);
    });
    samples.add("OtherPlayerInfoPanel, a senator without a suburb", [](UICanvasManager& canvas) {
        const UserInfoData info{.userID = 900'002, .rank = 43};
        canvas.client.user.names.setUserNames({{info.userID, "Gaius Verres"}});
        // The seat is what makes this user a senator: it joins the first usable node with the same
        // user ID as in the record. The record's list of cities stays empty, hence no suburb.
        canvas.client.things.write([id = info.userID](Things& things) {
            things.senate.seats.push_back(
                {.nodeID = SenateStructure::getAllUseableNodes().front().nodeID, .userID = id});
        });
        canvas.open<OtherPlayerInfoPanel>(info.userID).show(info);
    });
    samples.add("BehaviourPnlAvatarEditor", [](UICanvasManager& canvas) { canvas.open<BehaviourPnlAvatarEditor>(); });
    for (const auto state : {ui::PanelState::BustGodlike, ui::PanelState::BustMaterialSelect,
                             ui::PanelState::BackgroundSetting, ui::PanelState::CameraPositions})
        samples.add("BehaviourPnlAvatarEditor, " + wordOf(state), [state](UICanvasManager& canvas) {
            // The state is switched on the panel that open() returns, so the editor has been set
            // up before it changes its view.
            canvas.open<BehaviourPnlAvatarEditor>().setCurrentState(state);
        });
    samples.add("PnlShieldEditor", [](UICanvasManager& canvas) { canvas.open<PnlShieldEditor>(); });
}
