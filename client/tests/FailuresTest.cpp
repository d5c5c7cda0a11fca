#include "client/player/LootCaps.h"
#include "client/tests/KnownState.h"
#include "client/tests/LegionAtCamp.h"
#include "model/actions/Collectors.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/ManageCapturedBuildings.h"
#include "model/actions/PlanningPermissions.h"
#include "model/city/Vault.h"
#include "model/rules/Relocation.h"
#include "world/tests/Empire.h"

#include <gtest/gtest.h>

#include <set>

namespace {

struct FailuresTest : testing::Test, LegionAtCamp {
    Client& client = anna->client;
    ClientUserData& user = client.user;
    std::set<std::string, std::less<>> sent;  // names of the calls, and paths of all requests

    static constexpr int kMarchingLegion = 4;
    static constexpr int kCollectors = 3;
    int64_t capturedHouseID = 0;

    void SetUp() override
    {
        enterCity();
        ASSERT_TRUE(client.shards.playingShard());
        client.calls.repeatTime = 0s;  // failed calls aren't repeated
        client.calls.accountToken = "token";
        // A call without an answer ends with an error as its reply, so this notes every call.
        client.calls.onEveryReply = [this, take = client.calls.onEveryReply](std::string_view name, const auto& reply) {
            sent.emplace(name);
            take(name, reply);
        };
        fillPlayer();
        sendOutLegionAndCollectors();
    }
    /// Gives the player data that a wrong answer could damage, and everything that the deeds need.
    void fillPlayer()
    {
        user.currentMapDefinition = std::make_shared<const MapDefinition>(world.map);
        user.rank = 50;
        user.coinBase = 5000;
        user.relocationPoints = 1'000'000;
        user.relocationFund = 70;
        user.vavurod = 40;
        user.cardPoints = 30;
        setHomeCity(client, *client.shards.playingShard());
        user.currentResearch = Researches::Fish_Production;
        user.researchEndTime = tomorrow();
        user.researchQueue = {{.researchItem = Researches::Water_Production},
                              {.researchItem = Researches::Oil_Production}};
        user.researchPoints = 9;
        // The card adds a third place to the queue.
        user.accountCards.push_back({.cardType = Cards::Research_Queue_Level_3, .endTime = tomorrow()});
        capturedHouseID =
            putIntoVault(user, ItemCategory::TYPE_CAPTURED_BUILDING, toInt(buildingTypes::House), /*data=*/0).ItemID;
        constexpr auto kAttack = ReportTypes::BATTLE_REPORTS_START;
        client.reports.importInitialReportHeaders(
            std::vector<ReportHeader>{{.reportType = kAttack, .reportID = 7}, {.reportType = kAttack, .reportID = 8}});
        client.reports.NewReportsAvailable = true;
    }
    /// The player's other legion stays in the city.
    void sendOutLegionAndCollectors()
    {
        std::vector<Legion> legions = citizen().legions;
        Legion& marching = legions.emplace_back();
        marching.legionID = kMarchingLegion;
        marching.UserID = user.userID;
        marching.startShard = world.firstShardID();
        marching.destShard = findEmptyCity(world, kHomeland);
        marching.arrivalTime = tomorrow();
        user.legions.setLegions(legions, /*initial=*/true);
        user.explorers.import(
            std::vector{Explorer{.ExplorersID = kCollectors, .State = ExplorerStates::Collect, .EndDate = tomorrow()}});
    }
    DateTime tomorrow() const { return client.serverClock.getCurrentSystemTime() + 24h; }
};

/// An error in place of the answer must not change the client's data, whichever call it belongs to.
TEST_F(FailuresTest, noLostAnswerChangesThePlayer)
{
    const auto goHome = ReturnLegionToBarracks::orderTo(citizen().legions.front());
    const struct {
        const char* name;
        std::function<void()> send;
    } calls[] = {
        {"placebuilding",
         [&] { client.act<PlaceBuilding>(findSite<PlaceBuilding>(client, placement(buildingTypes::Well))); }},
        {"startresearch",
         [&] { client.research.doResearch(Researches::Pottery_Production, anna->panel, [] { FAIL(); }); }},
        {"researchcancel",
         [&] {
             client.research.cancelResearch(PlayerResearch::kRunningResearch, Researches::Fish_Production, anna->panel,
                                            [] { FAIL(); });
         }},
        {"researchqueuechange", [&] { client.research.Research_SwapQueueLocations(0, 1); }},
        {"researchqueuechange", [&] { client.research.Research_SwapFirstQueueWithMain(); }},
        {"spendurbanpoints", [&] { client.act<SpendUrbanPoints>(SpendUrbanPointsParams()); }},
        {"donatedenariitocityfund", [&] { client.act<DonateDenariiToCityfund>({.amount = 10}); }},
        {"getuserlegions",
         [&] {
             clock.now += 30s;  // the client asks at most every 18 seconds
             user.legions.forceLegionRefillRefresh();
         }},
        {"cancelmovelegion", [&] { client.act<CancelMoveLegion>({.legionID = kMarchingLegion}); }},
        {"legionnames", [&] { user.names.getLegionUserName(99, world.firstShardID()); }},
        {"getparentshardinfo",
         [&] { user.stocks.getUserShardForumCommoditiesFromAnywhere(world.firstShardID(), nullptr); }},
        {"cancelexplorers", [&] { client.act<CancelExplorers>({.explorerID = kCollectors}); }},
        {"managecapturedbuildings",
         [&] { client.act<ManageCapturedBuildings>(ManageCapturedBuildings::CapturedBuilding_Take(capturedHouseID)); }},
        {"tutorialaction",
         [&] { user.tutorial.startTutorial(TutorialSections::Explorer, anna->panel, [] { FAIL(); }); }},
        {"getusercurrencies",
         [&] {
             clock.now += 30s;  // the client asks at most every half minute
             client.balances.markOutdated();
         }},
        {"playcard",
         [&] {
             clock.now += 30s;
             client.cards.markOutdated();  // "playcard" without a card asks for the effects in play
         }},
        {"getreports", [&] { client.reports.refreshHeaders(); }},
        {"getreport", [&] { client.reports.getFullReport(7, anna->panel, [](const Report&) { FAIL(); }); }},
        {"deletereport", [&] { client.reports.deleteReport(7); }},
        {"deletereport", [&] { client.reports.deleteReports({ReportSections::Attacks}); }},
        {"setnotificationstate", [&] { user.setNotificationFlag(NotificationStates::Flags::reports, false); }},
        {"questaction", [&] { client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Senate); }},
        {"forwardreport", [&] { client.reports.forwardReport(7, 1, "Bruno"); }},
        {"moveshards",
         [&] { client.cityMoves.relocateCity(world.firstShardID(), findEmptyCity(world, kHomeland), /*slot=*/1); }},
        {"/player/vavurod", [&] { client.session.externalVevovoPurchaseTriggered(); }},
        {"refreshcityownership",
         [&] {
             clock.now += 200s;  // CityOwnership only asks after a pause
             // PlayerBalances sends the same call after a lost answer. It must not be taken for the one tested here.
             anna->update();
             sent.clear();
             client.cityOwnership.updateUserShardsFromEmpireData(/*currentUserShards=*/{});
         }},
        {"setentityunittarget", [&] { client.act<ReturnLegionToBarracks>(goHome); }},
    };
    const struct {
        const char* name;
        HttpAnswer answer;
    } failures[] = {
        {"no line", {0, {}, "no line"}},
        {"a server's fault", {500, {}, "fault"}},
        {"nothing", {200}},
        {"half an answer", {200, R"({"unique":1,"coinBase":77,"cityData":[{"ID")"}},
        {"somebody else's answer", {200, R"({"unique":123456,"coinBase":77,"researchPoints":1})"}},
        {"a list without end", {200, std::string(100'000, '[')}},
        {"an error text", {200, "xerror:5:no"}},
    };
    const std::string before = describeKnownState(client);
    for (const auto& failure : failures)
        for (const auto& call : calls) {
            sent.clear();
            anna->http.changeAnswer = [&](HttpAnswer& answer) {
                const std::string& path = anna->http.path;
                sent.insert(path);
                // After a lost answer, the client also asks the account server for the cards. It believes that server.
                const bool isAboutCards = path != "/rpc" && path != call.name;
                answer = isAboutCards ? HttpAnswer() : failure.answer;
            };
            call.send();
            anna->update();
            EXPECT_TRUE(sent.contains(call.name)) << call.name << ": " << failure.name;
            EXPECT_TRUE(describeKnownState(client) == before) << call.name << ": " << failure.name;
            EXPECT_FALSE(client.shards.BlockingShardChange) << call.name;
            clock.now += 200ms;  // until the next call
        }
}

}
