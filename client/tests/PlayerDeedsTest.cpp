#include "base/Find.h"
#include "client/hud/TopBar.h"
#include "client/tests/OnePlayer.h"
#include "loc/texts/Refusals.h"
#include "model/actions/BuildingAction.h"
#include "model/actions/BuildingsDelete.h"
#include "model/actions/PlanningPermissions.h"
#include "model/actions/RankUp.h"
#include "model/actions/SetShield.h"
#include "model/actions/StartResearch.h"
#include "model/city/PlayerInSlot.h"
#include "model/records/SessionCalls.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/Construction.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchOrder.h"

#include <gmock/gmock.h>

namespace {

struct PlayerDeedsTest : OneScholar {
    StartResearchParams study;  // the order for the first research on offer

    void SetUp() override
    {
        OneScholar::SetUp();
        client.game.PlayingShardID = world.firstShardID();
        prepareResearch([](Researches research) { return research != Researches::Pottery_Production; });
        study.researchType = getResearchOrder(client.user.rank, client.user.researches).front();
    }
};

TEST_F(PlayerDeedsTest, researchAndBuildingDontWaitForEachOther)
{
    EXPECT_TRUE(client.act<StartResearch>(study));
    EXPECT_FALSE(client.act<StartResearch>(study));
    EXPECT_TRUE(client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10})));
    anna.update();
    EXPECT_EQ(client.user.currentResearch, study.researchType);
    EXPECT_EQ(client.user.researchPoints, 4) << "one of five is spent";
    EXPECT_NEAR(researchProgress(client.user, client.research), 0, 0.01);
    EXPECT_EQ(client.check<StartResearch>(study), ErrorCodes::ERROR_CODE_START_RESEARCH__QUEUE_FULL);
    EXPECT_NE(client.explain<StartResearch>(study), Loc::Refusals::key_QUEUE_FULL())
        << "there is no queue from which the player could take something out";
}

/// Otherwise the panel would show idle scholars, and offer the ordered research again.
TEST_F(PlayerDeedsTest, aResearchRunsAtOnceAndEndsIfItsOrderFails)
{
    const int points = client.user.researchPoints;
    const int numCompleted = client.user.numCompletedResearches;
    for (const bool isRefused : {true, false}) {
        if (isRefused) citizen().researchPoints = 0;  // the server knows better
        anna.http.holdsCalls = true;
        ASSERT_TRUE(client.act<StartResearch>(study));
        anna.update();
        EXPECT_EQ(client.user.currentResearch, study.researchType);
        EXPECT_GT(client.user.researchEndTime, world.now());
        EXPECT_EQ(client.user.researchPoints, points - 1);
        anna.http.holdsCalls = false;
        anna.update();
        EXPECT_EQ(client.user.currentResearch == study.researchType, !isRefused);
        EXPECT_EQ(client.user.numCompletedResearches, numCompleted + !isRefused);
        EXPECT_EQ(client.user.researchPoints, isRefused ? points : points - 1);
        citizen().researchPoints = isRefused ? points : points - 1;
    }
}

TEST_F(PlayerDeedsTest, anOrderForAnOutdatedQueueUpdatesIt)
{
    // The server knows of none of these researches.
    client.user.currentResearch = Researches::Fish_Production;
    client.user.researchQueue = {{.researchItem = Researches::Water_Production},
                                 {.researchItem = Researches::Oil_Production}};
    EXPECT_TRUE(client.research.Research_SwapQueueLocations(0, 1));
    for (int frame = 0; frame < 3; ++frame) anna.update();
    EXPECT_EQ(client.user.currentResearch, Researches::NONE);
    EXPECT_TRUE(client.user.researchQueue.empty());
}

/// The answer arrives after the research would have ended.
TEST_F(PlayerDeedsTest, aCancelledResearchIsntCompletedWhileItsAnswerIsLate)
{
    constexpr Researches kResearch = Researches::Pottery_Production;
    for (Player* player : bothRecords(citizen(), client)) {
        player->currentResearch = kResearch;
        player->researchEndTime = world.now() + 15s;
    }
    anna.http.holdsCalls = true;
    client.research.cancelResearch(PlayerResearch::kRunningResearch, kResearch, anna.panel, {});
    tick(40s);
    anna.http.holdsCalls = false;
    anna.update();
    EXPECT_EQ(client.user.currentResearch, Researches::NONE);
    EXPECT_EQ(getResearchLevel(citizen().researches, kResearch), 0);
    EXPECT_EQ(client.research.getResearchLevel(kResearch), 0);
}

/// The server completes a research some seconds before the client does. Meanwhile the player changes the queue.
TEST_F(PlayerDeedsTest, aChangeOfTheQueueKeepsAResearchThatHasJustEnded)
{
    constexpr Researches kEnding = Researches::Pottery_Production;
    constexpr Researches kNext = Researches::Coin_Cap;
    constexpr Researches kLast = Researches::Wood_Warehouse_storage;
    constexpr int64_t kLastID = 8;
    const std::function<void()> changes[] = {
        [&] { client.research.cancelResearch(kLastID, kLast, anna.panel, {}); },
        [&] { client.research.Research_SwapQueueLocations(0, 1); },
    };
    for (const auto& change : changes)
        for (const bool isAnswerLate : {false, true}) {
            for (Player* player : bothRecords(citizen(), client)) {
                eraseFrom(player->researches, kEnding, &ResearchItem::researchItem);
                player->currentResearch = kEnding;
                player->researchEndTime = world.now() + (isAnswerLate ? 8s : 2s);
                player->researchQueue = {{.researchItem = kNext, .queueID = 7},
                                         {.researchItem = kLast, .queueID = kLastID}};
            }
            // The research ends before the order is given, or between the order and its answer.
            if (!isAnswerLate) clock.now += 4s;
            anna.http.holdsCalls = isAnswerLate;
            change();
            for (int second = 0; second < 20; ++second) {
                anna.update();
                clock.now += 1s;
                if (second % 10 == 5) world.tick();
            }
            anna.http.holdsCalls = false;
            anna.update();
            anna.update();
            EXPECT_EQ(getResearchLevel(citizen().researches, kEnding), 1);
            EXPECT_EQ(client.research.getResearchLevel(kEnding), 1)
                << (isAnswerLate ? "a late answer" : "a late order");
            tick();
        }
}

/// A card shortens the first queued research, but has expired when the machine wakes up.
TEST_F(PlayerDeedsTest, researchesOfTheQueueEndWhileTheMachineSleeps)
{
    for (const auto& [timeAsleep, running] : {std::pair(30min, Researches::Fish_Production), {12h, Researches::NONE}}) {
        for (Player* player : bothRecords(citizen(), client)) {
            player->numCompletedResearches = 200;  // the next researches take an hour or more
            player->currentResearch = Researches::Pottery_Production;
            player->researchEndTime = world.now() + 15s;
            player->researchQueue.clear();
            for (const Researches queued :
                 {Researches::Oil_Production, Researches::Fish_Production, Researches::Coin_Cap})
                player->researchQueue.emplace_back().researchItem = queued;
            player->accountCards = {{.cardType = Cards::Research_Speed_Boost_Level_5, .endTime = world.now() + 1min}};
        }
        ::tick(world, timeAsleep);
        clock.now += timeAsleep;
        ASSERT_EQ(citizen().currentResearch, running);
        anna.update();
        EXPECT_EQ(client.user.currentResearch, running);
        EXPECT_EQ(client.user.researchEndTime, citizen().researchEndTime);
        EXPECT_EQ(client.research.canResearch(), running == Researches::NONE);
        for (const Researches queued : {Researches::Pottery_Production, Researches::Oil_Production})
            EXPECT_EQ(client.research.getResearchLevel(queued), getResearchLevel(citizen().researches, queued));
    }
}

TEST_F(PlayerDeedsTest, anEndedCardHasNoEffectAndCausesOneCall)
{
    const DateTime end = client.serverClock.getCurrentSystemTime() + 5s;
    client.user.accountCards =
        citizen().accountCards = {{.cardType = Cards::Building_Build_Teams_Level_1, .endTime = end},
                                  {.cardType = Cards::Coin_Capacity_Boost_Level_1, .endTime = end}};
    EXPECT_GT(numAllowedBuildTeams(client.user.accountCards), GameSettings::BASE_BUILD_TEAMS);
    int cardRequests = 0;
    anna.http.changeAnswer = [&](const HttpAnswer& answer) {
        cardRequests += answer.body.find("cardPlayed") != answer.body.npos;
    };
    for (int minute = 0; minute < 4; ++minute) {
        ::tick(world, 1min);
        clock.now += 1min;
        anna.update();
    }
    EXPECT_EQ(numAllowedBuildTeams(client.user.accountCards), GameSettings::BASE_BUILD_TEAMS);
    EXPECT_EQ(cardRequests, 1);
}

TEST_F(PlayerDeedsTest, aSealIsShownAtOnceAndRemovedAfterAFailure)
{
    const SetShieldParams request{.shieldDef = exportToBytes(ShieldDefinition{})};
    anna.http.loseAnswers();
    client.calls.repeatTime = 0s;
    EXPECT_TRUE(client.act<SetShield>(request));
    EXPECT_EQ(client.user.shield, request.shieldDef);
    anna.update();
    EXPECT_FALSE(client.user.shield);
}

TEST_F(PlayerDeedsTest, aSecondPlanningPermissionNeedsAMove)
{
    const struct {
        int32_t city;  // 0 to 4, others don't exist; the player has only founded the first one
        double points;
        ErrorCodes answer;
        int level;  // of the provinces that are allowed afterwards; -1 = none
    } steps[] = {{1, 1e6, ErrorCodes::ERROR_CODE__URBAN_UPGRADE__UPGRADE_NOT_AVAILABLE, -1},
                 {0, 3999, ErrorCodes::ERROR_CODE__URBAN_UPGRADE__NOT_ENOUGH_URBAN_POINTS, 1},
                 {0, 4000, kAccepted, 2},
                 // The player still lives in a province of level 1.
                 {0, 1e6, ErrorCodes::ERROR_CODE__URBAN_UPGRADE__UPGRADE_NOT_AVAILABLE, 2},
                 {5, 1e6, ErrorCodes::ERROR_CODE__URBAN_UPGRADE__UPGRADE_NOT_AVAILABLE, -1}};
    for (const auto& [city, points, answer, level] : steps) {
        SCOPED_TRACE(city);
        citizen().relocationPoints = client.user.relocationPoints = points;
        const SpendUrbanPointsParams request{.cityID = city};
        EXPECT_EQ(client.check<SpendUrbanPoints>(request), answer);
        client.act<SpendUrbanPoints>(request);
        anna.update();
        EXPECT_EQ(toJson(client.user.cityData[0]), toJson(citizen().cityData[0]));
        if (city < 5) { EXPECT_EQ(citizen().cityData[city].allowedProvinceLevel, level); }
        EXPECT_EQ(client.user.relocationPoints, citizen().relocationPoints);
    }
}

TEST_F(PlayerDeedsTest, buildingEarnsRelocationPointsOnce)
{
    client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
    anna.update();
    const double earned = client.user.relocationPoints;
    EXPECT_EQ(earned, getRelocationPointsForBuilding(buildingTypes::Well, 1));
    EXPECT_GT(earned, 0);
    client.act<BuildingsDelete>({.atX = 10, .atY = 10});
    anna.update();
    ASSERT_EQ(client.user.transientItems.size(), 1u);
    PlaceBuildingParams rebuild = placement(buildingTypes::Well, {20, 10});
    rebuild.transientID = client.user.transientItems.front().ItemID;
    client.act<PlaceBuilding>(rebuild);
    anna.update();
    EXPECT_EQ(client.user.relocationPoints, earned);
}

TEST_F(PlayerDeedsTest, anAnswerIsReused)
{
    int answers = 0;
    constexpr auto kReusedFor = 1min;
    const auto requestSeal = [&] {
        client.ask(
            CallKind::question(), GetShieldParams{}, anna.panel, [&](const auto& reply) { answers += reply.Success; },
            kReusedFor);
    };
    requestSeal();
    anna.update();
    anna.http.loseCalls();
    requestSeal();
    EXPECT_EQ(answers, 2);
}

TEST_F(PlayerDeedsTest, anOlderAnswerOnlyAddsNewData)
{
    RankUp_ReturnData newer;
    newer.unique = 1001;
    newer.coinBase = 5;
    GetUserCurrencies_ReturnData older;
    older.unique = 1000;
    older.coinBase = 9;
    older.researchPoints = 7;
    client.user.takeBalances(newer);
    client.user.takeBalances(older);
    EXPECT_EQ(client.user.coinBase, 5);
    EXPECT_EQ(client.user.researchPoints, 7);
    RankUp_ReturnData oldest;
    oldest.unique = 999;
    RankUp::apply(client.user, oldest);
    EXPECT_EQ(client.user.researchPoints, 7) << "a newer answer has already contained the points for this rank";
}

TEST_F(PlayerDeedsTest, ordersWaitForTheirTurn)
{
    anna.http.holdsCalls = true;
    const auto tiles = {IPoint{10, 10}, IPoint{14, 10}, IPoint{18, 10}};
    int granted = 0;
    int refused = 0;
    for (const IPoint tile : tiles)
        EXPECT_TRUE(client.act<PlaceBuilding>(placement(buildingTypes::Well, tile), anna.panel,
                                              [&](const auto& reply) { granted += reply.Success; }));
    // The fish farm passes the first check, but not the second one, when the first well stands there.
    EXPECT_TRUE(client.act<PlaceBuilding>(placement(buildingTypes::FishFarm, {10, 10}), anna.panel,
                                          [&](const auto& reply) { refused += !reply.Success; }));
    EXPECT_FALSE(client.act<PlaceBuilding>(placement(buildingTypes::Well, {14, 10}))) << "a second tap";
    anna.http.holdsCalls = false;
    anna.update();
    for (const IPoint tile : tiles) EXPECT_GT(world.firstCity().tile(tile).building(), 0) << tile.x;
    EXPECT_EQ(granted, 3);
    EXPECT_EQ(refused, 1);
    EXPECT_EQ(anna.errors.size(), 1u);
}

TEST_F(PlayerDeedsTest, aLostAnswerDoesNothingTwice)
{
    anna.http.changeAnswer = [this](HttpAnswer& answer) {
        answer = {0, {}, "no line"};
        anna.http.keepAnswers();
    };
    EXPECT_TRUE(client.act<StartResearch>(study));
    anna.update();
    anna.update();
    EXPECT_EQ(client.user.currentResearch, study.researchType);
    EXPECT_EQ(client.user.researchPoints, 4) << "one of five is spent";
    EXPECT_EQ(citizen().researchPoints, 4);
    EXPECT_THAT(anna.errors, testing::IsEmpty());
}

/// The player sees that the connection has failed, but the server has carried out the order.
TEST_F(PlayerDeedsTest, aLostAnswerStillUpdatesTheVault)
{
    client.act<PlaceBuilding>(placement(buildingTypes::Well, {10, 10}));
    tick(5min);  // until the well is complete
    anna.http.loseAnswers("/rpc");
    client.calls.repeatTime = 0s;
    ASSERT_TRUE(client.act<BuildingsDelete>({.atX = 10, .atY = 10}));
    anna.update();
    ASSERT_FALSE(anna.errors.empty());
    anna.http.keepAnswers();
    EXPECT_TRUE(client.user.transientItems.empty());
    tick(40s);
    EXPECT_EQ(client.shards.playingShard()->tile(10, 10).building(), 0);
    EXPECT_EQ(client.user.transientItems.size(), 1u);
}

TEST_F(PlayerDeedsTest, theCityUpdatesThePlayersRank)
{
    citizen().rank = 60;
    updatePlayerSlot(world.firstCity(), citizen(), /*allianceID=*/-1);
    tick();
    EXPECT_EQ(client.user.rank, 60);
}

TEST_F(PlayerDeedsTest, onlyResidentsSwitchBuildingsOff)
{
    Shard& city = *client.shards.playingShard();
    Building column = *city.getBuildingPtr(900);  // an unused record; it has no owner
    column.set_Type(buildingTypes::Vavurod_column);
    const BuildingActionParams request{.buildingID = column.buildingID, .action = BuildingActions::TurnOff};
    Player stranger;
    stranger.userID = 4711;  // nobody in the city
    EXPECT_EQ(BuildingAction::check(city, stranger, request), ErrorCodes::ERROR_CODE_BUILDING_ACTION__NOT_OWNER);
}

}
