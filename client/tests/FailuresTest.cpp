#include "client/player/LootCaps.h"
#include "client/tests/KnownState.h"
#include "client/tests/OnePlayer.h"
#include "model/actions/Collectors.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/ManageCapturedBuildings.h"
#include "model/actions/PlanningPermissions.h"
#include "model/city/Vault.h"

namespace {

struct FailuresTest : OnePlayer {
    Lifetime panel;

    void SetUp() override
    {
        OnePlayer::SetUp();
        anna.client.calls.patience = 0;  // failed calls aren't repeated
        anna.client.calls.accountToken = "token";

        // Fill everything with data that a wrong answer could damage.
        ClientUserData& user = anna.client.user;
        user.coinBase = 5'000;
        user.relocationPoints = 1'000'000;
        user.relocationFund = 70;
        user.vavurod = 40;
        user.cardPoints = 30;
        user.currentEpoch = 1;
        anna.client.game.PlayingShardID = world.cityID();
        importHome(anna.client, *shard);
        std::vector<PlayerCityData> cities(5);
        for (int i = 0; i < 5; ++i) cities[size_t(i)].ID = i;
        cities[0].thisShardID = world.cityID();
        user.cities.setCityData(cities);
        std::vector<Legion> legions(1);
        legions[0].legionID = 4;
        legions[0].UserID = user.userID;
        user.legions.setLegions(legions, /*initial=*/true);
        user.currentResearch = Researches::Fish_Production;
        user.researchQueue.resize(2);
        user.researchQueue[0].researchItem = Researches::Water_Production;
        user.researchQueue[1].researchItem = Researches::Oil_Production;
        user.researchPoints = 9;
        constexpr int64_t kNoData = 0;
        putIntoVault(user, ItemCategory::TYPE_CAPTURED_BUILDING, toInt(buildingTypes::House), kNoData);
        user.explorers.import(std::vector<Explorer>(1));
        std::vector<ReportHeader> reports(2);
        reports[0].reportID = 7;
        reports[1].reportID = 8;
        anna.client.reports.importInitialReportHeaders(reports);
        anna.client.reports.NewReportsAvailable = true;
    }
};

/// An error in place of the answer must not change the client's data, whichever call it belongs to.
TEST_F(FailuresTest, noLostAnswerChangesThePlayer)
{
    Client& client = anna.client;
    ClientUserData& user = client.user;
    DonateDenariiToCityfundParams gift;
    CancelMoveLegionParams turnBack;
    turnBack.legionID = 4;
    constexpr int64_t kRunningResearch = -1;  // instead of an ID of the queue
    const struct {
        const char* name;
        std::function<void()> send;
    } calls[] = {
        {"placebuilding", [&] { client.act<PlaceBuilding>(placement(buildingTypes::Well, 10, 10)); }},
        {"startresearch", [&] { client.research.doResearch(Researches::Pottery_Production, panel, [] { FAIL(); }); }},
        {"researchcancel",
         [&] { client.research.cancelResearch(kRunningResearch, Researches::Fish_Production, panel, [] { FAIL(); }); }},
        {"researchqueuechange", [&] { client.research.Research_SwapQueueLocations(0, 1); }},
        {"researchqueuechange main", [&] { client.research.Research_SwapFirstQueueWithMain(); }},
        {"spendurbanpoints", [&] { client.act<SpendUrbanPoints>(SpendUrbanPointsParams()); }},
        {"donatedenariitocityfund",
         [&] {
             gift.amount = 10;
             client.act<DonateDenariiToCityfund>(gift);
         }},
        {"getuserlegions", [&] { user.legions.forceLegionRefillRefresh(); }},
        {"cancelmovelegion", [&] { client.act<CancelMoveLegion>(turnBack); }},
        {"legionnames", [&] { user.names.getLegionUserName(99, world.cityID()); }},
        {"getparentshardinfo", [&] { user.stocks.getUserShardForumCommoditiesFromAnywhere(world.cityID(), nullptr); }},
        {"cancelexplorers", [&] { client.act<CancelExplorers>({}); }},
        {"managecapturedbuildings",
         [&] { client.act<ManageCapturedBuildings>(ManageCapturedBuildings::CapturedBuilding_Take(1)); }},
        {"tutorialaction", [&] { user.tutorial.startTutorial(TutorialSections::Explorer, panel, [] { FAIL(); }); }},
        {"getusercurrencies, playcard",
         [&] {
             client.balances.markOutdated();
             client.cards.markOutdated();
         }},
        {"getreports", [&] { client.reports.refreshHeaders(); }},
        {"getreport", [&] { client.reports.getFullReport(7, panel, [](const Report&) { FAIL(); }); }},
        {"deletereport", [&] { client.reports.deleteReport(7); }},
        {"deletereports", [&] { client.reports.deleteReports({ReportSections::Attacks}); }},
        {"setnotificationstate", [&] { user.setNotificationFlag(NotificationStates::Flags::reports, false); }},
        {"questaction", [&] { client.quests.Quest_FlagScreenViewed(Statistics::STAT_ScreenViewed_Senate); }},
        {"forwardreport", [&] { client.reports.forwardReport(7, 1, "Bruno"); }},
        {"moveshards",
         [&] { client.cityMoves.relocateCity(world.cityID(), /*newShardID=*/world.cityID(), /*slot=*/1); }},
        {"getvavurod", [&] { client.session.externalVevovoPurchaseTriggered(); }},
        {"refreshcityownership",
         [&] {
             clock.now += 200'000;  // the city watch only asks after a pause
             client.cityWatch.updateUserShardsFromEmpireData({});
         }},
        {"setentityunittarget",
         [&] { client.act<ReturnLegionToBarracks>(ReturnLegionToBarracks::orderTo(*user.legions.getLegion(4))); }},
    };
    const struct {
        const char* name;
        HttpAnswer answer;
    } failures[] = {
        {"no line", {0, {}, "no line"}},
        {"a server's fault", {500, {}, "fault"}},
        {"nothing", {200, {}, {}}},
        {"half an answer", {200, R"({"unique":1,"coinBase":77,"cityData":[{"ID")", {}}},
        {"somebody else's answer", {200, R"({"unique":123456,"coinBase":77,"researchPoints":1})", {}}},
        {"a list without end", {200, std::string(100'000, '['), {}}},
        {"an error text", {200, "xerror:5:no", {}}},
    };
    const std::string before = describeKnownState(client);
    for (const auto& failure : failures)
        for (const auto& call : calls) {
            bool wasSent = false;
            anna.http.spoil = [&](HttpAnswer& answer) {
                answer = failure.answer;
                wasSent = true;
            };
            call.send();
            anna.update();
            EXPECT_TRUE(wasSent) << call.name;
            EXPECT_TRUE(describeKnownState(client) == before) << call.name << ": " << failure.name;
            EXPECT_FALSE(client.shards.BlockingShardChange) << call.name;
            clock.now += 200;  // until the next call
        }
}

}
