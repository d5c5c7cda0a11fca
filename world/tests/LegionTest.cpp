/*
 * Sends the calls of a client to a running world and compares the replies with the state behind
 * them, from a battle over a camp to journeys between city and town. The order within a test
 * matters: a battle goes from preview to lock to result, and a journey from leaving the city to
 * travelling to entering. Between calls the tests advance the world or write straight into
 * buildings, places and legions. Two fields locate a legion: currentShard is the city or town it
 * is inside, destShard the place on the empire map where it stands or is heading.
 */
#include "battle/BattleReplay.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/actions/LegionOrders.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/CityHistory.h"
#include "model/city/Threats.h"
#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/records/MessageCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "world/tests/TwoFighters.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"

#include <algorithm>
#include <utility>

using enum ErrorCodes;

namespace {

struct LegionTest : TwoFighters {
    // Nearest means quickest to reach: the projection turns each town into the seconds a legion
    // needs from the home city. std::ranges::min() needs at least one element, so the world must
    // have a resource place.
    int64_t findNearestTown() const
    {
        return std::ranges::min(listPlaces(world, ShardIdentifier::isResourceShard), {}, [this](int64_t town) {
            return getLegionMoveSpeedInSeconds(shardID, town, /*currentEpoch=*/1);
        });
    }
    /// Forwards Anna's only report, about an attack, to Bruno and then deletes it.
    void forwardAndDeleteReport(int64_t reportID)
    {
        const ForwardReportParams forward{.reportID = reportID, .targetUserName = "Bruno"};
        // A failed ASSERT leaves this helper, but not the test that called it.
        ASSERT_TRUE(anna.call(forward).Success);
        EXPECT_EQ(bruno.call(GetReportsParams()).newReportData->front().reportForwarderUserID, anna.userID);
        EXPECT_FALSE(bruno.citizen().hasNewReports) << "Bruno's client has listed them";
        world.openSession(bruno.userID);
        EXPECT_TRUE(bruno.citizen().hasNewReports) << "after a login, reports that weren't opened count as new again";
        // With -1 in place of a report's number, the call names a whole section to empty.
        const DeleteReportParams removal{.reportID = -1, .reportSections = {{ReportSections::Attacks}}};
        ASSERT_TRUE(anna.call(removal).Success);
        EXPECT_TRUE(anna.call(GetReportsParams()).newReportData->empty());
    }
    // Looks the legion up again before each tick and returns at once if its arrival time has
    // already passed. It checks the time alone, so callers still have to check where the legion
    // ended up.
    void awaitArrival()
    {
        tickUntil(world, [this] { return legionOf(anna).arrivalTime <= world.now(); });
    }
};

TEST_F(LegionTest, theServerRepeatsTheBattle)
{
    const Building camp = findCamp(city(), anna.userID);
    const Legion legion = legionOf(anna);
    const PreBattleParams preview{.thisShardID = shardID,
                                  .legionID = legion.legionID,
                                  .targetX = camp.X(),
                                  .targetY = camp.Y(),
                                  .targetType = kBuildingOnTile};
    // The request above can be built before this move, as it names the legion by its ID and the
    // target by the camp's tile, and neither changes.
    ASSERT_TRUE(moveWithinReach(city(), legion, tileOf(camp)));
    const auto previewed = anna.call(preview);
    ASSERT_TRUE(previewed.armySetupData) << previewed.ErrorCode;

    // A checksum that is off by one stands for a client whose preview shows other armies than the
    // server has. The refusal must leave the battle open to the correct checksum below.
    EXPECT_EQ(anna.call(orderToLock(preview, previewed.checksum + 1)).ErrorCode,
              toInt(ERROR_CODE_LOCK_BATTLE__ARMY_CHANGED));
    const auto locked = anna.call(orderToLock(preview, previewed.checksum));
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;

    // Fights the battle on the client's side from the reply to the lock. The outcome is the
    // request that the server then has to confirm.
    const Played played = play(locked);
    DoBattleParams request = played.result;
    // The lock holds for one pair of attacker and defender. The number is put back afterwards, and
    // the locked battle must have survived the refused call.
    ++request.defendedID;
    EXPECT_EQ(anna.call(request).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED)) << "another camp";
    --request.defendedID;
    const auto result = anna.call(request);
    ASSERT_TRUE(result.Success) << result.ErrorCode;
    EXPECT_EQ(result.attackerWins, played.attackerWins);
    // The camp's handle was taken before the battle but shows the city as it is now, so a victory
    // makes exists() false.
    EXPECT_EQ(camp.exists(), !result.attackerWins);
    EXPECT_EQ(result.prestigeReward > 0, result.attackerWins);
    ASSERT_TRUE(result.randomRewardFullAmounts && !result.randomRewardFullAmounts->empty())
        << "goods from the camp's stores";
    // A repeated call gets the same answer and isn't charged again, as the first answer may have been lost.
    const double coins = anna.citizen().coinBase;
    const auto repeated = anna.call(request);
    EXPECT_EQ(repeated.coinBase, result.coinBase);
    EXPECT_EQ(anna.citizen().coinBase, coins);
    EXPECT_TRUE(repeated.quests) << "otherwise the client would count the battle again";
    // The stored answer belongs to the battle just fought. Another attacker must not receive it.
    ++request.attackerID;
    EXPECT_EQ(anna.call(request).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED));
    // The checks above hold for either outcome. This one settles which of them was tested.
    EXPECT_TRUE(result.attackerWins) << "a newcomer's legion beats the first camp";

    // Anna gets a report whose replay ends like the battle. Bruno can't read it.
    EXPECT_TRUE(result.newReports);
    const auto news = anna.call(GetReportsParams());
    ASSERT_EQ(news.newReportData->size(), 1u);
    EXPECT_TRUE((*news.categoryChanges)[size_t(ReportSections::Attacks)]);
    // The number comes from Anna's list, so Bruno's refusal below is about ownership and not about
    // a report that doesn't exist.
    const GetReportParams read{.reportID = news.newReportData->front().reportID};
    EXPECT_FALSE(bruno.call(read).Success);
    const auto report = ReportsCommonFunctions::DecodeBattleData(anna.call(read).report.value_or(Report()));
    ASSERT_TRUE(report);
    EXPECT_EQ(report->coinReward, result.coinReward);
    int numBarbarians = 0;
    for (const ReportTroopData& troops : report->startingDefenders) numBarbarians += troops.count;
    // Equal to all starting defenders because the legion won. The repeated request above must not
    // have added them a second time.
    EXPECT_EQ(world.database().number("SELECT number FROM fallen WHERE userID = ?", anna.userID), numBarbarians)
        << "the ranking counts each of them once";
    // Fighting again from nothing but the report and the settings must lead to the same hash. This
    // fails if the report loses part of the setup or if the battle depends on anything else.
    const auto replay = ::fight(*battle::setupFromReport(*report, world.settings()));
    ASSERT_TRUE(replay);
    EXPECT_EQ(replay->stateHash(), played.stateHash);

    forwardAndDeleteReport(read.reportID);
    const auto left = anna.call(GetReportsParams());
    EXPECT_FALSE((*left.categoryChanges)[size_t(ReportSections::Attacks)]) << "an empty section has no news";

    // The camp returns, but no stronger than a newcomer's legion.
    tick(world, 10min + 10s);
    anna.call(GetUserCurrenciesParams());  // each call first brings the player up to date
    const PlayerID player = city().findPlayer(anna.userID);
    int numFirstCamps = 0;
    // Counts the camps that belong to Anna and have the first camp's army. Zero would mean that
    // none returned or that it came back with another army, two that it returned twice.
    for (const Building& hut : findByBuildingTypeList(city(), buildingTypes::BarbHall1)) {
        const auto armyName = battle::SBattleMapDefinitions::getMapSetupName(hut.B4_ArmyID());
        numFirstCamps += city().getOwnerDataXY(tileOf(hut)) == player && armyName == "GermanicCamp001A";
    }
    EXPECT_EQ(numFirstCamps, 1);
}

TEST_F(LegionTest, aLegionGrowsWithItsBarracksWhileItsOwnerIsAbsent)
{
    // The rank is written straight into the city, so no call has told the legion about it.
    // Entering the city has to bring the legion up to date. Ranks count from zero: rank 7 gives 8
    // cohorts.
    building(anna, buildingTypes::Barracks).set_buildingUpgradeRank(7);
    const GetInitialShardInfoParams enter{.thisShardID = shardID};
    const auto entered = anna.call(enter);
    ASSERT_TRUE(entered.legions && !entered.legions->empty());
    EXPECT_EQ(entered.legions->front().formations->size(), 8u);
    EXPECT_EQ(legionOf(anna).maxCohorts, 8);
}

TEST_F(LegionTest, barracksKeepTheirCohortsDuringAnUpgrade)
{
    Building barracks = building(anna, buildingTypes::Barracks);
    barracks.set_buildingUpgradeRank(4);  // the builders are at work on level 4
    // Game ticks are milliseconds, so an hour adds 3,600,000. While the completion time lies
    // ahead, the new level doesn't count: rank 4 gives 4 cohorts, and 5 once the time is 0.
    barracks.set_B5_CompletionTime(city().gameTick() + 1h / 1ms);
    EXPECT_EQ(anna.call(GetUserLegionsParams()).legions->front().formations->size(), 4u);

    barracks.set_B5_CompletionTime(0);
    EXPECT_EQ(anna.call(GetUserLegionsParams()).legions->front().formations->size(), 5u);
}

TEST_F(LegionTest, aLegionOutsideEntersWithItsBarracks)
{
    const IPoint tile = tileOf(building(anna, buildingTypes::Barracks));
    // The barracks become an item in the player's stores. Its ItemID is needed below to put up the
    // same building again and not a new one.
    const auto packed = anna.takeDown(shardID, tile);
    ASSERT_TRUE(packed.Success) << packed.ErrorCode;
    // Puts the legion on the map before its own city, where it has no barracks to go to until they
    // are placed again.
    standBefore(anna, shardID, /*hostile=*/false);
    const auto placed = anna.place(shardID, buildingTypes::Barracks, tile, packed.transientItems->front().ItemID);
    ASSERT_TRUE(placed.Success);
    EXPECT_EQ(legionOf(anna).currentShard, shardID);
    EXPECT_EQ(legionOf(anna).destShard, -1) << "the empire map no longer shows it";
    ASSERT_TRUE(placed.legionData) << "the reply shows the legion before the next update";
    Bytes marker = *placed.legionData;
    // The marker's bytes and the separate entity ID have to fit the stored legion, as a client
    // gets both from this one reply.
    EXPECT_EQ(EPtr(marker).E4_LegionOrArmyID(), legionOf(anna).legionID);
    EXPECT_EQ(placed.legionEntityID, legionOf(anna).currentShardEntityID);
}

TEST_F(LegionTest, aLegionOrderedHomeEntersItsBarracks)
{
    const int64_t town = findNearestTown();
    const Building barracks = building(anna, buildingTypes::Barracks);
    for (const bool isInsideTown : {true, false}) {
        // Each round ends with the legion in its barracks, so the next one has to lead it out
        // first.
        leadOut(world, legionOf(anna));
        if (isInsideTown) enterOwnTown(town);
        else standBefore(anna, town, /*hostile=*/false);
        const auto sent = anna.call(ReturnLegionToBarracks::orderTo(legionOf(anna)));
        ASSERT_TRUE(sent.Success) << sent.ErrorCode;
        // Even from inside the town a single order is enough: the legion is on the map at once and
        // heading home.
        EXPECT_EQ(legionOf(anna).destShard, shardID);
        awaitArrival();
        ASSERT_EQ(legionOf(anna).currentShard, shardID) << isInsideTown;
        EXPECT_EQ(tileOf(markerOf(anna)), yardOf(barracks));
    }

    // A legion that is recalled on its way home stays outside, and so does one that comes to guard the city.
    leadOut(world, legionOf(anna));
    standBefore(anna, town, /*hostile=*/false);
    ASSERT_TRUE(anna.call(ReturnLegionToBarracks::orderTo(legionOf(anna))).Success);
    // Two ticks on the road, so that the cancellation meets a legion under way.
    tick(world, 20s);
    ASSERT_TRUE(anna.call(CancelMoveLegionParams{.legionID = legionOf(anna).legionID}).Success);
    awaitArrival();
    EXPECT_EQ(legionOf(anna).destShard, town);
    // An ordinary march to the home city, unlike the order to return to the barracks, ends before
    // the gates.
    ASSERT_TRUE(anna.call(MoveLegionParams{.legionID = legionOf(anna).legionID, .targetShardID = shardID}).Success);
    awaitArrival();
    // Two more ticks, in case the legion would enter later than on its arrival.
    tick(world, 20s);
    EXPECT_FALSE(isInCity(legionOf(anna)));
}

/// The world advances every ten seconds, but the countdown in the client runs on.
TEST_F(LegionTest, takesAnOrderInTheSecondOfItsArrival)
{
    const int64_t ownPlace = world.places.ownedBy(shardID).front();
    // An arrival within the next tick counts as having happened. With 10 seconds left the next
    // tick completes the journey, with 11 it takes a second one, so the order is refused.
    for (const auto& [secondsLeft, hasArrived] : {std::pair(1, true), {10, true}, {11, false}}) {
        standBefore(anna, ownPlace, /*hostile=*/false);
        // A reference to the stored record, so the lines below change the legion in the world.
        // They make it look as if it were coming from the city.
        Legion& legion = legionOf(anna);
        legion.startShard = shardID;
        legion.arrivalTime = world.now() + secondsLeft * 1s;
        const auto sent = anna.call(MoveLegionParams{.legionID = legion.legionID, .targetShardID = shardID});
        EXPECT_EQ(sent.Success, hasArrived) << secondsLeft;
    }
}

TEST_F(LegionTest, aRecalledLegionKeepsItsSide)
{
    const int64_t foreignCity = findForeignCity(world);
    const int64_t ownPlace = world.places.ownedBy(shardID).front();
    for (const bool isHostile : {true, false}) {
        standBefore(anna, foreignCity, isHostile);
        // The march is friendly in both rounds. The side after the recall therefore can't come
        // from this order but has to be the one the legion had before the foreign city.
        const MoveLegionParams march{.legionID = legionOf(anna).legionID, .targetShardID = ownPlace, .asFriend = true};
        ASSERT_TRUE(anna.call(march).Success);
        tick(world, 20s);
        const CancelMoveLegionParams turnRound{.legionID = march.legionID};
        const auto recalled = anna.call(turnRound);
        ASSERT_TRUE(recalled.Success) << recalled.ErrorCode;
        EXPECT_EQ(legionOf(anna).destShard, foreignCity);
        EXPECT_EQ(legionOf(anna).hostile, isHostile);
    }

    constexpr int64_t kNowhere = -1;
    standBefore(anna, kNowhere, /*hostile=*/false);
    EXPECT_EQ(anna.call(MoveLegionParams{.legionID = legionOf(anna).legionID, .targetShardID = ownPlace}).ErrorCode,
              toInt(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP))
        << "a legion whose city is lost stands nowhere";
}

TEST_F(LegionTest, aLegionTravelsAndComesHome)
{
    // Looks the legion up at each use, so that the checks read its state after the latest call or
    // tick.
    const auto legion = [&]() -> const Legion& { return legionOf(anna); };
    const auto send = [&](int64_t target, bool asFriend = true) {
        const MoveLegionParams request{.legionID = legion().legionID, .targetShardID = target, .asFriend = asFriend};
        return anna.call(request);
    };
    const int64_t town = findNearestTown();
    world.places.at(town).ownerShardID = -1;  // free

    const SetEntityUnitTargetParams leave = orderToLeave(anna);
    EXPECT_FALSE(bruno.call(leave).Success) << "another player's legion";
    EXPECT_EQ(anna.call(leave).ErrorCode, toInt(ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE))
        << "barbarians watch the roads out of the suburb";
    // The order was refused because of the huts, so with all of them gone the same request must
    // succeed.
    for (const Building& hut : getBarbHuts(city())) removeBuilding(city(), hut, Remains::Grass);
    ASSERT_TRUE(anna.call(leave).Success);
    EXPECT_FALSE(city().getEPtr(leave.thisEntityID)) << "the city no longer has the legion's marker";

    ASSERT_TRUE(send(town).Success);
    EXPECT_EQ(send(shardID).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING));
    awaitArrival();
    EXPECT_EQ(send(town).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__INVALID_JOURNEY)) << "the legion is there already";
    // An entry point travels in the same field as a place's number. The legion then enters the
    // town before which it stands.
    const int outpost = toInt(TownEntryPoint::outpost);
    EXPECT_EQ(send(outpost).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE))
        << "a town opens to the city that owns it";
    world.places.at(town).ownerShardID = shardID;
    const auto entered = send(outpost);
    ASSERT_TRUE(entered.Success) << entered.ErrorCode;
    EXPECT_EQ(legion().currentShard, town);
    // The reply names the legion's new marker, which has to exist in the town's own map and not in
    // the city's.
    EXPECT_TRUE(world.city(town)->shard.getEPtr(entered.entityID)->exists());

    // Sent home, recalled halfway, and home at last.
    EXPECT_EQ(send(shardID).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP))
        << "the legion has to leave the town first";
    ASSERT_TRUE(anna.call(orderToLeave(anna)).Success);
    ASSERT_TRUE(send(shardID).Success);
    tick(world, 20s);
    const CancelMoveLegionParams turnRound{.legionID = legion().legionID};
    ASSERT_TRUE(anna.call(turnRound).Success);
    awaitArrival();
    EXPECT_EQ(legion().destShard, town);
    ASSERT_TRUE(send(shardID).Success);
    awaitArrival();
    // A legion that was sent home waits outside until this order lets it in.
    ASSERT_TRUE(send(MoveLegion::kEnterHere).Success);
    EXPECT_EQ(legion().currentShard, shardID);

    ASSERT_TRUE(anna.call(orderToLeave(anna)).Success);
    world.places.at(town).ownerShardID = -1;
    ASSERT_TRUE(send(town, /*asFriend=*/false).Success);
    EXPECT_TRUE(legion().hostile);
    tick(world, 20s);
    // The recall from before can be sent again, as it holds nothing but the legion's ID.
    ASSERT_TRUE(anna.call(turnRound).Success);
    EXPECT_FALSE(legion().hostile) << "it must not besiege its own city";
    awaitArrival();
    // In contrast to the march home above, a legion recalled to its own city needs no further
    // order to enter.
    EXPECT_EQ(legion().currentShard, shardID) << "outside, others could attack it";
}

}
