#include "base/Find.h"
#include "base/Settings.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "client/tests/Battlefield.h"
#include "client/tests/LegionAtCamp.h"
#include "client/tests/RandomChoices.h"
#include "loc/texts/Battles.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleReport.h"
#include "world/war/Battles.h"
#include "world/war/Defender.h"

#include <gmock/gmock.h>

namespace {

struct BattleTest : testing::Test, LegionAtCamp {
    void SetUp() override { ASSERT_TRUE(march()); }

    void startBattle()
    {
        ASSERT_TRUE(scout());
        ASSERT_TRUE(anna->client.scenes.IsInBattleScene()) << lastMessage;
        battles().DoBattle();
        anna->update();
        ASSERT_EQ(battles().currentBattleMode(), ClientBattleMode::BattleRun) << lastMessage;
    }

    /// Tries a random input; the rules refuse most of them.
    void tryRandomInput(RandomChoices& chance)
    {
        const auto anywhere = [&] {
            // Some inputs lie up to a cell outside of the battlefield.
            constexpr int kOutside = battle::kInputUnits;
            return chance.below(battle::kMapEdge + 2 * kOutside) - kOutside;
        };
        using enum eTacticalPowers;
        TacticalSetup input;
        // Most inputs place cohorts, some use a tactical power.
        input.powerType = chance.pick(chance.below(4) ? allBetween(place_centurion, place_cohort_11)
                                                      : allBetween(deployInfantry, heal));
        input.objectID = -1;
        input.x = anywhere();
        input.y = anywhere();
        battles().AddPlacementOrTacticIfValid(input);
        battles().map.SlowMode = chance.below(3) == 0;
    }
    /// The name of the setting that keeps the player's inputs until the server has answered.
    std::string settingOfInputs() { return kUnansweredBattle + anna->client.user.settingsKey(); }
};

/// The server only knows the player's inputs and the number of skipped frames. That must be enough to reach the same
/// result, at any frame rate, with pauses and in slow motion.
struct FrameRateTest : BattleTest, testing::WithParamInterface<int> {};
INSTANTIATE_TEST_SUITE_P(FramesPerSecond, FrameRateTest, testing::Values(30, 60, 144));

TEST_P(FrameRateTest, theServerReachesTheSameResult)
{
    RandomChoices chance{std::mt19937(unsigned(GetParam()))};
    startBattle();
    const battle::SBattles& live = *battles().currentBattle();
    for (int frame = 0; !battles().map.gameOver() && frame < 200'000; ++frame) {
        if (chance.below(20) == 0) tryRandomInput(chance);
        const bool isDelayed = chance.below(100) == 0;  // a frame that takes much longer than the others
        battles().update(isDelayed ? 0.3 : 1.0 / GetParam());
    }
    ASSERT_GT(live.tacticals().size(), 3u) << "the rules accept some of the inputs";
    const auto replay = fight(live.record());
    ASSERT_TRUE(replay);
    EXPECT_EQ(replay->gameTick(), live.gameTick());
    const int winner = replay->gameOver();  // 0 as long as the battle goes on
    EXPECT_EQ(winner == battle::kAttacker, battles().map.attackerWins());
    EXPECT_EQ(replay->stateHash(), live.stateHash());
    for (const auto& [replayed, original] : {std::pair(replay->getAttackerResults(), live.getAttackerResults()),
                                             {replay->getDefenderResults(), live.getDefenderResults()}}) {
        ASSERT_EQ(replayed.size(), original.size());
        for (size_t i = 0; i < replayed.size(); ++i)
            EXPECT_EQ(replayed[i].ending, original[i].ending) << nameOf(replayed[i].troopType);
    }

    // The answer may arrive at any time after the end; it must not change the winner.
    const int framesUntilTheAnswer = chance.below(200);
    for (int frame = 0; frame < framesUntilTheAnswer; ++frame) battles().update(1.0 / GetParam());
    anna->update();
    ASSERT_TRUE(battles().result()) << lastMessage;
    EXPECT_EQ(battles().result()->attackerWins, battles().map.attackerWins());
    const auto defenders = replay->getDefenderResults();  // listed for the player after the battle
    ASSERT_EQ(battles().map.defenderResults.size(), defenders.size());
    for (size_t i = 0; i < defenders.size(); ++i)
        EXPECT_EQ(battles().map.defenderResults[i].ending, defenders[i].ending) << nameOf(defenders[i].troopType);
    EXPECT_THAT(anna->errors, testing::IsEmpty());
}

/// The connection fails at the end of the battle and the player restarts the game. The server has the result by then.
TEST_F(BattleTest, aLostResultIsRequestedAgainAndCountsOnce)
{
    startBattle();
    const int coinsBefore = int(citizen().coinBase);
    anna->http.loseAnswers();
    autoResolve(battles());
    anna->update();
    EXPECT_TRUE(battles().isWaitingForResult());
    EXPECT_FALSE(battles().result());
    EXPECT_EQ(lastMessage, "") << "no message appears while the client waits for the result";
    const Legion legionAfterBattle = citizen().legions.front();
    const int coinsAfterBattle = int(citizen().coinBase);
    EXPECT_NE(coinsAfterBattle, coinsBefore);

    const auto storedInputs = anna->client.settings.read(settingOfInputs());
    ASSERT_TRUE(storedInputs);
    auto restarted = std::make_unique<LocalPlayer>(world, clock, citizen());
    restarted->client.settings.write(settingOfInputs(), *storedInputs);
    anna = std::move(restarted);
    enterCity();
    tick();  // gives the client time to ask for the result
    ASSERT_TRUE(battles().result());
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_FALSE(anna->client.settings.read(settingOfInputs()));
    EXPECT_NE(lastMessage, "") << "a message names the winner, since the player has left the battlefield";
    EXPECT_EQ(int(citizen().coinBase), coinsAfterBattle);
    EXPECT_EQ(anna->client.user.legions.getLegion(legionID)->healthPercent, legionAfterBattle.healthPercent);
}

/// The server has written both into the city, but its next update is still to come.
TEST_F(BattleTest, lossesAndPlunderAreShownAtOnce)
{
    city().getUserShardResources(citizen().userID)->addCommodity(Commodities::Wood, -900);  // makes room
    tick();
    startBattle();
    placeCohorts(battles());
    const auto strengthIn = [&](const Shard& shownCity) {
        return findMarker(shownCity, citizen().legions.front())->E3_HPs();
    };
    const Shard& shownCity = *anna->client.shards.playingShard();
    const int strengthBefore = strengthIn(shownCity);
    const auto plunder = [&] { return anna->client.deeds.storeIn(shownCity.ShardID)->amountOf(Commodities::Wood); };
    const double woodBefore = plunder();
    anna->http.changeAnswer = [](HttpAnswer& answer) {  // as after the attack on a suburb
        DoBattle_ReturnData reply;
        if (answer.body.find("pillagedCommodity") == answer.body.npos || !fromJson(answer.body, reply)) return;
        reply.pillagedCommodity = Commodities::Wood;
        reply.pillagedAmountGiven = 20;
        answer.body = toJson(reply);
    };
    autoResolve(battles());
    anna->update();
    ASSERT_TRUE(battles().result()) << lastMessage;
    EXPECT_LT(strengthIn(shownCity), strengthBefore);
    EXPECT_EQ(strengthIn(shownCity), strengthIn(city()));
    EXPECT_EQ(plunder(), woodBefore + 20);
}

/// In the guide's lessons every battle counts as won, also if the player has left the battlefield.
TEST_F(BattleTest, aLostLessonEndsAsAVictory)
{
    citizen().tutorialState = TutorialStates::Fight_Battle_Hut;
    startBattle();
    anna->http.loseAnswers();
    autoResolve(battles());
    anna->update();
    ASSERT_FALSE(battles().map.attackerWins());
    battles().leave();
    anna->http.keepAnswers();
    passSeconds(clock, *anna, 30s);
    EXPECT_EQ(lastMessage, Loc::Battles::key_Victory());
}

/// The connection fails at the end of the battle, and the player fights the next one on another machine.
TEST_F(BattleTest, anAbandonedResultIsExplained)
{
    startBattle();
    anna->http.loseCalls();
    autoResolve(battles());
    anna->update();
    ASSERT_TRUE(battles().isWaitingForResult());
    provideScenes(anna->client, {SceneKind::Shard});
    battles().leave();
    anna->update();
    ASSERT_FALSE(anna->client.scenes.IsInBattleScene());
    endUnfoughtBattle(world, citizen());
    ++citizen().foughtBattle;  // the next battle's number

    std::string text;
    anna->client.showMessage = [&text](const std::string&, const std::string& message, const std::function<void()>&) {
        text = message;
    };
    anna->http.keepAnswers();
    clock.now += 1min;
    anna->update();
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_EQ(text, Loc::Battles::key_AwayForTooLong());
}

/// A beaten camp comes back after ten minutes. If it was the last one in the suburb, all of them stay away for an hour.
struct PeaceTest : BattleTest, testing::WithParamInterface<bool> {
    void removeOtherCamps()
    {
        for (const Building& hut : getBarbHutsInZone(city(), city().getZone(camp)))
            if (tileOf(hut) != camp) removeBuilding(city(), hut, Remains::Grass);
    }
};
INSTANTIATE_TEST_SUITE_P(IsLastCamp, PeaceTest, testing::Bool());

TEST_P(PeaceTest, barbariansStayAwayLongerWhenNoneIsLeft)
{
    const bool isLastCamp = GetParam();
    if (isLastCamp) removeOtherCamps();
    startBattle();
    placeCohorts(battles());
    autoResolve(battles());
    anna->update();
    ASSERT_TRUE(battles().result() && battles().result()->attackerWins) << lastMessage;
    ASSERT_EQ(citizen().beatenCamps.size(), 1u);
    EXPECT_EQ(citizen().beatenCamps.front().comesBack, world.now() + (isLastCamp ? 60min : 10min));
}

TEST_F(BattleTest, afterAutoResolveTheFallenLieWhereTheyFought)
{
    startBattle();
    placeCohorts(battles());
    battles().update(0.1);
    const std::vector<BattleTroop> troopsAtStart = battles().map.attackers;
    autoResolve(battles());
    int numFallenAwayFromStart = 0;
    for (size_t i = 0; i < troopsAtStart.size(); ++i) {
        const BattleTroop& troop = battles().map.attackers[i];
        numFallenAwayFromStart += !troop.alive && troop.pos.Z != troopsAtStart[i].pos.Z;
    }
    EXPECT_GT(numFallenAwayFromStart, 0);
}

/// The machine sleeps in the middle of a battle. If the server has ended it meanwhile, the player sees the result at
/// once and needn't fight on.
struct SleepTest : BattleTest, testing::WithParamInterface<int> {
    bool hasAskedForResult = false;  // the client has asked whether the server has ended the battle
};
INSTANTIATE_TEST_SUITE_P(Minutes, SleepTest, testing::Values(0, 1, 20));

TEST_P(SleepTest, aBattleGoesOnUnlessTheServerHasEndedIt)
{
    const int minutes = GetParam();
    startBattle();
    auto& onEveryReply = anna->client.calls.onEveryReply;
    onEveryReply = [this, takeOver = onEveryReply](std::string_view callName, const CommonReturnData& reply) {
        hasAskedForResult |= callName == Call<DoBattleParams>::kName;
        takeOver(callName, reply);
    };
    placeCohorts(battles());
    battles().update(0.1);
    ::tick(world, minutes * 1min);
    clock.now += minutes * 1min;
    for (int frame = 0; frame < 10; ++frame) {
        battles().update(0.1);
        anna->update();
    }
    const bool hasServerEndedIt = minutes * 1min > kTimeOfALock;
    EXPECT_EQ(hasAskedForResult, minutes > 0);
    EXPECT_EQ(battles().isBeingFought(), !hasServerEndedIt);
    EXPECT_EQ(battles().result() != nullptr, hasServerEndedIt);
    EXPECT_EQ(citizen().battleLock.has_value(), !hasServerEndedIt) << "asking must not decide the battle";
}

TEST_F(BattleTest, aPlayerAboutToBeEvictedReadsWhyNoBattleBegins)
{
    PlayerCityData& suburb = citizen().cityData.front();
    suburb.evictionNoticeReason = EvictionReasons::Eviction;
    suburb.evictionNoticeTime = world.now() + kTimeToFinish;
    anna->client.user.cityData = citizen().cityData;
    std::string text;
    anna->client.showMessage = [&text](const std::string&, const std::string& message, const auto&) { text = message; };
    scout();
    EXPECT_EQ(text, Loc::Battles::key_TooLateForBattle());
}

TEST_F(BattleTest, aFailedBattleDoesNotBlockTheNextOne)
{
    startBattle();
    anna->http.refuseCalls();
    autoResolve(battles());
    anna->update();
    EXPECT_TRUE(battles().isWaitingForResult()) << "the next attempt may succeed";
    for (int minute = 0; minute < 10; ++minute) {  // until the client gives up
        clock.now += 1min;
        anna->update();
    }
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_NE(lastMessage, "");
}

TEST_F(BattleTest, aVictoryOutlastsAFullDisk)
{
    startBattle();
    world.database().run("CREATE TEMP TRIGGER full BEFORE UPDATE ON citizens"
                         " BEGIN SELECT RAISE(FAIL, 'the disk is full'); END");
    autoResolve(battles());
    anna->update();
    EXPECT_TRUE(battles().isWaitingForResult());
    EXPECT_TRUE(citizen().battleLock);
    world.database().run("DROP TRIGGER full");
    clock.now += 1min;
    anna->update();
    ASSERT_TRUE(battles().result()) << lastMessage;
    EXPECT_EQ(battles().result()->attackerWins, battles().map.attackerWins());
}

TEST_F(BattleTest, aLateAnswerDoesNotEndAReplay)
{
    startBattle();
    const Report_Battle report{.armySetupData = ToArray(battles().currentArmy())};
    anna->http.loseAnswers();
    autoResolve(battles());
    anna->update();
    ASSERT_TRUE(battles().isWaitingForResult());
    battles().leave();
    ASSERT_TRUE(battles().startFromReport(report, /*cameFromShard=*/true));

    anna->http.keepAnswers();
    passSeconds(clock, *anna, 30s);
    EXPECT_FALSE(battles().isWaitingForResult());
    EXPECT_NE(lastMessage, "") << "a message names the winner, since the battlefield shows the replay";
    EXPECT_FALSE(battles().result());
}

TEST_F(BattleTest, aLateAnswerToAnAbandonedAttackStartsNoBattle)
{
    ASSERT_TRUE(scout());
    anna->http.loseCalls();  // the client will repeat the call
    battles().DoBattle();
    battles().leave();
    anna->http.keepAnswers();
    ASSERT_TRUE(scout());
    EXPECT_EQ(battles().currentBattleMode(), ClientBattleMode::AttackSetup) << "the player only looks at the enemy";
}

/// The order to attack gets no answer. If it never reached the server and the player leaves, no battle begins. If only
/// the answer was lost, the client repeats the order and the player can fight.
TEST_F(BattleTest, anAttackBeginsAfterAShortFailureOfTheLine)
{
    for (const bool hasLeft : {true, false}) {
        ASSERT_TRUE(scout());
        if (hasLeft) anna->http.loseCalls();
        else anna->http.loseAnswers();
        battles().DoBattle();
        anna->update();
        if (hasLeft) battles().leave();
        anna->http.keepAnswers();
        passSeconds(clock, *anna, 5s);
        EXPECT_EQ(citizen().battleLock.has_value(), !hasLeft);
        EXPECT_EQ(battles().currentBattleMode(), hasLeft ? ClientBattleMode::None : ClientBattleMode::BattleRun);
        EXPECT_EQ(lastMessage, "");
    }
}

/// The player orders an attack, and leaves before the battle is fought. Only a battle that the client has received
/// costs something.
TEST_F(BattleTest, aBattleThatThePlayerNeverSawCostsNothing)
{
    for (const bool isAnswerLost : {true, false}) {
        const double coins = citizen().coinBase = 1000;
        ASSERT_TRUE(scout());
        if (isAnswerLost) anna->http.loseAnswers();
        battles().DoBattle();
        anna->update();
        ASSERT_TRUE(citizen().battleLock) << "the order has reached the server";
        battles().leave();
        anna->http.keepAnswers();
        ::tick(world, kTimeOfALock + 10s);
        EXPECT_FALSE(citizen().battleLock);
        EXPECT_EQ(citizen().coinBase == coins, isAnswerLost);
    }
}

/// Without a visible window and without answers the battle continues. The player's inputs are kept for the server.
TEST_F(BattleTest, continuesWithoutWindowAndConnection)
{
    startBattle();
    ASSERT_TRUE(battles().AddPlacementOrTacticIfValid(placementOfLegate()));
    anna->http.loseAnswers();
    // Read now, since a logout makes the client forget the player.
    const std::string setting = settingOfInputs();
    passSeconds(clock, *anna, 44s);  // after 45 seconds without a battle the player would be logged out
    ASSERT_TRUE(battles().isBeingFought()) << lastMessage;
    EXPECT_GT(battles().currentBattle()->gameTick(), 43 * battle::kTicksPerSecond);
    // Late answers may open another scene, which must not end the battle.
    anna->client.scenes.OpenShardScene();
    anna->client.scenes.OpenEmpireMap();
    EXPECT_TRUE(anna->client.scenes.IsInBattleScene());
    passSeconds(clock, *anna, 3min);  // until the battle is over
    EXPECT_TRUE(anna->client.settings.read(setting));
}

/// While frames take longer than a quarter of a second, the client also simulates between them.
TEST_F(BattleTest, isNoFasterOnASlowMachine)
{
    startBattle();
    ASSERT_TRUE(battles().AddPlacementOrTacticIfValid(placementOfLegate()));
    battles().update(0.01);
    const int start = battles().currentBattle()->gameTick();
    for (int frame = 0; frame < 30; ++frame) {
        clock.now += 300ms;
        anna->update();
        battles().update(0.3);
    }
    constexpr int kSeconds = 9;  // thirty frames of 0.3 seconds
    EXPECT_NEAR(battles().currentBattle()->gameTick() - start, kSeconds * battle::kTicksPerSecond, 20);
}

TEST_F(BattleTest, usesTheServersStateOfTheLegion)
{
    // The legion has lost soldiers in a defence that the client doesn't know of.
    (*citizen().legions.front().formations)[0].currentOccupancy = 1;
    startBattle();
    EXPECT_EQ((*battles().currentSetupLegion().formations)[0].currentOccupancy, 1);
    EXPECT_EQ((*anna->client.user.legions.getLegion(legionID)->formations)[0].currentOccupancy, 1);
}

TEST_F(BattleTest, aCardMakesEachCohortCheaper)
{
    ClientUserData& user = anna->client.user;
    user.rank = 100;
    user.accountCards.push_back({.cardType = Cards::Attack_Cost_Reduction_Level_1, .endTime = world.now() + 24h});
    ASSERT_TRUE(scout());
    int sum = 0;
    for (const CohortPlacementGroup& cohort : battles().cohortPlacementGroups()) sum += battles().priceOf(cohort);
    const int price = battles().price().max;
    EXPECT_NEAR(sum, price, 3) << "each cohort's price is rounded down";
    user.accountCards.front().endTime = world.now() - 1s;
    EXPECT_GT(battles().price().max, price) << "the card has ended before the attack";
}

TEST_F(BattleTest, anArmyThatCantBeReadOpensNoBattle)
{
    anna->http.changeAnswer = [](HttpAnswer& answer) {
        constexpr std::string_view kField = R"("armySetupData":")";
        const size_t army = answer.body.find(kField);
        constexpr size_t kLostCharacters = 8;
        if (army != answer.body.npos) answer.body.erase(army + kField.size(), kLostCharacters);
    };
    ASSERT_TRUE(scout());
    EXPECT_FALSE(anna->client.scenes.IsInBattleScene());
    EXPECT_NE(lastMessage, "");
    EXPECT_FALSE(battles().currentBattle());
}

battle::BattleSetup battleWithoutCountdown()
{
    constexpr int kArmy = 46;  // any army of barbarians
    battle::BattleSetup setup{.defenders = *battle::SBattleMapDefinitions::createShardArmy(kArmy)};
    setup.attackersResearch.assign(kAttackerResearches, 1);  // all troops and powers at level 1
    setup.countdownTicks = 0;
    return setup;
}

/// The time runs out during slow motion. The server, which only knows the number of skipped frames, must end at the
/// same tick.
TEST(BattleMapCreator, endsInSlowMotionAtTheServersTick)
{
    constexpr int kEnd = 600;  // ticks
    for (int slowFrom = kEnd - 60; slowFrom < kEnd - 40; ++slowFrom) {
        battle::BattleSetup setup = battleWithoutCountdown();
        setup.battleTicks = kEnd;
        const auto live = battle::setUpBattle(setup).battle;
        BattleMapCreator map;
        map.setBattle(live.get());
        map.mapState = BattleMapState::ViewingBattle;
        ASSERT_TRUE(live->addClientSideEvent(placementOfLegate()));
        while (!map.gameOver()) {
            map.SlowMode = live->gameTick() >= slowFrom;
            map.update(1.0 / 60);
        }
        const auto replay = fight(live->record());
        EXPECT_GT(live->slowmodeCount(), 0);
        EXPECT_EQ(replay->gameTick(), live->gameTick()) << slowFrom;
        EXPECT_EQ(replay->stateHash(), live->stateHash()) << slowFrom;
    }
}

/// Time is slowed down while the player aims a tactical power. Auto-resolve must ignore that.
TEST(BattleMapCreator, autoResolveFightsTheWholeBattle)
{
    const auto live = battle::setUpBattle(battleWithoutCountdown()).battle;
    BattleMapCreator map;
    map.setBattle(live.get());
    map.mapState = BattleMapState::ViewingBattle;
    map.SlowMode = map.fastResolve = true;
    while (!map.gameOver()) map.update(1.0 / 60);
    EXPECT_EQ(live->slowmodeCount(), 0);
}

/// One cohort is empty and two have the same type. Each group must still name its own cohort.
TEST(CohortPlacementGroups, areSortedAndKeepTheirCohorts)
{
    const std::pair<TroopTypes, int> cohorts[] = {
        {TroopTypes::RangedArcher, 3}, {TroopTypes::Legionary, 2}, {TroopTypes::Sapper, 0}, {TroopTypes::Legionary, 4}};
    Legion legion;
    legion.formations.emplace();
    for (const auto& [type, soldiers] : cohorts)
        legion.formations->push_back({.troopType = type, .currentOccupancy = soldiers});
    using battle::kCaptain;
    EXPECT_THAT(partOfEach(makeCohortPlacementGroups(legion), &CohortPlacementGroup::cohortID),
                testing::ElementsAre(kCaptain, 3, 1, 0))
        << "the larger cohort of legionaries first, none for the sappers";
    using enum eTacticalPowers;
    for (const auto& [cohort, power] :
         {std::pair(kCaptain, place_centurion), {0, place_cohort_1}, {15, place_cohort_16}, {16, none}, {-2, none}})
        EXPECT_EQ(GetPowerTypeFromCohortID(cohort), power) << cohort;
}

}
