#include "base/Find.h"
#include "battle/BattleReplay.h"
#include "client/battle/BattleFormationPlacementManager.h"
#include "client/battle/CityAttackChoice.h"
#include "client/battle/FortRepairs.h"
#include "client/hud/BattleTimer.h"
#include "client/tests/Battlefield.h"
#include "client/tests/LegionAtCamp.h"
#include "client/world/GameTick.h"
#include "loc/texts/Battles.h"
#include "loc/texts/EmpireMap.h"
#include "loc/texts/General.h"
#include "model/city/Threats.h"
#include "model/records/BattleReport.h"
#include "model/shard/Tiles.h"
#include "world/citizens/Forces.h"
#include "world/tests/CityAttack.h"
#include "world/tests/Records.h"
#include "world/tests/TwoPlayers.h"

#include <gmock/gmock.h>

using battle::Cell;

namespace {

constexpr auto kTower = uint8_t(eBuildings::tower);
constexpr auto kLegionaries = uint8_t(eTroopType::romanlegionary);

/// A player who has researched all fortifications, with the plan of the forum's fort open.
struct FortTest : testing::Test, LegionAtCamp {
    void SetUp() override
    {
        enterCity();
        for (Player* player : bothRecords(citizen(), anna->client)) grantForts(*player, 6);
        citizen().forts.clear();  // so that the first plan uses the new research
        forumID = city().findUserForum(citizen().userID);
        setHomeCity(anna->client, city());
        fetchFort();
        plans = std::make_unique<FortPlans>(
            anna->client, BattleOpening{.purpose = BattleOpening::Purpose::PlanBuilding, .ID = forumID});
        ASSERT_GT(plans->latestPlansItems().size(), 1u);
    }
    void fetchFort()
    {
        anna->client.user.forts.triggerFortUpdate(world.firstShardID(), /*forced=*/true);
        anna->update();
    }
    /// The server's record of the fort.
    CityDefenseSetups_Forts& fort() { return *battle::findFort(citizen(), world.firstShardID(), forumID); }
    ShardResources ownSlot() { return *city().getShardResourcePtr(forumID); }
    /// The plan as the player finds it on returning to the fort.
    FortPlans reopened()
    {
        return FortPlans(anna->client, {.purpose = BattleOpening::Purpose::PlanBuilding, .ID = forumID});
    }
    bool save()
    {
        ErrorCodes answer = ErrorCodes::ERROR_CODE_FEATURE_UNAVAILABLE;
        plans->ApplyPlan(anna->panel, [&](ErrorCodes received) { answer = received; });
        anna->update();
        return answer == kAccepted;
    }
    /// Lets a player's legion enter the city to attack the forum, and opens the battlefield.
    bool scoutForum(LocalPlayer& bruno)
    {
        Citizen& attacker = bruno.citizen();
        attacker.coinBase = 100'000;
        Legion& legion = attacker.legions.front();
        const Building target = *city().getBuildingPtr(forumID);
        beginAttackOn(target, city(), attacker, world);
        EXPECT_TRUE(moveWithinReach(city(), legion, tileOf(target)));
        bruno.client.game.PlayingShardID = world.firstShardID();
        provideScenes(bruno.client, {SceneKind::Battle});
        tick();
        static_cast<Player&>(bruno.client.user) = attacker;
        bruno.update();
        const bool isOpening = bruno.client.battles.PreBattle(world.firstShardID(), legion.legionID, tileOf(target),
                                                              ClientBattles::Target::Building);
        bruno.update();
        return isOpening;
    }

    int forumID = 0;
    std::unique_ptr<FortPlans> plans;
};

TEST_F(FortTest, wallsArePlacedAsFarAsThePointsLast)
{
    plans->DeleteAllPlanItems();
    BattleFormationPlacementManager placement(*plans);
    // Columns are counted from the right, so {63, 47} is the lower left corner. wallRect() has the distance of each
    // side from the first wall.
    placement.ActivatePreview(battle::kWallItem, {60, 44});
    EXPECT_EQ(placement.ShowWallsInRect().size(), 1u);
    placement.ExtendWallRect(Direction::left, 10);
    EXPECT_EQ(placement.wallRect().left, 3) << "the ground ends";
    placement.ExtendWallRect(Direction::down, 10);
    EXPECT_EQ(placement.wallRect().bottom, 3);
    placement.ExtendWallRect(Direction::right, -2);  // two cells to the right
    placement.ExtendWallRect(Direction::right, 1);   // and one back to the left
    EXPECT_EQ(placement.wallRect().right, 1);
    placement.DoOnPressArrow(Direction::left);
    EXPECT_EQ(placement.wallRect().left, 2) << "the rectangle is cut at the map's edge";
    EXPECT_TRUE(placement.ConfirmPlacement());
    EXPECT_EQ(plans->CountItemType(battle::kWallItem), 4 * 4);

    // With too few points only the walls shown as valid are placed.
    placement.ActivatePreview(battle::kWallItem, {0, 0});
    placement.ExtendWallRect(Direction::left, 63);
    placement.ExtendWallRect(Direction::down, 6);
    const auto walls = placement.ShowWallsInRect();
    const auto numValid = std::ranges::count_if(walls, [](const auto& wall) { return wall.isValid; });
    EXPECT_LT(size_t(numValid), walls.size());
    const int wallsBefore = plans->CountItemType(battle::kWallItem);
    placement.ConfirmPlacement();
    EXPECT_EQ(plans->CountItemType(battle::kWallItem), wallsBefore + numValid);
    EXPECT_LE(plans->usedFortPoints(), plans->totalFortPoints());
    EXPECT_FALSE(placement.IsPlacing());
}

/// The connection may fail while the player plans, or an enemy may attack.
TEST_F(FortTest, unsavedChangesOutliveTheSession)
{
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {50, 40}));
    plans->storeChanges();
    EXPECT_EQ(reopened().CountItemType(kTower), 1);
    EXPECT_TRUE(reopened().PlanHasBeenAltered());
    EXPECT_FALSE(reopened().isNewerPlanSaved());

    // Meanwhile the player saves another plan on another machine.
    const auto formerPlan = fort().setupData;
    fort().setupData = battle::writeFortPlan(std::vector{battle::makeFortItem(battle::kLegateItem, {34, 17}),
                                                         battle::makeFortItem(battle::kWallItem, {20, 20})});
    fetchFort();
    EXPECT_EQ(reopened().CountItemType(kTower), 1);
    EXPECT_TRUE(reopened().isNewerPlanSaved());
    fort().setupData = formerPlan;
    fetchFort();

    destroyItems(fort());
    fetchFort();
    EXPECT_EQ(reopened().CountItemType(kTower), 0) << "until the repair, the plan without the changes is shown";
    fort().damageData.reset();
    fetchFort();
    EXPECT_EQ(reopened().CountItemType(kTower), 1);

    ASSERT_TRUE(save());
    EXPECT_FALSE(reopened().PlanHasBeenAltered());
    plans->DeletePlanItem({50, 40});
    plans->storeChanges();
    EXPECT_EQ(reopened().CountItemType(kTower), 0);
    plans->removeStoredChanges();
    EXPECT_EQ(reopened().CountItemType(kTower), 1);
    // The player gives up a change that was made a moment ago. The panel still calls storeChanges() until it is closed.
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {40, 40}));
    plans->removeStoredChanges();
    plans->storeChanges();
    EXPECT_FALSE(reopened().PlanHasBeenAltered());
}

/// The answer to saving a plan may be lost. Its changes must not return after a later plan has replaced them.
TEST_F(FortTest, changesThatWereSavedDontReturn)
{
    const auto hasUnsavedChanges = [this] {
        fetchFort();
        return reopened().PlanHasBeenAltered();
    };
    const auto formerPlan = fort().setupData;
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {50, 40}));
    plans->storeChanges();
    fort().setupData = battle::writeFortPlan(plans->latestPlansItems());
    EXPECT_FALSE(hasUnsavedChanges());
    fort().setupData = formerPlan;
    EXPECT_FALSE(hasUnsavedChanges());
}

/// On a slow line the player goes on planning while the plan is saved.
TEST_F(FortTest, changesMadeWhileAPlanIsSavedOutliveTheSession)
{
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {50, 40}));
    plans->ApplyPlan(anna->panel, [](ErrorCodes) {});
    EXPECT_FALSE(plans->hasUnsentChanges());
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {40, 40}));
    EXPECT_TRUE(plans->hasUnsentChanges());
    plans->storeChanges();
    anna->update();  // the answer arrives
    plans->storeChanges();
    EXPECT_EQ(reopened().CountItemType(kTower), 2);
    EXPECT_TRUE(reopened().PlanHasBeenAltered());
}

/// The player may tap the next card, or leave, before confirming a wall.
TEST_F(FortTest, aWallThatWasDrawnOutIsKept)
{
    plans->DeleteAllPlanItems();
    BattleFormationPlacementManager placement(*plans);
    for (const int numExtended : {0, 4}) {
        placement.ActivatePreview(battle::kWallItem, {30, 30});
        placement.ExtendWallRect(Direction::left, numExtended);
        EXPECT_EQ(placement.endButKeepWalls(), numExtended > 0);
        EXPECT_FALSE(placement.IsPlacing());
        EXPECT_EQ(plans->CountItemType(battle::kWallItem), numExtended > 0 ? numExtended + 1 : 0);
    }
}

TEST_F(FortTest, movedItemsSlideAlongObstacles)
{
    plans->DeleteAllPlanItems();
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {10, 10}));
    ASSERT_TRUE(plans->PlaceNewPlanItem(kLegionaries, {20, 10}));
    BattleFormationPlacementManager placement(*plans);
    ASSERT_TRUE(placement.pickUp({21, 11}));
    placement.HandleFormationMovement({11, 12});
    EXPECT_EQ(placement.lastGoodPos(), Cell(11, 12));
    placement.HandleFormationMovement({11, 11});
    EXPECT_EQ(placement.lastGoodPos(), Cell(11, 12)) << "the tower is in its way";
    placement.HandleFormationMovement({14, -5});
    EXPECT_EQ(placement.lastGoodPos(), Cell(14, 0));
    EXPECT_TRUE(placement.ConfirmPlacement());
    EXPECT_EQ(plans->FindPlanItemFromCoord({15, 1})->type, kLegionaries);
    EXPECT_FALSE(plans->DeletePlanItem(battle::kFortLegateDefault));
    EXPECT_FALSE(plans->PlaceNewPlanItem(battle::kLegateItem, {40, 40})) << "one is enough";
}

TEST_F(FortTest, unsavedChangesSurviveALateReply)
{
    ASSERT_TRUE(plans->PlaceNewPlanItem(kTower, {2, 2}));
    fetchFort();
    EXPECT_FALSE(plans->refresh()) << "it would discard the changes";
    EXPECT_TRUE(plans->FindPlanItemFromCoord({3, 3}));
    ASSERT_TRUE(save());
    EXPECT_FALSE(plans->PlanHasBeenAltered());
    EXPECT_EQ(fort().setupData, battle::writeFortPlan(plans->latestPlansItems()));

    // The plan of a fort that has been damaged meanwhile can't be saved.
    ASSERT_TRUE(plans->DeletePlanItem({2, 2}));
    destroyItems(fort());
    EXPECT_FALSE(save());
    fetchFort();
    EXPECT_EQ(plans->state(), FortPlanningState::needsRepair);
    EXPECT_TRUE(plans->refresh());
    EXPECT_TRUE(plans->FindPlanItemFromCoord({2, 2}));
}

TEST_F(FortTest, plansAreLockedWhileAnEnemyIsInTheSuburb)
{
    EXPECT_FALSE(plans->isLocked());
    ownSlot().set_SR5_Under_Attack_Timeout(city().gameTick() + 1min / 1ms);
    tick();
    EXPECT_TRUE(plans->isLocked());
    destroyItems(fort());
    fetchFort();
    EXPECT_FALSE(plans->isLocked()) << "but it may be repaired";
}

/// An army can strike and leave between two updates of the city.
TEST_F(FortTest, damageIsKnownThoughNoUpdateShowedTheBattle)
{
    tick();
    destroyItems(fort());
    // Mark the building as damaged, as the server does after a battle.
    battle::showFort(*city().getBuildingPtr(forumID), fort(), city().gameTick(), world.now());
    tick();
    EXPECT_EQ(plans->state(), FortPlanningState::needsRepair);
}

TEST_F(FortTest, aRepairCostsTheSameOnClientAndServer)
{
    destroyItems(fort());
    fetchFort();
    ownSlot().setCommodity(Commodities::Wood, 300);
    tick();
    FortRepairs repairs(anna->client, *plans);
    repairs.setupInitialRepairsPlan();
    EXPECT_LT(repairs.currentRepairPercent(), 100) << "there isn't enough wood for all walls";
    EXPECT_EQ(repairs.explainObstacle(), "");
    repairs.setPercent(100);
    EXPECT_NE(repairs.explainObstacle(), "");
    repairs.setPercent(repairs.canAffordRepairPercent());
    const int wood = repairs.cost().wood;
    ASSERT_GT(wood, 0);
    ASSERT_TRUE(repairs.repairFort(anna->panel, [](ErrorCodes) {}));
    anna->update();
    EXPECT_EQ(ownSlot().getCommodity(Commodities::Wood), 300 - wood);
    const Shard& clientsCity = *anna->client.shards.playingShard();
    EXPECT_EQ(clientsCity.getUserShardResources(citizen().userID)->getCommodity(Commodities::Wood), 300 - wood);
    EXPECT_EQ(anna->client.user.coinBase, citizen().coinBase);
    EXPECT_EQ(plans->state(), FortPlanningState::repairing);

    EXPECT_FALSE(repairs.isOutdated());
    constexpr size_t kCohortDamage = 2 + 4;    // bytes: the cohort's number and the damage of each of its troops
    fort().damageData->resize(kCohortDamage);  // one cohort is still damaged
    fetchFort();
    EXPECT_TRUE(repairs.isOutdated()) << "the damage has changed since the player chose the percentage";
}

/// An attacker who waits too long can't attack the city's forts any more.
TEST_F(FortTest, theTimeToAttackRunsOutWhileTheAttackerStudiesTheFort)
{
    LocalPlayer bruno(world, clock, "Bruno");
    ASSERT_TRUE(scoutForum(bruno));
    city().getUserShardResources(bruno.client.user.userID)->set_SR8_UserID(0);  // Bruno lives in another city
    tick();
    bruno.update();
    const auto note = [&] {
        const Client& client = bruno.client;
        return describeTimeToAttack(*findAttackingLegion(client.user, *client.shards.playingShard()),
                                    *client.shards.playingShard(), client.gameTick.getCurrentGameTick());
    };
    const auto canStillWinPrize = [&] {
        const Client& client = bruno.client;
        return canStrikeForum(client.user, *client.shards.playingShard(), client.gameTick.getCurrentGameTick());
    };
    EXPECT_THAT(note(), testing::StartsWith(Loc::General::key_AttackableTimeout() + " 0"));
    EXPECT_TRUE(canStillWinPrize());

    ownSlot().set_SR5_Under_Attack_Attackable_Timeout(city().gameTick());
    tick();
    bruno.update();
    EXPECT_EQ(note(), Loc::Battles::key_CityStrikesBack());
    std::string refusal;
    bruno.client.showMessage = [&](const std::string&, const std::string& text, const auto&) { refusal = text; };
    bruno.client.battles.DoBattle();
    bruno.update();
    EXPECT_EQ(refusal, Loc::Battles::key_CityStrikesBack());

    // An attacked legion can always strike back.
    const Legion& defender = citizen().legions.front();
    findMarker(city(), defender)->set_E1_BattleLockedClock(30);
    addPvPBattle(city(), defender.legionID, bruno.client.user.Player::legions.front().legionID);
    tick();
    bruno.update();
    const Client& client = bruno.client;
    EXPECT_THAT(battleTimerLines(client.user, *client.shards.playingShard(), client.gameTick.getCurrentGameTick()),
                testing::AllOf(testing::Contains(Loc::Battles::key_AttackedLegionCanStrike()),
                               testing::Not(testing::Contains(Loc::Battles::key_CityStrikesBack()))));
    EXPECT_FALSE(canStillWinPrize()) << "a victory doesn't open the city again";
}

/// The same fort is planned, attacked, judged by the server, and seen by its owner in the report.
TEST_F(FortTest, attackerServerAndReportShowTheSameBattle)
{
    BattleFormationPlacementManager placement(*plans);
    placement.ActivatePreview(kLegionaries, {30, 30});
    ASSERT_TRUE(placement.ConfirmPlacement());
    ASSERT_TRUE(save());

    LocalPlayer bruno(world, clock, "Bruno");
    ASSERT_TRUE(scoutForum(bruno));
    ClientBattles& battles = bruno.client.battles;
    ASSERT_EQ(battles.currentBattleMode(), ClientBattleMode::AttackSetup);
    EXPECT_EQ(battles.prebattleEnemyType(), BattleCostTypes::PlayerForum);
    battles.DoBattle();
    bruno.update();
    ASSERT_EQ(battles.currentBattleMode(), ClientBattleMode::BattleRun);
    EXPECT_EQ(city().getBuildingPtr(forumID)->B1_BattleLockedClock(), 30) << "no other attacker can interfere";
    EXPECT_EQ(warnOfAttacksEnd(bruno.client, "Retreat?"), "Retreat? " + Loc::EmpireMap::key_LeavingEndsAttack());
    placeCohorts(battles);
    while (!battles.map.gameOver()) battles.update(1.0 / 60);
    const uint64_t hash = battles.currentBattle()->stateHash();
    const int tick = battles.currentBattle()->gameTick();
    bruno.update();
    ASSERT_TRUE(battles.result());
    EXPECT_EQ(battles.result()->attackerWins, battles.map.attackerWins());
    EXPECT_FALSE(isLockedInBattle(*city().getBuildingPtr(forumID)));

    const auto report = ReportsCommonFunctions::DecodeBattleData(newestReport(world, citizen().userID));
    ASSERT_TRUE(report);
    EXPECT_EQ(report->otherUsername, "Bruno");
    const auto replay = fight(*battle::setupFromReport(*report, world.settings()));
    ASSERT_TRUE(replay);
    EXPECT_EQ(replay->gameTick(), tick);
    EXPECT_EQ(replay->stateHash(), hash);
    EXPECT_EQ(battle::isDamaged(fort()), city().getBuildingPtr(forumID)->B1_FortDamaged() > 0);
}

}
