#include "base/Find.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/city/Vault.h"
#include "model/records/BattleCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/MilitaryEnums.h"
#include "world/cities/Stores.h"
#include "world/empire/Territory.h"
#include "world/tests/TwoFighters.h"
#include "world/war/Defender.h"
#include "world/war/Invasions.h"

#include <gmock/gmock.h>

namespace {

/// A player's city with one place of its own, and barbarians who attack it.
struct InvasionsTest : TwoFighters {
    const int64_t ownPlace = world.places.ownedBy(world.firstShardID()).front();

    Place& place() { return world.places.at(ownPlace); }
    /// Sends an army of barbarians, which arrives at the city's place in an hour.
    ClientInvasionData& sendInvasion(int numArmies)
    {
        ClientInvasionData& army = addInvasion(/*strength=*/0);
        army.InvasionMarker = kNoInvasionMarker;
        army.StartingNumberArmies = army.NumberArmies = numArmies;
        army.State = InvasionStates::Moving;
        army.StartDate = world.now();
        army.EndDate = world.now() + 1h;
        return army;
    }
    bool hasReport(ReportTypes type) { return countReports(world, anna.userID, type) > 0; }
    /// Returns the points that the place lost in each attack that it withstood.
    std::vector<int> readLosses()
    {
        std::vector<int> losses;
        for (const ReportHeader& report : world.reports.listAfter(anna.userID, 0))
            if (report.reportType == ReportTypes::Town_Claim_Defend_Success ||
                report.reportType == ReportTypes::Village_Claim_Defend_Success)
                losses.push_back(world.reports.find(anna.userID, report.reportID)->reportData2);
        std::ranges::sort(losses);
        return losses;
    }
};

TEST_F(InvasionsTest, anArmyAttacksUnguardedPlaces)
{
    // Simulated citizens would defend the place.
    for (const int64_t userID : world.citizens.simulatedIDs()) world.citizens.find(userID)->legions.clear();
    place().captureIPs = 10;
    sendInvasion(6);
    world.tick();
    EXPECT_FALSE(world.places.areBarbariansAt(ownPlace, world.now())) << "the army is on its way";
    world.pass(1h);
    EXPECT_TRUE(world.places.areBarbariansAt(ownPlace, world.now()));
    EXPECT_EQ(place().captureIPs, 10) << "an hour remains for the defence";
    EXPECT_TRUE(hasReport(ReportTypes::Town_Has_Barbs));
    skipTime(world, 1h - 20s);
    world.tick();
    EXPECT_EQ(place().captureIPs, 10) << "the hour only counts while the server runs";
    world.pass(1h);
    EXPECT_EQ(place().captureIPs, 4);
    EXPECT_THAT(readLosses(), testing::ElementsAre(6));
    const DateTime departure = endOfStay(world.places.invasions.front());
    EXPECT_TRUE(world.places.areBarbariansAt(ownPlace, departure - 1s));
    EXPECT_FALSE(world.places.areBarbariansAt(ownPlace, departure)) << "a legion that arrives later meets nobody";
    world.pass(23h);
    EXPECT_TRUE(world.places.invasions.empty()) << "the army leaves after a day";

    sendInvasion(6);
    standBefore(anna, ownPlace, /*hostile=*/false);
    world.pass(1h);
    world.pass(1h);
    EXPECT_EQ(place().captureIPs, 4) << "the legion guards the place";
    EXPECT_THAT(readLosses(), testing::ElementsAre(6)) << "the warning is the only report, as nothing was lost";

    Legion& legion = legionOf(anna);
    legion.startShard = legion.homeShard;  // it has set out for the place once more
    legion.arrivalTime = world.now() + 24h;
    world.places.invasions.clear();
    sendInvasion(6);
    skipTime(world, 8h);
    EXPECT_EQ(world.places.ownerOf(ownPlace), shardID)
        << "players can't defend a place during an absence of the server";
    world.places.invasions.clear();
    sendInvasion(6);
    skipTime(world, 2h - 10s);  // the army arrives meanwhile
    world.tick();
    EXPECT_EQ(world.places.ownerOf(ownPlace), shardID) << "an hour remains for the defence";
    world.pass(1h);
    EXPECT_EQ(world.places.ownerOf(ownPlace), -1);
    EXPECT_TRUE(legionOf(anna).hostile) << "the legion can recapture the place";
    EXPECT_TRUE(hasReport(ReportTypes::Raid_Reclaimed_Village) || hasReport(ReportTypes::Raid_Reclaimed_Town));
}

TEST_F(InvasionsTest, aLegionCanAttackAnArmy)
{
    using enum ErrorCodes;
    anna.citizen().coinBase = 10'000;
    ClientInvasionData& army = sendInvasion(8);
    army.Strength = 2;
    army.State = InvasionStates::Waiting;
    army.EndDate = world.now();
    const auto lockArmy = [&] { return lock(anna, ownPlace, {kInvasionTargetX, kInvasionID}); };
    EXPECT_EQ(lockArmy().ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_NOT_IN_SAME_SHARD));
    standBefore(anna, ownPlace, /*hostile=*/false);
    const auto locked = lockArmy();
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;
    EXPECT_EQ(anna.citizen().battleLock->enemyType, BattleCostTypes::EmpireArmy);
    EXPECT_GT(world.places.invasions.front().battleLock, world.now()) << "the army is locked for others";
    world.places.invasions.front().EndDate = world.now() - 2 * 24h;  // long after the usual departure
    world.places.invasions.front().State = InvasionStates::WaitingAfterVillageIPAttack;
    world.tick();
    DoBattleParams result = play(locked).result;
    result.tacticals.reset();  // no troops are placed
    const auto fought = anna.call(result);
    ASSERT_TRUE(fought.Success) << fought.ErrorCode;
    EXPECT_FALSE(fought.attackerWins);
    EXPECT_FALSE(world.database().rows("SELECT 1 FROM fallen WHERE userID = ?", anna.userID).next())
        << "the ranking counts only barbarians who fell";
    EXPECT_TRUE(hasReport(ReportTypes::Battle_Lose_Attack_Vs_Empire_Raid));
    EXPECT_EQ(world.places.invasions.front().battleLock, DateTime()) << "others can attack the army again";
}

TEST_F(InvasionsTest, eachVictoryBringsLoot)
{
    Citizen& victor = anna.citizen();
    ClientInvasionData& army = sendInvasion(8);
    constexpr int kStrength = 9;
    BattleLock lock;
    army.Strength = kStrength;
    lock.defenderID = army.InvasionID;
    lock.setup.defenders = *battle::SBattleMapDefinitions::createInvadingArmy(kStrength, army.InvasionID);
    const Attack attack{.world = world, .attacker = victor, .lock = &lock};
    const Attackers attackers{.legion = &legionOf(anna)};
    const auto winBattle = [&] {
        DoBattle_ReturnData reply{.attackerWins = true};
        Report_Battle report;
        findInvadingArmyAgain(attack)->end(attack, attackers, {}, report, reply);
        return reply;
    };
    victor.coinBase = 0;
    const DoBattle_ReturnData reply = winBattle();
    EXPECT_GT(victor.coinBase, 0);
    EXPECT_EQ(reply.coinReward, victor.coinBase);
    EXPECT_GT(reply.prestigeReward, 0);
    ASSERT_TRUE(reply.randomRewardTypes);
    EXPECT_EQ(reply.randomRewardTypes->size(), 2u);
    EXPECT_EQ(reply.randomRewardShardID, legionOf(anna).homeShard);

    world.places.invasions.clear();
    EXPECT_EQ(winBattle().prestigeReward, reply.prestigeReward)
        << "although others have beaten the rest of the army meanwhile";

    // Only one kind of goods has room. The timber yard in the vault adds wood to the loot. The small store is full of
    // wood, but holds less than a tavern costs.
    putIntoVault(victor, ItemCategory::TYPE_BUILDING, toInt(buildingTypes::TimberYard), /*data=*/0, /*level=*/1)
        .cityID = 0;
    findIn(victor.researches, Researches::Wood_Warehouse_storage, &ResearchItem::researchItem)->level = 1;
    for (int i = 0; i < 5; ++i) {
        Store store = *readStore(world, victor, legionOf(anna).homeShard);
        store.commodities = store.commodityCaps;
        const Commodities wanted = reply.randomRewardTypes->front();
        store.commodities[size_t(wanted)] = 0;
        writeStore(world, victor, store);
        const DoBattle_ReturnData loot = winBattle();
        EXPECT_EQ(loot.randomRewardTypes->front(), wanted);
        EXPECT_GT(loot.randomRewardAmounts->front(), 0);
    }
}

TEST_F(InvasionsTest, aBeatenInvasionIsReportedToItsOpponents)
{
    ClientInvasionData& army = sendInvasion(8);
    army.State = InvasionStates::Waiting;
    for (const int remaining : {6, 4, 2}) {
        weakenInvasion(world, anna.citizen(), army.InvasionID, 2);
        EXPECT_EQ(army.NumberArmies, remaining);
    }
    using enum ReportTypes;
    EXPECT_EQ(countReports(world, anna.userID, Battle_Win_Defense_Vs_Empire_Raid), 0)
        << "battles have separate reports";
    weakenInvasion(world, bruno.citizen(), army.InvasionID, 2);
    EXPECT_TRUE(world.places.invasions.empty());
    EXPECT_TRUE(world.barbarians.fighters.empty());
    EXPECT_EQ(countReports(world, anna.userID, Battle_Win_Defense_Vs_Empire_Raid), 1);
    const Report report = newestReport(world, anna.userID);
    EXPECT_EQ(std::tie(report.otherUsername, report.reportData1, report.reportData2), std::tuple("Bruno", 6, 8))
        << "Bruno has ended it, and Anna has beaten six of the eight armies";
    EXPECT_EQ(countReports(world, bruno.userID, Battle_Win_Defense_Vs_Empire_Raid), 0);
}

TEST_F(InvasionsTest, peoplesAttackInWavesAndStrongholdsRaid)
{
    std::set<int32_t> armies;
    std::set<int32_t> peoples;  // by the numbers of their invasion markers
    int numRaids = 0;
    const int ownProvince = world.map.provinceOf(shardID);
    bool canReachPlayer = false;
    const DateTime end = world.now() + 21 * 24h;
    while (world.now() < end) {
        skipTime(world, 6h);
        if (world.barbarians.marker >= 0) peoples.insert(world.barbarians.marker);
        for (const InvasionMarkerData& marker : world.map.invasionMarkers)
            canReachPlayer |= marker.invasionMarker == world.barbarians.marker && contains(marker.targets, ownProvince);
        for (const ClientInvasionData& army : world.places.invasions) {
            if (!armies.insert(army.InvasionID).second) continue;
            numRaids += isRaid(army);  // of strongholds
            EXPECT_GT(army.NumberArmies, 0);
            EXPECT_GT(army.Strength, 0);
            const int32_t targetXY = ShardIdentifier::getXYID(army.DestShard);
            EXPECT_TRUE(world.map.getShardIDFromXY(targetXY) == army.DestShard || world.map.getSettlement(targetXY));
        }
    }
    EXPECT_GE(peoples.size(), 2u) << "another people each week";
    EXPECT_GT(numRaids, 0);
    // Each week another people sends four waves, or none if it finds no targets.
    const int numWaves = int(armies.size()) - numRaids;
    EXPECT_GE(numWaves, kWavesOfAPeople) << "at least one of the three peoples finds targets";
    EXPECT_TRUE(canReachPlayer) << "every second week";
}

}
