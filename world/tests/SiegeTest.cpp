#include "battle/Battle.h"
#include "battle/forts/FortPlans.h"
#include "battle/forts/Forts.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleCalls.h"
#include "model/records/MessageCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/Tiles.h"
#include "world/battles/Defender.h"
#include "world/tests/TwoPlayers.h"

namespace {

using enum ErrorCodes;

struct SiegeTest : TwoPlayers {
    /// Looks at the enemy and locks him.
    LockBattle_ReturnData lock(Visitor& attacker, int64_t place, int x, int y, int targetType = -1)
    {
        PreBattleParams look;
        look.thisShardID = place;
        look.legionID = legionOf(attacker).legionID;
        look.targetX = x, look.targetY = y, look.targetType = targetType;
        const auto seen = attacker.call(look);
        LockBattleParams wish;
        wish.thisShardID = place;
        wish.legionID = look.legionID;
        wish.targetX = x, wish.targetY = y, wish.targetType = targetType;
        wish.checksum = seen.checksum;
        if (seen.Success) return attacker.call(wish);
        LockBattle_ReturnData refused;
        refused.Success = false;
        refused.ErrorCode = seen.ErrorCode;
        return refused;
    }

    /// Everybody is placed, and the battle takes its course.
    DoBattle_ReturnData fight(Visitor& attacker, const LockBattle_ReturnData& locked)
    {
        battle::BattleSetup setup;
        setup.defenders = *FromArray(*locked.armySetupData);
        setup.formations = *legionOf(attacker).formations;
        setup.attackersResearch = getAttackerResearchesFromResearchList(citizen(attacker).researches);
        battle::takeWorldSettings(setup, world.settings());
        auto [battle, fault] = battle::setUpBattle(setup);
        EXPECT_TRUE(battle) << fault;
        for (int cohort = -1; cohort < int(setup.formations.size()); ++cohort) {
            TacticalSetup place;
            place.powerType = eTacticalPowers(toInt(eTacticalPowers::place_cohort_1) + cohort);
            place.x = 26'000 + 6'000 * (cohort + 1);
            place.y = 52'000;
            battle->addClientSideEvent(place);
        }
        while (!battle->gameOver()) battle->update();
        DoBattleParams result;
        result.thisShardID = locked.targetShardID;
        result.legionID = locked.legionID;
        result.targetX = locked.mapX, result.targetY = locked.mapY;
        result.tacticals = battle->tacticals();
        result.attackerID = locked.attackerUID;
        result.defendedID = locked.defenderUID;
        return attacker.call(result);
    }

    Legion& legionOf(const Visitor& owner) { return citizen(owner).legions.front(); }
    void standBefore(const Visitor& owner, int64_t place, bool hostile)
    {
        Legion& legion = legionOf(owner);
        legion.currentShard = legion.currentShardEntityID = -1;
        legion.startShard = legion.destShard = place;
        legion.arrivalTime = world.now();
        legion.hostile = hostile;
    }
    /// Puts his legion here and there around it until `there` is content.
    template <class There> void standAround(const Visitor& owner, const Building& target, There there)
    {
        Shard& shard = world.city(legionOf(owner).currentShard)->shard;
        const EPtr marker = *shard.getEPtr(legionOf(owner).currentShardEntityID);
        for (int distance = 2; distance < 9; ++distance)
            for (int x = target.X() - distance; x <= target.X() + distance; ++x)
                for (int y = target.Y() - distance; y <= target.Y() + distance; ++y) {
                    if (!Shard::isOnMap(x, y) || shard.tile(x, y).combat() != 0 ||
                        !isMapLocationValidForLegionPlacement(shard, x, y))
                        continue;
                    moveLegionTo(shard, marker, {x, y});
                    if (there()) return;
                }
    }
};

TEST_F(SiegeTest, ofTwoBeforeTheSameHutsOneWaits)
{
    int huts = 0;
    for (int id = 17; id < city().buildingScanEnd(); ++id)
        if (const auto its = city().getBuildingPtr(id);
            isBarbBuilding(its->Type()) && city().getOwnerDataXY(its->X(), its->Y()) == city().findPlayer(anna.userID))
            huts = id;
    ASSERT_TRUE(huts);
    Building camp = *city().getBuildingPtr(huts);
    camp.set_turnedOn(true);  // awake ones trouble everybody
    LockBattle_ReturnData locked;
    locked.Success = false;
    standAround(anna, camp, [&] { return (locked = lock(anna, shardID, camp.X(), camp.Y(), 3)).Success; });
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;
    LockBattle_ReturnData refused;
    standAround(bruno, camp, [&] {
        refused = lock(bruno, shardID, camp.X(), camp.Y(), 3);
        return refused.Success || refused.ErrorCode == toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK);
    });
    EXPECT_EQ(refused.ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    for (int tick = 0; tick < 60; ++tick) world.tick();
    EXPECT_TRUE((refused = lock(bruno, shardID, camp.X(), camp.Y(), 3)).Success) << "nobody holds them for ever";
}

TEST_F(SiegeTest, whoIsAttackedBeforeAPlaceStrikesBackAndWhoDoesNotFightHasLost)
{
    const int64_t meeting = world.places.ownedBy(shardID).front();
    standBefore(anna, meeting, true);
    standBefore(bruno, meeting, false);
    const auto locked = lock(anna, meeting, onTheEmpireMap, legionOf(bruno).legionID);
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;

    Visitor clara(world);
    clara.userID = world.addPlayer("Clara").userID;
    clara.sessionID = world.openSession(clara.userID);
    standBefore(clara, meeting, true);
    EXPECT_EQ(lock(clara, meeting, onTheEmpireMap, legionOf(bruno).legionID).ErrorCode,
              toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    const auto back = lock(bruno, meeting, onTheEmpireMap, legionOf(anna).legionID);
    ASSERT_TRUE(back.Success) << back.ErrorCode;
    EXPECT_TRUE(fight(bruno, back).Success);

    for (int tick = 0; tick < 2 * secondsOfALock / 10; ++tick) world.tick();
    EXPECT_FALSE(citizen(anna).battleLock);
    const auto wrote = [&](Visitor& reader, ReportTypes type) {
        const auto news = reader.call(GetReportsParams()).newReportData.value_or(std::vector<ReportHeader>());
        return std::ranges::find(news, type, &ReportHeader::reportType) != news.end();
    };
    EXPECT_TRUE(wrote(anna, ReportTypes::Battle_Lose_Attack_Vs_Legion));
    EXPECT_TRUE(wrote(bruno, ReportTypes::Battle_Win_Defense_Vs_Legion));
}

TEST_F(SiegeTest, whoTakesAForumGetsWhatHeCameFor)
{
    int64_t foreign = 0;
    for (const Place& place : world.places.places)
        if (ShardIdentifier::isPlayerShard(place.shardID) && !place.residents.empty() && place.shardID != shardID)
            foreign = place.shardID;
    ASSERT_TRUE(foreign) << "others live in the empire";
    teach(citizen(anna), Researches::CityAttack_Pillaging, 20);
    standBefore(anna, foreign, true);
    PreAttackCityParams ask;
    ask.thisShardID = foreign;
    ask.legionID = legionOf(anna).legionID;
    const auto offer = anna.call(ask);
    ASSERT_TRUE(offer.Success) << offer.ErrorCode;
    ASSERT_FALSE(offer.targets->empty());

    // Somebody who has lived there for long, with wood in his stores and nobody but his legate in the fort.
    Citizen& target = *world.citizens.find(offer.targets->front().userID);
    for (PlayerCityData& home : target.cityData) home.LastMove = {};
    target.safeUntil = {};
    Shard& shard = world.city(foreign)->shard;
    auto store = *shard.getUserShardResources(target.userID);
    store.setCommodity(Commodities::Wood, 400);
    battle::makeMissingForts(target, shard);
    const Building forum = *shard.getBuildingPtr(shard.findForum(shard.findPlayer(target.userID)));
    battle::findFort(target, foreign, forum.buildingID)->setupData =
        battle::writeFortPlan(std::vector{battle::makeFortItem(battle::kLegateItem, {32, 40})});

    AttackCityParams attack;
    attack.thisShardID = foreign;
    attack.legionID = ask.legionID;
    attack.targetUserID = target.userID;
    attack.prize = CityAttackPrizeTypes::Invalid;
    EXPECT_EQ(anna.call(attack).ErrorCode, toInt(ERROR_CODE_PRE_ATTACK_CITY__INVALID_PRIZE));
    attack.prize = CityAttackPrizeTypes(toInt(CityAttackPrizeTypes::Pillage) + toInt(Commodities::Wood));
    citizen(anna).coinBase = 100'000;
    citizen(anna).rank = target.rank + 20;
    citizen(anna).imperialPointsBase = 1000;
    const auto begun = anna.call(attack);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;
    EXPECT_LT(citizen(anna).coinBase, 100'000);
    EXPECT_FALSE(anna.call(attack).Success) << "he is in the city now";

    LockBattle_ReturnData locked;
    locked.Success = false;
    standAround(anna, forum, [&] { return (locked = lock(anna, foreign, forum.X(), forum.Y())).Success; });
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;
    const double before = city().getUserShardResources(anna.userID)->getCommodity(Commodities::Wood);
    const auto result = fight(anna, locked);
    ASSERT_TRUE(result.Success) << result.ErrorCode;
    ASSERT_TRUE(result.attackerWins);
    EXPECT_EQ(result.pillagedAmount, 100);
    EXPECT_EQ(store.getCommodity(Commodities::Wood), 300);
    EXPECT_EQ(city().getUserShardResources(anna.userID)->getCommodity(Commodities::Wood),
              before + result.pillagedAmountGiven);
    EXPECT_EQ(legionOf(anna).cityPlayerTarget, 0) << "the attack is over, and he stands before the city again";
    EXPECT_EQ(legionOf(anna).destShard, foreign);
    EXPECT_GT(target.safeUntil, world.now());
}

}
