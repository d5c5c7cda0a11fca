#include "battle/maps/SBattleMapDefinitions.h"
#include "client/tests/LegionAtCamp.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"

#include <gtest/gtest.h>

#include <random>

namespace {

using enum ErrorCodes;

struct BattleTest : testing::Test, LegionAtCamp {
    void SetUp() override { ASSERT_TRUE(march()); }

    void scoutAndLock()
    {
        ASSERT_TRUE(battles().PreBattle(world.cityID(), legionID, camp.x, camp.y, ClientBattles::Target::Building));
        anna->update();
        ASSERT_TRUE(anna->client.scenes.IsInBattleScene()) << told;
        battles().DoBattle();
        anna->update();
        ASSERT_EQ(battles().currentBattleMode(), ClientBattleMode::BattleRun) << told;
    }

    /// Tries a random input; the rules refuse most of them.
    void tryRandomInput(std::mt19937& random)
    {
        TacticalSetup input;
        input.powerType = eTacticalPowers(random() % 4 ? 11 + random() % 12 : 1 + random() % 10);
        input.objectID = -1;
        input.x = int(random() % 66'000) - 1'000;
        input.y = int(random() % 66'000) - 1'000;
        battles().AddPlacementOrTacticIfValid(input);
        battles().map.SlowMode = random() % 3 == 0;
    }
};

// The server only knows the player's inputs and the number of skipped frames. That must be enough to reach the same
// result, at any frame rate, with pauses and in slow motion.
struct FrameRateTest : BattleTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(FramesPerSecond, FrameRateTest, testing::Values(30, 60, 144));

TEST_P(FrameRateTest, theServerReachesTheSameResult)
{
    std::mt19937 random(static_cast<unsigned>(GetParam()));
    scoutAndLock();
    const battle::SBattles& live = *battles().currentBattle();
    for (int frame = 0; !battles().map.gameOver() && frame < 200'000; ++frame) {
        if (random() % 20 == 0) tryRandomInput(random);
        battles().update(random() % 100 == 0 ? .3 : 1. / GetParam());
    }
    ASSERT_GT(live.tacticals().size(), 3u);
    const auto [again, fault] = battle::setUpBattle(live.record());
    ASSERT_TRUE(again) << fault;
    while (!again->gameOver()) again->update();
    EXPECT_EQ(again->gameTick(), live.gameTick());
    EXPECT_EQ(again->gameOver() == 1, battles().map.attackerWins());
    EXPECT_EQ(again->stateHash(), live.stateHash());
    for (const auto& [repeated, other] : {std::pair(again->getAttackerResults(), live.getAttackerResults()),
                                          {again->getDefenderResults(), live.getDefenderResults()}}) {
        ASSERT_EQ(repeated.size(), other.size());
        for (size_t i = 0; i < repeated.size(); ++i)
            EXPECT_EQ(repeated[i].ending, other[i].ending) << nameOf(repeated[i].troopType);
    }

    // The answer may arrive at any time after the end; it must not change the winner.
    for (int i = int(random() % 200); i > 0; --i) battles().update(1. / GetParam());
    anna->update();
    ASSERT_TRUE(battles().result()) << told;
    EXPECT_EQ(battles().result()->attackerWins, battles().map.attackerWins());
    const auto defeated = again->getDefenderResults();  // for the list on the last page
    ASSERT_EQ(battles().map.defenderResults.size(), defeated.size());
    for (size_t i = 0; i < defeated.size(); ++i)
        EXPECT_EQ(battles().map.defenderResults[i].ending, defeated[i].ending) << nameOf(defeated[i].troopType);
    EXPECT_EQ(anna->errors, std::vector<ErrorCodes>{});
}

// The connection fails at the end of the battle and the player restarts the game. The server has the result by then.
TEST_F(BattleTest, aLostResultIsRequestedAgainAndCountsOnce)
{
    MemorySettings kept;
    scoutAndLock();
    battles().map.fastResolve = true;
    const int coins = int(citizen().coinBase);
    anna->http.spoil = [](HttpAnswer& answer) { answer = {0, {}, "no line"}; };
    for (int i = 0; i < 5; ++i) battles().update(.1);
    anna->update();
    EXPECT_TRUE(battles().isWaitingForResult());
    EXPECT_FALSE(battles().result());
    EXPECT_EQ(told, "") << "the message asks for patience and names no error";
    const Legion decided = citizen().legions.front();
    const int paid = int(citizen().coinBase);
    EXPECT_NE(paid, coins);

    const auto question = anna->client.settings.read("UnansweredBattle0-" + std::to_string(citizen().userID));
    ASSERT_TRUE(question);
    auto later = std::make_unique<LocalPlayer>(world, clock, "Anna");
    static_cast<Player&>(later->client.user) = citizen();
    later->client.calls.userID = citizen().userID;
    later->client.calls.sessionID = world.openSession(citizen().userID);
    later->client.settings.write("UnansweredBattle0-" + std::to_string(citizen().userID), *question);
    anna = std::move(later);
    takeSeat();
    publish();
    ASSERT_TRUE(battles().result());
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_FALSE(anna->client.settings.read("UnansweredBattle0-" + std::to_string(citizen().userID)));
    EXPECT_NE(told, "") << "the player isn't on the battlefield any more";
    EXPECT_EQ(int(citizen().coinBase), paid);
    EXPECT_EQ(anna->client.user.legions.getLegion(legionID)->healthPercent, decided.healthPercent);
}

// Barbarians in the suburb keep a legion at home, so a player who has defeated all of them gets time to march out.
struct PeaceTest : BattleTest, testing::WithParamInterface<bool> {};
INSTANTIATE_TEST_SUITE_P(IsLastCamp, PeaceTest, testing::Bool());

TEST_P(PeaceTest, barbariansStayAwayLongerWhenNoneIsLeft)
{
    const PlayerID player = city().findPlayer(citizen().userID);
    for (int id = 1; GetParam() && id < city().buildingScanEnd(); ++id) {
        auto other = *city().getBuildingPtr(id);
        const bool isCamp = isBarbBuilding(other.Type()) && IPoint(other.X(), other.Y()) != camp;
        if (isCamp && city().getOwnerDataXY(other.X(), other.Y()) == player) other.Clear();
    }
    scoutAndLock();
    for (int cohort = -1; cohort < int(citizen().legions.front().formations->size()); ++cohort) {
        TacticalSetup place;
        place.powerType = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort);
        place.x = 26'000 + 6'000 * (cohort + 1);
        place.y = 52'000;
        battles().AddPlacementOrTacticIfValid(place);
    }
    battles().map.fastResolve = true;
    for (int i = 0; i < 5; ++i) battles().update(.1);
    anna->update();
    ASSERT_TRUE(battles().result() && battles().result()->attackerWins) << told;
    ASSERT_EQ(citizen().beatenCamps.size(), 1u);
    EXPECT_EQ(citizen().beatenCamps.front().comesBack, world.now() + (GetParam() ? 3600 : 600) * 1s);
}

TEST_F(BattleTest, aFailedBattleDoesNotBlockTheNextOne)
{
    scoutAndLock();
    battles().map.fastResolve = true;
    anna->http.insteadOfCalls = HttpAnswer{200, "xerror:17:no", {}};
    for (int i = 0; i < 5; ++i) battles().update(.1);
    anna->update();
    EXPECT_TRUE(battles().isWaitingForResult()) << "once may be chance";
    for (int i = 0; i < 10; ++i) {
        clock.now += 60'000;
        anna->update();
    }
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_NE(told, "");
}

TEST_F(BattleTest, aLateAnswerDoesNotEndAReplay)
{
    scoutAndLock();
    Report_Battle report;
    report.armySetupData = ToArray(battles().currentArmy());
    battles().map.fastResolve = true;
    anna->http.spoil = [](HttpAnswer& answer) { answer = {0, {}, "no line"}; };
    for (int i = 0; i < 5; ++i) battles().update(.1);
    anna->update();
    ASSERT_TRUE(battles().isWaitingForResult());
    battles().leave();
    ASSERT_TRUE(battles().startFromReport(report, true));

    anna->http.spoil = [](HttpAnswer&) {};
    for (int i = 0; i < 3; ++i) {
        clock.now += 10'000;
        anna->update();
    }
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_NE(told, "") << "in a word";
    EXPECT_FALSE(battles().result());
}

TEST_F(BattleTest, aLateAnswerToAnAbandonedAttackStartsNoBattle)
{
    const auto scout = [this] {
        ASSERT_TRUE(battles().PreBattle(world.cityID(), legionID, camp.x, camp.y, ClientBattles::Target::Building));
        anna->update();
    };
    scout();
    anna->http.insteadOfCalls = HttpAnswer{0, {}, "the line is slow"};  // the call will be repeated
    battles().DoBattle();
    battles().leave();
    anna->http.insteadOfCalls.reset();
    scout();
    EXPECT_EQ(battles().currentBattleMode(), ClientBattleMode::AttackSetup) << "the player only looks at the enemy";
}

// Without a visible window and without answers the battle continues, and its result is stored.
TEST_F(BattleTest, continuesWithoutWindowAndConnection)
{
    scoutAndLock();
    TacticalSetup legate;
    std::tie(legate.powerType, legate.x, legate.y) = std::tuple(eTacticalPowers::place_centurion, 5'000, 60'000);
    ASSERT_TRUE(battles().AddPlacementOrTacticIfValid(legate));
    anna->http.spoil = [](HttpAnswer& answer) { answer = {0, {}, "no line"}; };
    const auto pass = [&](int seconds) {
        for (int i = 0; i < 2 * seconds; ++i) {
            clock.now += 500;
            anna->update();
        }
    };
    const std::string kept = "UnansweredBattle0-" + std::to_string(citizen().userID);
    pass(44);  // after 45 seconds without a battle the player would be logged out
    ASSERT_TRUE(battles().isBeingFought()) << told;
    EXPECT_GT(battles().currentBattle()->gameTick(), 43 * battle::kTicksPerSecond);
    anna->client.scenes.OpenShardScene();  // as a late answer does
    anna->client.scenes.OpenEmpireMap();
    EXPECT_TRUE(anna->client.scenes.IsInBattleScene());
    pass(180);
    EXPECT_TRUE(anna->client.settings.read(kept));
}

// While frames take longer than a quarter of a second, the client also simulates between them.
TEST_F(BattleTest, isNoFasterOnASlowMachine)
{
    scoutAndLock();
    TacticalSetup legate;
    std::tie(legate.powerType, legate.x, legate.y) = std::tuple(eTacticalPowers::place_centurion, 5'000, 60'000);
    ASSERT_TRUE(battles().AddPlacementOrTacticIfValid(legate));
    battles().update(.01);
    const int start = battles().currentBattle()->gameTick();
    for (int frame = 0; frame < 30; ++frame) {
        clock.now += 300;
        anna->update();
        battles().update(.3);
    }
    EXPECT_NEAR(battles().currentBattle()->gameTick() - start, 9 * battle::kTicksPerSecond, 20);
}

TEST_F(BattleTest, usesTheServersStateOfTheLegion)
{
    // Lost in a defence that the client doesn't know of.
    (*citizen().legions.front().formations)[0].currentOccupancy = 1;
    scoutAndLock();
    EXPECT_EQ((*battles().currentSetupLegion().formations)[0].currentOccupancy, 1);
    EXPECT_EQ((*anna->client.user.legions.getLegion(legionID)->formations)[0].currentOccupancy, 1);
}

TEST_F(BattleTest, aCardMakesEachCohortCheaper)
{
    ClientUserData& user = anna->client.user;
    user.rank = 100;
    InPlayAccountCard& card = user.accountCards.emplace_back();
    card.cardType = Cards::Attack_Cost_Reduction_Level_1;
    card.endTime = world.now() + 24h;
    ASSERT_TRUE(battles().PreBattle(world.cityID(), legionID, camp.x, camp.y, ClientBattles::Target::Building));
    anna->update();
    int sum = 0;
    for (const CohortPlacementGroup& cohort : battles().cohortPlacementGroups()) sum += battles().priceOf(cohort);
    EXPECT_NEAR(sum, battles().price().max, 3) << "but for what is cut off each";
}

TEST_F(BattleTest, anArmyThatCantBeReadOpensNoBattle)
{
    anna->http.spoil = [](HttpAnswer& answer) {
        const size_t army = answer.body.find("\"armySetupData\":\"");
        if (army != std::string::npos) answer.body.erase(army + 17, 8);
    };
    ASSERT_TRUE(battles().PreBattle(world.cityID(), legionID, camp.x, camp.y, ClientBattles::Target::Building));
    anna->update();
    EXPECT_FALSE(anna->client.scenes.IsInBattleScene());
    EXPECT_NE(told, "");
    EXPECT_FALSE(battles().currentBattle());
}

// The time runs out during slow motion. The server, which only knows the number of skipped frames, must end at the same
// tick.
TEST(BattleMapCreator, endsInSlowMotionAtTheServersTick)
{
    for (int slowFrom = 540; slowFrom < 560; ++slowFrom) {
        battle::BattleSetup setup;
        setup.defenders = *battle::SBattleMapDefinitions::createShardArmy(46);
        setup.attackersResearch.assign(20, 1);
        setup.battleTicks = 600;
        setup.countdownTicks = 0;
        const auto live = battle::setUpBattle(setup).battle;
        BattleMapCreator map;
        map.setBattle(live.get());
        map.mapState = BattleMapState::ViewingBattle;
        TacticalSetup legate;
        std::tie(legate.powerType, legate.x, legate.y) = std::tuple(eTacticalPowers::place_centurion, 5'000, 60'000);
        ASSERT_TRUE(live->addClientSideEvent(legate));
        while (!map.gameOver()) {
            map.SlowMode = live->gameTick() >= slowFrom;
            map.update(1. / 60);
        }
        const auto again = battle::setUpBattle(live->record()).battle;
        while (!again->gameOver()) again->update();
        EXPECT_GT(live->slowmodeCount(), 0);
        EXPECT_EQ(again->gameTick(), live->gameTick()) << slowFrom;
        EXPECT_EQ(again->stateHash(), live->stateHash()) << slowFrom;
    }
}

// Placing a flag slows down time, but auto-resolve must not.
TEST(BattleMapCreator, autoResolveFightsTheWholeBattle)
{
    battle::BattleSetup setup;
    setup.defenders = *battle::SBattleMapDefinitions::createShardArmy(46);
    setup.attackersResearch.assign(20, 1);
    setup.countdownTicks = 0;
    const auto live = battle::setUpBattle(setup).battle;
    BattleMapCreator map;
    map.setBattle(live.get());
    map.mapState = BattleMapState::ViewingBattle;
    map.SlowMode = map.fastResolve = true;
    while (!map.gameOver()) map.update(1. / 60);
    EXPECT_EQ(live->slowmodeCount(), 0);
}

// With an empty cohort and two of the same type: each card must belong to the right one.
TEST(CohortPlacementGroups, ordersCardsAndKeepsTheirCohorts)
{
    Legion legion;
    const std::pair<TroopTypes, int> cohorts[] = {
        {TroopTypes::RangedArcher, 3}, {TroopTypes::Legionary, 2}, {TroopTypes::Sapper, 0}, {TroopTypes::Legionary, 4}};
    for (const auto& [type, men] : cohorts) {
        Cohort_FormationSetup& cohort =
            legion.formations ? legion.formations->emplace_back() : legion.formations.emplace().emplace_back();
        cohort.troopType = type;
        cohort.currentOccupancy = men;
    }
    std::vector<int> order;
    for (const CohortPlacementGroup& card : makeCohortPlacementGroups(legion)) order.push_back(card.cohortID);
    EXPECT_EQ(order, (std::vector{-1, 3, 1, 0}));
    for (const auto& [cohort, power] : {std::pair(-1, 11), {0, 12}, {15, 27}, {16, 0}, {-2, 0}})
        EXPECT_EQ(toInt(GetPowerTypeFromCohortID(cohort)), power);
}

}
