#include "battle/BattleReplay.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/actions/LegionOrders.h"
#include "model/city/CityHistory.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleCalls.h"
#include "model/records/BattleReport.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/records/MessageCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Relocation.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "world/tests/TwoPlayers.h"
#include "world/war/Legions.h"

#include <algorithm>
#include <utility>

namespace {

using enum ErrorCodes;

using LegionTest = TwoPlayers;

TEST_F(LegionTest, theServerRepeatsTheBattle)
{
    Building camp = building(anna, buildingTypes::Well);
    for (int id = 17; id < city().buildingScanEnd(); ++id)
        if (const auto building = city().getBuildingPtr(id);
            isBarbBuilding(building->Type()) &&
            city().getOwnerDataXY(building->X(), building->Y()) == city().findPlayer(anna.userID))
            camp = *building;
    ASSERT_TRUE(isBarbBuilding(camp.Type()));

    // Move the legion up to the camp.
    const Legion legion = citizen(anna).legions.front();
    SetEntityUnitTargetParams walk;
    walk.thisShardID = shardID;
    walk.thisEntityID = legion.currentShardEntityID;
    PreBattleParams preview;
    preview.thisShardID = shardID;
    preview.legionID = legion.legionID;
    preview.targetX = camp.X();
    preview.targetY = camp.Y();
    preview.targetType = 3;
    PreBattle_ReturnData previewed;
    for (int distance = 3; distance < 9 && !previewed.armySetupData; ++distance)
        for (int x = camp.X() - distance; x <= camp.X() + distance && !previewed.armySetupData; ++x)
            for (int y = camp.Y() - distance; y <= camp.Y() + distance && !previewed.armySetupData; ++y) {
                walk.atX = x;
                walk.atY = y;
                if (anna.call(walk).Success) previewed = anna.call(preview);
            }
    ASSERT_TRUE(previewed.armySetupData) << previewed.ErrorCode;

    LockBattleParams lock;
    static_cast<SessionParams&>(lock) = preview;
    std::tie(lock.thisShardID, lock.legionID, lock.targetX, lock.targetY, lock.targetType) =
        std::tie(preview.thisShardID, preview.legionID, preview.targetX, preview.targetY, preview.targetType);
    lock.checksum = previewed.checksum + 1;
    EXPECT_EQ(anna.call(lock).ErrorCode, toInt(ERROR_CODE_LOCK_BATTLE__ARMY_CHANGED));
    lock.checksum = previewed.checksum;
    const auto locked = anna.call(lock);
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;

    // Fight as the client does: place all cohorts and let the battle run.
    battle::BattleSetup setup;
    setup.defenders = *FromArray(*locked.armySetupData);
    setup.formations = *legion.formations;
    setup.attackersResearch = getAttackerResearchesFromResearchList(citizen(anna).researches);
    battle::applyWorldSettings(setup, world.settings());
    auto [battle, fault] = battle::setUpBattle(setup);
    ASSERT_TRUE(battle) << fault;
    for (int cohort = -1; cohort < int(legion.formations->size()); ++cohort) {
        TacticalSetup place;
        place.powerType = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort);
        place.x = 26'000 + 6'000 * (cohort + 1);
        place.y = 52'000;
        battle->addClientSideEvent(place);
    }
    while (!battle->gameOver()) battle->update();

    DoBattleParams fight;
    std::tie(fight.thisShardID, fight.legionID, fight.targetX, fight.targetY) =
        std::tie(preview.thisShardID, preview.legionID, preview.targetX, preview.targetY);
    fight.tacticals = battle->tacticals();
    fight.attackerID = locked.attackerUID;
    fight.defendedID = locked.defenderUID;
    ++fight.defendedID;
    EXPECT_EQ(anna.call(fight).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED)) << "another camp";
    --fight.defendedID;
    const auto result = anna.call(fight);
    ASSERT_TRUE(result.Success) << result.ErrorCode;
    EXPECT_EQ(result.attackerWins, battle->gameOver() == 1);
    EXPECT_EQ(camp.exists(), !result.attackerWins);
    EXPECT_EQ(result.prestigeReward > 0, result.attackerWins);
    ASSERT_TRUE(result.randomRewardFullAmounts && !result.randomRewardFullAmounts->empty()) << "goods from its stores";
    // A repeated call gets the same answer and isn't charged again, as the first answer may have been lost.
    const double coins = citizen(anna).coinBase;
    EXPECT_EQ(anna.call(fight).coinBase, result.coinBase);
    EXPECT_EQ(citizen(anna).coinBase, coins);
    ++fight.attackerID;
    EXPECT_EQ(anna.call(fight).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__BATTLE_NOT_LOCKED));
    EXPECT_TRUE(result.attackerWins) << "a newcomer's legion beats the first camp";

    // Anna gets a report whose replay ends like the battle. Bruno can't read it.
    EXPECT_TRUE(result.newReports);
    const auto news = anna.call(GetReportsParams());
    ASSERT_EQ(news.newReportData->size(), 1u);
    EXPECT_TRUE((*news.categoryChanges)[size_t(ReportSections::Attacks)]);
    GetReportParams read;
    read.reportID = news.newReportData->front().reportID;
    EXPECT_FALSE(bruno.call(read).Success);
    const auto report = ReportsCommonFunctions::DecodeBattleData(anna.call(read).report.value_or(Report()));
    ASSERT_TRUE(report);
    EXPECT_EQ(report->coinReward, result.coinReward);
    auto [replay, noReplay] = battle::setUpBattle(*battle::setupFromReport(*report, world.settings()));
    ASSERT_TRUE(replay) << noReplay;
    while (!replay->gameOver()) replay->update();
    EXPECT_EQ(replay->stateHash(), battle->stateHash());

    ForwardReportParams forward;
    forward.reportID = read.reportID;
    forward.targetUserName = "Bruno";
    ASSERT_TRUE(anna.call(forward).Success);
    EXPECT_EQ(bruno.call(GetReportsParams()).newReportData->front().reportForwarderUserID, anna.userID);
    EXPECT_FALSE(citizen(bruno).hasNewReports);
    world.openSession(bruno.userID);
    EXPECT_TRUE(citizen(bruno).hasNewReports) << "the section wasn't opened yet";
    DeleteReportParams remove;
    remove.reportID = -1;
    remove.reportSections = {ReportSections::Attacks};
    ASSERT_TRUE(anna.call(remove).Success);
    EXPECT_TRUE(anna.call(GetReportsParams()).newReportData->empty());

    // The camp returns, but no stronger than a newcomer's legion.
    pass(61);
    anna.call(GetUserCurrenciesParams());
    int camps = 0;
    for (int id = 17; id < city().buildingScanEnd(); ++id)
        if (const auto building = city().getBuildingPtr(id); building->Type() == buildingTypes::BarbHall1)
            camps += city().getOwnerDataXY(building->X(), building->Y()) == city().findPlayer(anna.userID) &&
                     battle::SBattleMapDefinitions::getMapSetupName(building->B4_ArmyID()) == "GermanicCamp001A";
    EXPECT_EQ(camps, 1);
}

TEST_F(LegionTest, aLegionGrowsWithItsBarracksWhileItsOwnerIsAbsent)
{
    building(anna, buildingTypes::Barracks).set_buildingUpgradeRank(7);
    GetInitialShardInfoParams enter;
    enter.thisShardID = shardID;
    const auto seen = anna.call(enter);
    ASSERT_TRUE(seen.legions && !seen.legions->empty());
    EXPECT_EQ(seen.legions->front().formations->size(), 8u);
    EXPECT_EQ(citizen(anna).legions.front().maxCohorts, 8);
}

TEST_F(LegionTest, aLegionOutsideEntersWithItsBarracks)
{
    const Building barracks = building(anna, buildingTypes::Barracks);
    BuildingsDeleteParams takeDown;
    PlaceBuildingParams place;
    takeDown.thisShardID = place.thisShardID = shardID;
    takeDown.atX = place.atX = barracks.X();
    takeDown.atY = place.atY = barracks.Y();
    const auto packed = anna.call(takeDown);
    ASSERT_TRUE(packed.Success) << packed.ErrorCode;
    standBefore(anna, shardID, false);
    place.buildAction = buildingTypes::Barracks;
    place.transientID = packed.transientItems->front().ItemID;
    const auto placed = anna.call(place);
    ASSERT_TRUE(placed.Success);
    EXPECT_EQ(legionOf(anna).currentShard, shardID);
    EXPECT_EQ(legionOf(anna).destShard, -1) << "the empire map no longer shows it";
    ASSERT_TRUE(placed.legionData) << "the reply shows the legion before the next update";
    Bytes told = *placed.legionData;
    EXPECT_EQ(EPtr(told).E4_LegionOrArmyID(), legionOf(anna).legionID);
    EXPECT_EQ(placed.legionEntityID, legionOf(anna).currentShardEntityID);
}

TEST_F(LegionTest, aLegionOrderedHomeEntersItsBarracks)
{
    int64_t town = 0;
    for (const auto& [xyID, place] : world.map.mapData)
        if (const int64_t found = world.map.getShardIDFromXY(xyID); ShardIdentifier::isResourceShard(found))
            if (!town || getLegionMoveSpeedInSeconds(shardID, found, 1) < getLegionMoveSpeedInSeconds(shardID, town, 1))
                town = found;
    world.places.at(town).ownerShardID = shardID;
    const auto travel = [&] {
        for (int ticks = 0; legionOf(anna).arrivalTime > world.now() && ticks < 100'000; ++ticks) world.tick();
    };
    MoveLegionParams march{.legionID = legionOf(anna).legionID};
    const Building barracks = building(anna, buildingTypes::Barracks);
    for (const bool isInside : {false, true}) {
        leadOut(world, legionOf(anna));
        standBefore(anna, town, false);
        march.targetShardID = toInt(TownEntryPoint::outpost);
        ASSERT_TRUE(!isInside || anna.call(march).Success);
        const auto sent = anna.call(ReturnLegionToBarracks::orderTo(legionOf(anna)));
        ASSERT_TRUE(sent.Success) << sent.ErrorCode;
        EXPECT_EQ(legionOf(anna).destShard, shardID);
        travel();
        ASSERT_EQ(legionOf(anna).currentShard, shardID) << isInside;
        const auto marker = city().getEPtr(legionOf(anna).currentShardEntityID);
        ASSERT_TRUE(marker);
        EXPECT_EQ(IPoint(marker->E2_X(), marker->E2_Y()), IPoint(barracks.X() + 2, barracks.Y() + 2));
    }

    // A legion that is recalled on its way home stays outside, and so does one that comes to guard the city.
    leadOut(world, legionOf(anna));
    standBefore(anna, town, false);
    ASSERT_TRUE(anna.call(ReturnLegionToBarracks::orderTo(legionOf(anna))).Success);
    pass(2);
    CancelMoveLegionParams turnRound;
    turnRound.legionID = march.legionID;
    ASSERT_TRUE(anna.call(turnRound).Success);
    travel();
    EXPECT_EQ(legionOf(anna).destShard, town);
    march.targetShardID = shardID;
    ASSERT_TRUE(anna.call(march).Success);
    travel();
    pass(2);
    EXPECT_LT(legionOf(anna).currentShard, 1);
}

TEST_F(LegionTest, aRecalledLegionKeepsItsSide)
{
    int64_t foreignCity = 0;
    for (const Place& place : world.places.places)
        if (ShardIdentifier::isPlayerShard(place.shardID) && !place.residents.empty() && place.shardID != shardID)
            foreignCity = place.shardID;
    const int64_t ownPlace = world.places.ownedBy(shardID).front();
    for (const bool isHostile : {true, false}) {
        standBefore(anna, foreignCity, isHostile);
        MoveLegionParams march{.legionID = legionOf(anna).legionID, .targetShardID = ownPlace, .asFriend = true};
        ASSERT_TRUE(anna.call(march).Success);
        pass(2);
        CancelMoveLegionParams turnRound;
        turnRound.legionID = march.legionID;
        const auto back = anna.call(turnRound);
        ASSERT_TRUE(back.Success) << back.ErrorCode;
        EXPECT_EQ(legionOf(anna).destShard, foreignCity);
        EXPECT_EQ(legionOf(anna).hostile, isHostile);
    }

    standBefore(anna, -1, false);
    EXPECT_EQ(anna.call(MoveLegionParams{.legionID = legionOf(anna).legionID, .targetShardID = ownPlace}).ErrorCode,
              toInt(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP))
        << "its city is lost: it stands nowhere";
}

TEST_F(LegionTest, aLegionTravelsAndComesHome)
{
    const int id = citizen(anna).legions.front().legionID;
    const auto legion = [&]() -> const Legion& { return citizen(anna).legions.front(); };
    const auto send = [&](int64_t where, bool asFriend = true) {
        MoveLegionParams request;
        request.legionID = id;
        request.targetShardID = where;
        request.asFriend = asFriend;
        return anna.call(request);
    };
    const auto travel = [&] {
        for (int ticks = 0; legion().arrivalTime > world.now() && ticks < 100'000; ++ticks) world.tick();
    };
    int64_t nearest = 0;
    for (const auto& [xyID, place] : world.map.mapData)
        if (const int64_t found = world.map.getShardIDFromXY(xyID);
            ShardIdentifier::isResourceShard(found) && world.places.ownerOf(found) < 1)
            if (!nearest ||
                getLegionMoveSpeedInSeconds(shardID, found, 1) < getLegionMoveSpeedInSeconds(shardID, nearest, 1))
                nearest = found;
    ASSERT_TRUE(nearest);

    SetEntityUnitTargetParams leave;
    leave.thisShardID = shardID;
    leave.thisEntityID = legion().currentShardEntityID;
    leave.atX = -2;
    EXPECT_FALSE(bruno.call(leave).Success) << "another player's legion";
    EXPECT_EQ(anna.call(leave).ErrorCode, toInt(ERROR_CODE_SET_ENTITY_UNIT_TARGET__ENEMY_BLOCKING_MOVE))
        << "barbarians watch the roads out of her suburb";
    for (int id = 1; id < city().buildingScanEnd(); ++id)
        if (auto hut = city().getBuildingPtr(id); isBarbBuilding(hut->Type())) hut->set_Type(buildingTypes::Well);
    ASSERT_TRUE(anna.call(leave).Success);
    EXPECT_FALSE(city().getEPtr(leave.thisEntityID)) << "its marker is gone";

    ASSERT_TRUE(send(nearest).Success);
    EXPECT_EQ(send(shardID).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__LEGION_STILL_MOVING));
    travel();
    EXPECT_EQ(send(nearest).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__INVALID_JOURNEY)) << "the legion is there already";
    const int outpost = toInt(TownEntryPoint::outpost);
    EXPECT_EQ(send(outpost).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ALLOWED_IN_THIS_SHARD_TYPE))
        << "a town opens to the city that owns it";
    world.places.at(nearest).ownerShardID = shardID;
    const auto entered = send(outpost);
    ASSERT_TRUE(entered.Success) << entered.ErrorCode;
    EXPECT_EQ(legion().currentShard, nearest);
    EXPECT_TRUE(world.city(nearest)->shard.getEPtr(entered.entityID)->exists());

    // Sent home, recalled halfway, and home at last.
    EXPECT_EQ(send(shardID).ErrorCode, toInt(ERROR_CODE_MOVE_LEGION__LEGION_NOT_ON_EMPIREMAP))
        << "the legion has to leave the town first";
    leave.thisShardID = nearest;
    leave.thisEntityID = legion().currentShardEntityID;
    ASSERT_TRUE(anna.call(leave).Success);
    ASSERT_TRUE(send(shardID).Success);
    pass(2);
    CancelMoveLegionParams turnRound;
    turnRound.legionID = id;
    ASSERT_TRUE(anna.call(turnRound).Success);
    travel();
    EXPECT_EQ(legion().destShard, nearest);
    ASSERT_TRUE(send(shardID).Success);
    travel();
    world.places.at(nearest).ownerShardID = -1;
    ASSERT_TRUE(send(nearest, false).Success);
    EXPECT_TRUE(legion().hostile);
    pass(2);
    ASSERT_TRUE(anna.call(turnRound).Success);
    EXPECT_FALSE(legion().hostile) << "it must not besiege its own city";
    travel();
    ASSERT_TRUE(send(toInt(StrongholdEntryPoint::North)).Success);
    EXPECT_EQ(legion().currentShard, shardID);
}

}
