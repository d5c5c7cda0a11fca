/*
 * Plays through battles between players, camps, legions and cities by sending the requests a
 * client would send, then checks the replies, the reports and the changed world. The tests first
 * write the starting state straight into the citizens, places and shards. A battle then takes two
 * steps: a lock fixes attacker and target, and a fight reports the result. An attack on a city has
 * a longer path: the legion stands before the city, the target is weakened, the attack is begun
 * and paid for, and the forum is stormed. Time passes only where a test ticks the world, skips
 * time or moves a stored date.
 */
#include "base/Find.h"
#include "battle/forts/Forts.h"
#include "model/actions/Warehouse.h"
#include "model/city/BuildTeams.h"
#include "model/city/CityValues.h"
#include "model/city/Threats.h"
#include "model/city/Vault.h"
#include "model/records/BattleCalls.h"
#include "model/records/LegionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/GameSettings.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/empire/Sections.h"
#include "world/homes/LostCity.h"
#include "world/maker/CityMaker.h"
#include "world/tests/TwoFighters.h"
#include "world/war/CityAttacks.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"

using enum ErrorCodes;

namespace {

using AttacksTest = TwoFighters;

TEST_F(AttacksTest, onlyOnePlayerCanAttackACampAtATime)
{
    const Building camp = wakeCamp(anna);
    const LockBattle_ReturnData locked = lockCamp(anna, camp);
    // The same request is sent before and after the wait, so nothing but the age of Anna's lock
    // can explain the different answers.
    const auto lockAsBruno = [&] { return lock(bruno, shardID, tileOf(camp), kBuildingOnTile); };
    // Bruno has to be near enough first. Otherwise he might be refused for the distance and not
    // for Anna's lock.
    ASSERT_TRUE(moveWithinReach(city(), legionOf(bruno), tileOf(camp)));
    EXPECT_EQ(lockAsBruno().ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    tick(world, 2 * kTimeOfALock);  // more than enough
    EXPECT_TRUE(lockAsBruno().Success) << "the lock ends after a while";
}

TEST_F(AttacksTest, aCampBeatenByANeighbourReturnsToItsSuburb)
{
    // The zone is found through Bruno's forum, because the camps are counted in his suburb
    // although Anna is the one who fights there.
    const int suburb = city().getZone(city().findForumXYForUserID(bruno.userID));
    const auto countCamps = [&] { return countBarbHutsInZone(city(), suburb); };
    const int before = countCamps();
    // Anna locks and beats a camp that was woken for Bruno. The count was taken before this call,
    // so the check for one camp less also needs the waking to leave the count unchanged.
    const auto fought = fight(anna, lockCamp(anna, wakeCamp(bruno)));
    ASSERT_TRUE(fought.Success && fought.attackerWins) << fought.ErrorCode;
    EXPECT_EQ(countCamps(), before - 1);
    // The ten seconds are a margin beyond the full hour after which the camp has to be back.
    tick(world, 1h + 10s);
    EXPECT_EQ(countCamps(), before);
}

TEST_F(AttacksTest, aNewCampHasANewArmy)
{
    const Building camp = wakeCamp(anna);
    // Bruno has lost an attack on the camp. Each attacker's record keeps the army that is left for the next attack.
    bruno.citizen().campArmies.push_back({.shardID = shardID, .buildingID = camp.buildingID});
    const auto fought = fight(anna, lockCamp(anna, camp));
    ASSERT_TRUE(fought.Success && fought.attackerWins) << fought.ErrorCode;
    // Anna's victory has to clear the records of other players, too. A record names its camp by
    // shard and building ID, so a leftover one would match a later camp with the same ID and give
    // it the old, weakened army.
    EXPECT_TRUE(bruno.citizen().campArmies.empty());
}

/// The price is limited, so that a newcomer can always save up for it.
TEST_F(AttacksTest, lostAttacksRaiseTheNextPriceForADay)
{
    const Building camp = wakeCamp(anna);
    Citizen& loser = anna.citizen();
    const double purse = getPurseCap(loser);
    // These are the counts expected before each of four lost attacks. The last lock follows three
    // defeats but still reports 2, which is the limit of the increase.
    for (const int defeats : {0, 1, 2, 2}) {
        // Without enough troops Anna is bound to lose, and the purse is filled to its cap again so
        // that the price of an earlier round can't stop the next one.
        decimate(loser);
        loser.coinBase = purse;
        const LockBattle_ReturnData locked = lockCamp(anna, camp);
        EXPECT_EQ(locked.defeatCount, defeats);
        const auto fought = fight(anna, locked);
        ASSERT_TRUE(fought.Success && !fought.attackerWins) << fought.ErrorCode;
    }
    // The stored times move back by a day instead of the clock moving forward, so the camp and
    // everything else in the world stay as they are. The count then starts at 0 again.
    for (LostAttack& attack : loser.lostAttacks) attack.time -= 24h;
    decimate(loser);
    EXPECT_EQ(lockCamp(anna, camp).defeatCount, 0);
}

// The lock decides whom the battle is against. The coordinates that come back with the result
// mustn't redirect the victory to another enemy.
TEST_F(AttacksTest, aLockedBattleCantChangeItsEnemy)
{
    const Building camp = wakeCamp(anna);
    LockBattle_ReturnData locked = lockCamp(anna, camp);
    ClientInvasionData& army = addInvasion(/*strength=*/1);
    // With equal IDs a lookup by number alone would find both enemies, so the test fails if the
    // kind of target is taken from the altered reply.
    army.InvasionID = camp.buildingID;  // the same ID as the camp's building
    // For an invasion the X coordinate holds a marker and the Y coordinate holds the ID of the
    // invasion, in place of a tile.
    locked.mapX = kInvasionTargetX;
    locked.mapY = army.InvasionID;
    const auto fought = fight(anna, locked);
    ASSERT_TRUE(fought.Success && fought.attackerWins) << fought.ErrorCode;
    EXPECT_EQ(fought.defeatedBuildingID, camp.buildingID);
    EXPECT_EQ(world.places.invasions.front().NumberArmies, 8);
}

// While Anna's lock on Bruno holds, a third player can't attack Bruno, but Bruno himself may lock
// and fight Anna. A locked battle that is never fought counts as a defeat of the one who locked
// it, either when the lock runs out or when the player locks another battle.
TEST_F(AttacksTest, anAttackedLegionCanStrikeBackAndAnUnfoughtBattleIsLost)
{
    standBeforeDisputedPlace();
    const auto locked = lockLegion(anna, disputedPlace, bruno);
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;

    Visitor clara(world);
    clara.join("Clara");
    standBefore(clara, disputedPlace, /*hostile=*/true);
    EXPECT_EQ(lockLegion(clara, disputedPlace, bruno).ErrorCode,
              toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    const auto lockedByBruno = lockLegion(bruno, disputedPlace, anna);
    ASSERT_TRUE(lockedByBruno.Success) << lockedByBruno.ErrorCode;
    // Bruno's counterattack is fought to its end while Anna's own lock stays open. That open lock
    // is what the wait below has to settle.
    EXPECT_TRUE(fight(bruno, lockedByBruno).Success);

    const auto hasReport = [&](const Visitor& reader, ReportTypes type) {
        return countReports(world, reader.userID, type) > 0;
    };
    // Nobody sends a result for Anna's battle. After twice the duration of a lock it has to be
    // closed, with a report of the defeat for her and one of the successful defence for Bruno.
    tick(world, 2 * kTimeOfALock);
    EXPECT_FALSE(anna.citizen().battleLock);
    EXPECT_TRUE(hasReport(anna, ReportTypes::Battle_Lose_Attack_Vs_Legion));
    EXPECT_TRUE(hasReport(bruno, ReportTypes::Battle_Win_Defense_Vs_Legion));

    // Clara locks a battle, too, and loses it when she turns to another enemy with another legion.
    ASSERT_TRUE(lockLegion(clara, disputedPlace, bruno).Success);
    // A second legion is needed because the test is about a lock held by one legion while another
    // legion of the same player attacks.
    enlist(clara.citizen(), shardID);
    std::ranges::reverse(clara.citizen().legions);  // legionOf() is now the new legion
    standBefore(clara, disputedPlace, /*hostile=*/true);
    standBefore(anna, disputedPlace, /*hostile=*/false);
    legionOf(anna).fortHealthPercent = 100;  // a legion whose fort Bruno has destroyed can't be attacked
    // No time passes between Clara's two locks, so the report of her defeat has to come from the
    // second lock and not from the first one running out.
    const auto second = lockLegion(clara, disputedPlace, anna);
    ASSERT_TRUE(second.Success) << second.ErrorCode;
    EXPECT_TRUE(hasReport(clara, ReportTypes::Battle_Lose_Attack_Vs_Legion));
}

/// Until the first attack a defensive card's end lies a hundred years ahead.
TEST_F(AttacksTest, aDefensiveCardStartsWithTheFirstAttack)
{
    standBeforeDisputedPlace();
    const DateTime begin = world.now();
    constexpr auto kWithoutEnd = 100 * 365 * 24h;
    bruno.citizen().accountCards.push_back(
        {.cardType = Cards::Fort_Tower_Fire_Speed_Boost_Level_2, .endTime = begin + kWithoutEnd});
    // Locking is enough to start the card. No battle is fought here, and the end moves from a
    // hundred years ahead to one hour after the lock.
    ASSERT_TRUE(lockLegion(anna, disputedPlace, bruno).Success);
    EXPECT_EQ(bruno.citizen().accountCards.front().endTime, begin + 1h);
    EXPECT_TRUE(bruno.citizen().haveCardsChanged) << "otherwise the client refuses the next card of this kind";
    const Report report = newestReport(world, bruno.userID);
    EXPECT_EQ(report.reportType, ReportTypes::Cards_Card_Defensive_triggered);
    // The clock hasn't moved since the lock, so the whole hour is left: 60 times 60 seconds.
    EXPECT_EQ(report.reportData2, 3600) << "the remaining seconds";
}

TEST_F(AttacksTest, aModifiedClientGainsNothing)
{
    // This plays the battle without sending it, so the result can be altered before the server
    // sees it.
    DoBattleParams result = play(lockCamp(anna, wakeCamp(anna))).result;
    // The last tactical becomes a power that Anna hasn't researched. The server has to compare the
    // powers in a result with the research of the player and refuse the whole battle.
    result.tacticals.value().back().powerType = eTacticalPowers::sabotage;
    EXPECT_EQ(anna.call(result).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__TACTICAL_POWER_NOT_RESEACHED));

    constexpr int32_t kMissingLegion = 987'654;
    // Anna may ask about her own legion. A legion of another player and an ID that belongs to no
    // legion are refused with different codes.
    const std::pair<int32_t, int> cases[] = {
        {legionOf(anna).legionID, toInt(ERROR_CODE_OK)},
        {legionOf(bruno).legionID, toInt(ERROR_CODE_GETLEGIONSHOMECOMMODITIES__INVALID_LEGION_OWNER)},
        {kMissingLegion, toInt(ERROR_CODE_GETLEGIONSHOMECOMMODITIES__INVALID_LEGION)}};
    for (const auto& [legionID, refusal] : cases) {
        const GetLegionsHomeCommoditiesParams request{.legionID = legionID};
        EXPECT_EQ(anna.call(request).ErrorCode, refusal) << legionID;
    }

    // Two cities claim the same place, Anna's with 5 and another with 7. The reply may contain
    // just the entry of her own city, so one claim with the number 5 is left.
    world.places.at(world.places.ownedBy(shardID).front()).claims = {{.claimerShardID = shardID, .numIPs = 5},
                                                                     {.claimerShardID = shardID + 1, .numIPs = 7}};
    const auto claims = vectorOf(anna.call(GetTownClaimInfoParams()).currentClaims);
    ASSERT_EQ(claims.size(), 1u);
    EXPECT_EQ(claims.front().numIPs, 5);
}

TEST_F(AttacksTest, theCityWatchHasNoTargetsBeyondTheMap)
{
    // The watch needs a rank before it can attack. Otherwise the refusals below could have another
    // cause than the tile.
    upgradeWatch(city(), /*rank=*/1);
    PreBattleParams preview{.thisShardID = shardID, .legionID = kCityWatchLegionID, .targetType = kLegionOnTile};
    // The values are the first tile before the map, the first one past its width, and two far away
    // that would reach well outside an array if they were used as an index unchecked.
    for (const int tile : {-1, ShardLayout::kMapWidth, 1'000'000, -1'000'000}) {
        preview.targetX = preview.targetY = tile;
        EXPECT_EQ(anna.call(preview).ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__INVALID_TARGET)) << tile;
    }
}

TEST_F(AttacksTest, takingAForumBringsThePrize)
{
    const int64_t foreign = findForeignCity(world);
    grantResearch(anna.citizen(), Researches::CityAttack_Pillaging, 20);
    standBefore(anna, foreign, /*hostile=*/true);
    // The same request is sent again after the battle, to see how the offer has changed.
    const PreAttackCityParams preview{.thisShardID = foreign, .legionID = legionOf(anna).legionID};
    const auto offer = anna.call(preview);
    ASSERT_TRUE(offer.Success) << offer.ErrorCode;
    ASSERT_FALSE(offer.targets->empty());

    // A long-time resident with wood in store, and only a legate in the fort.
    Citizen& target = *world.citizens.find(offer.targets->front().userID);
    const Building forum = weaken(target, foreign);
    // The slot is a view of the shard's memory and not a snapshot. The wood set here is what the
    // attack finds, and the amount read from the same slot after the battle is what the attack has
    // left.
    auto slot = *world.city(foreign)->shard.getUserShardResources(target.userID);
    slot.setCommodity(Commodities::Wood, 400);

    grantResearch(anna.citizen(), Researches::CityAttack_ImperialPointRaid, 1);
    // Half of 1.9 is 0.95. The rate of 0 below keeps the points from growing past the limit before
    // the request arrives.
    target.imperialPointsBase = 1.9;  // a raid would take half of it, which is less than a point
    target.imperialPointsRate = 0;
    for (const auto prize : {CityAttackPrizeTypes::Invalid, CityAttackPrizeTypes::ImperialPoints})
        EXPECT_EQ(attackCity(anna, foreign, target.userID, prize).ErrorCode,
                  toInt(ERROR_CODE_PRE_ATTACK_CITY__INVALID_PRIZE));
    target.imperialPointsBase = 15;
    // Even if all 9 glory could be taken, a tenth of it would be 0.9, which is again less than
    // one.
    world.places.at(foreign).glory = 9;
    target.raidedUntil = world.now() + 12h;  // others can take only a tenth
    for (const auto prize : {CityAttackPrizeTypes::ImperialPoints, CityAttackPrizeTypes::Glory})
        EXPECT_EQ(attackCity(anna, foreign, target.userID, prize).ErrorCode,
                  toInt(ERROR_CODE_PRE_ATTACK_CITY__INVALID_PRIZE));
    target.raidedUntil = {};
    anna.citizen().coinBase = 100'000;
    anna.citizen().rank = target.rank + 20;
    anna.citizen().imperialPointsBase = 1000;
    // Bruno's legion comes in peace, so it counts as a guard of the city and blocks the attack
    // that would otherwise be possible.
    standBefore(bruno, foreign, /*hostile=*/false);
    EXPECT_EQ(attackCity(anna, foreign, target.userID, kPillageWood).ErrorCode,
              toInt(ERROR_CODE_ATTEMPT_TOWN_CAPTURE__DEFENDED))
        << "a guard has come while Anna chose the prize";
    legionOf(bruno).fortHealthPercent = 0;  // a legion without its fort guards nothing
    const auto begun = attackCity(anna, foreign, target.userID, kPillageWood);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;
    // The price is taken when the attack begins and not when the forum is stormed.
    EXPECT_LT(anna.citizen().coinBase, 100'000);
    const EPtr entered = markerOf(anna);
    const double numTiles = IPoint::Distance(tileOf(entered), tileOf(forum));
    // The path from the marker to the forum costs one command point for two tiles, so half the
    // distance should be close to the planned number of points. The tolerance covers the choice of
    // the entry tile.
    EXPECT_NEAR(numTiles / 2, kCommandPointsToForum, 2) << "a point is enough for two tiles";
    EXPECT_FALSE(attackCity(anna, foreign, target.userID, kPillageWood).Success) << "the legion is in the city already";

    EmpireChanges changes;
    // The player has to be listed as changed for the legion to appear in the news. While it is
    // inside, its start is the attacked city and its destination is -1.
    world.empireNews.changedPlayers.insert(anna.userID);
    addLegions(world, changes);
    const auto* published = findIn(changes.legions, preview.legionID, &Legion::legionID);
    ASSERT_TRUE(published);
    EXPECT_EQ(published->startShard, foreign) << "the residents need to know of the attack";
    EXPECT_EQ(published->destShard, -1);

    const Shard& attacked = world.city(foreign)->shard;
    // In an attack on a city, the attacker and the city take turns. A battle or a preview extends the attacker's turn,
    // unless this turn is over.
    const int64_t endOfTurn = slot.SR5_Under_Attack_Attackable_Timeout();
    // The end of the turn is set to the present tick, so the turn is over when the extension is
    // asked for, and the extension mustn't reopen it. The old end is restored afterwards, because
    // the storm below needs Anna's turn.
    slot.set_SR5_Under_Attack_Attackable_Timeout(attacked.gameTick());
    extendTurnOfCityAttack(world, legionOf(anna));
    EXPECT_TRUE(isOtherSidesTurn(attacked, legionOf(anna), /*target=*/nullptr)) << "the attacker's turn is over";
    slot.set_SR5_Under_Attack_Attackable_Timeout(endOfTurn);

    const double woodBefore = slotOf(anna).getCommodity(Commodities::Wood);
    const auto result = storm(anna, forum);
    ASSERT_TRUE(result.Success) << result.ErrorCode;
    ASSERT_TRUE(result.attackerWins);
    EXPECT_FALSE(world.database().rows("SELECT 1 FROM fallen WHERE userID = ?", anna.userID).next())
        << "only barbarians count in the ranking";
    EXPECT_EQ(newestBattleReport(anna)->reportData1, toInt(forum.Type())) << "the report names the building";
    EXPECT_EQ(result.pillagedAmount, 200) << "half of the wood in store";
    // The newest report is about the battle, the one before it about the prize.
    const auto prizeReport = world.reports.find(anna.userID, world.reports.listAfter(anna.userID, 0).at(1).reportID);
    EXPECT_EQ(prizeReport->reportData2, 200);
    // The target loses all 200 wood, but Anna receives just what fits into her store. If 150
    // fitted, for example, the report would name 50 as lost.
    EXPECT_EQ(prizeReport->reportData3, 200 - result.pillagedAmountGiven) << "the part without room";
    EXPECT_EQ(slot.getCommodity(Commodities::Wood), 200);
    EXPECT_EQ(slotOf(anna).getCommodity(Commodities::Wood), woodBefore + result.pillagedAmountGiven);
    EXPECT_FALSE(isAttackingCity(legionOf(anna))) << "the attack is over, and the legion stands before the city";
    EXPECT_EQ(legionOf(anna).destShard, foreign);
    EXPECT_GT(target.safeUntil, world.now());
    const auto nextOffer = anna.call(preview);
    ASSERT_TRUE(nextOffer.Success) << nextOffer.ErrorCode;
    const auto* recent = findIn(*nextOffer.recentBattles, target.userID, &RecentBattles::userID);
    EXPECT_EQ(recent->numBattles, 1) << "the next battle costs more";
}

TEST_F(AttacksTest, theReportOfAHeldFortTellsOfItsDamage)
{
    const int64_t brunosHome = listCities(world, kOuterEmpire).front();
    addHome(bruno, brunosHome, /*plot=*/5);
    const Building forum = raidForWood(anna, brunosHome, bruno.citizen());
    DoBattleParams result = play(lockBuilding(anna, forum)).result;
    // Without tacticals the result shows no attack that could beat the fort, so the defender wins.
    result.tacticals.reset();  // Anna's troops have left the battle
    std::vector plan{battle::makeFortItem(battle::kLegateItem, {32, 40}),
                     battle::makeFortItem(battle::kWallItem, {1, 1})};
    // The wall is wrecked and the legate stays whole. The fort is therefore damaged but still
    // held, which is the case the report has to describe.
    plan[1].damage[0] = kFullDamage;
    CityDefenseSetups_Forts& fort = *battle::findFort(bruno.citizen(), brunosHome, forum.buildingID);
    // The plan and its damage are stored separately. Both have to be written from the same list of
    // items, or the damage would belong to other items.
    fort.setupData = battle::writeFortPlan(plan);
    fort.damageData = battle::writeFortDamage(plan);
    const auto fought = anna.call(result);
    ASSERT_TRUE(fought.Success && !fought.attackerWins) << fought.ErrorCode;
    const Report report = newestReport(world, bruno.userID);
    EXPECT_EQ(report.reportType, ReportTypes::Battle_Win_DefenseAsBuilding_Vs_Legion);
    EXPECT_GT(report.reportData2, 0);
    // The number in the report has to agree with the damage that the shard shows for the building.
    EXPECT_EQ(report.reportData2, world.city(brunosHome)->shard.getBuildingPtr(forum.buildingID)->B1_FortDamaged());
}

TEST_F(AttacksTest, attacksCanTakeGloryPointsAndHouses)
{
    // Both players live in the Outer Empire, where houses can be captured.
    const std::vector<int64_t> farCities = listCities(world, kOuterEmpire);
    const int64_t annasHome = farCities.front();
    const int64_t brunosHome = farCities.at(1);
    constexpr int kPlot = 5;
    addHome(anna, annasHome, kPlot);
    addHome(bruno, brunosHome, kPlot);
    Citizen& attacker = anna.citizen();
    Citizen& defender = bruno.citizen();
    for (const Researches research : {Researches::CityAttack_GloryRaid, Researches::CityAttack_ImperialPointRaid,
                                      Researches::CityAttack_CaptureBuilding})
        grantResearch(attacker, research, 5);
    attacker.rank = defender.rank = 100;
    attacker.coinBase = 1e6;
    attacker.imperialPointsBase = 500;
    // The research raises the cap, and the limits are then calculated anew. Without this the
    // points set below might not fit.
    for (Citizen* citizen : {&attacker, &defender}) {
        grantResearch(*citizen, Researches::Imperial_Points_Cap, 50);
        updatePointLimits(*citizen);
    }
    // The prizes go to the home of the legion, so it has to belong to the suburb in the Outer
    // Empire and not to Anna's first one.
    legionOf(anna).homeShard = annasHome;
    // One whole attack, from the arrival to the storm. Points, glory and the time of the last raid
    // are reset at each call, so that an earlier prize doesn't reduce the next one. The optional
    // function runs between the start of the attack and the battle. The checks are EXPECT and not
    // ASSERT, because ASSERT needs a function that returns nothing.
    const auto take = [&](CityAttackPrizeTypes prize, const std::function<void()>& meanwhile = {}) {
        standBefore(anna, brunosHome, /*hostile=*/true);
        const Building forum = weaken(defender, brunosHome);
        defender.raidedUntil = {};
        defender.imperialPointsBase = 200;
        world.places.at(brunosHome).glory = 30;
        const auto begun = attackCity(anna, brunosHome, bruno.userID, prize);
        EXPECT_TRUE(begun.Success) << begun.ErrorCode;
        if (meanwhile) meanwhile();
        const auto result = storm(anna, forum);
        EXPECT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
        return result;
    };

    const int gloryBefore = world.places.at(annasHome).glory;
    EXPECT_EQ(take(CityAttackPrizeTypes::Glory).gloryReward, 30) << "the only resident has all of the glory";
    EXPECT_EQ(world.places.at(brunosHome).glory, 0);
    EXPECT_EQ(world.places.at(annasHome).glory, gloryBefore + 30) << "without a god's house glory goes to the city";

    const auto raid = take(CityAttackPrizeTypes::ImperialPoints);
    EXPECT_EQ(raid.imperialReward, 200) << "with the highest research level the attack takes all points";
    EXPECT_LT(defender.imperialPoints(), 1);
    // Anna's points are set anew because the next attack has its own price and needs room below
    // the cap for the reward.
    attacker.imperialPointsBase = 500;
    const auto growForADay = [&] {
        // The rate is in points per millisecond. A day of 100 points, added to the 200 set at the
        // start of the attack, makes the 300 that are expected.
        defender.imperialPointsRate = 100 / double(24h / 1ms);
        defender.pointsSince = world.now() - 24h;
    };
    EXPECT_EQ(take(CityAttackPrizeTypes::ImperialPoints, growForADay).imperialReward, 300)
        << "the points of absent players grow, too";
    // Anna starts at her cap, so the price of the attack opens the only room there is. What
    // doesn't fit stays with Bruno: with a reward of 50, for example, he would keep about 150.
    attacker.imperialPointsBase = attacker.imperialPointsCap;
    const double reward = take(CityAttackPrizeTypes::ImperialPoints).imperialReward;
    EXPECT_LT(reward, 200) << "there is only room for the points that the attack cost";
    EXPECT_NEAR(defender.imperialPoints(), 200 - reward, 1);
    attacker.imperialPointsBase = 500;

    Shard& city = world.city(brunosHome)->shard;
    const int housesBefore = countHouses(city, city.findPlayer(bruno.userID));
    constexpr int kStoredPrestige = 70'000;
    // Upgrades during the attack can leave no house of the chosen levels. The attacker then gets one of a higher level.
    const auto upgradeHouses = [&] {
        // The copy of the building still refers to the shard, so its setters change the city
        // itself. Every house of Bruno's is raised one level above the bracket, and none of the
        // chosen levels remains.
        for (Building house : city.getUserBuildings(bruno.userID))
            if (isHouse(house.Type())) {
                house.set_Type(houseOfLevel(GetHouseCaptureBracketLevels(0).upperLevel + 1));
                // The upgrade ends two hours later in game ticks of a millisecond. That is why
                // more than 3600 seconds must still be left when the house lies in the vault.
                house.set_B5_CompletionTime(city.gameTick() + 2h / 1ms);
                house.set_B4_StoredPrestige(kStoredPrestige);
                useBuildTeam(city, *city.getUserShardResources(bruno.userID), house.buildingID);
            }
    };
    const double prestigeBefore = defender.prestigeLevel;
    const auto captured = take(CityAttackPrizeTypes::CaptureBuilding_1, upgradeHouses);
    EXPECT_EQ(defender.prestigeLevel, prestigeBefore + kStoredPrestige) << "what the house had earned stays Bruno's";
    EXPECT_TRUE(isHouse(captured.buildingCapturedType));
    // A build team stores the ID of the building it works on. When a house under construction is
    // captured its team has to be released, so each team still at work must point to a building
    // that exists.
    for (int team = 0; team < ShardResources::SR_MAX_BuildTeams; ++team) {
        if (const int site = city.getUserShardResources(bruno.userID)->BuildTeam(team); site > 0) {
            EXPECT_TRUE(city.getBuildingPtr(site)->exists()) << "the next building with this ID would occupy the team";
        }
    }
    EXPECT_EQ(countHouses(city, city.findPlayer(bruno.userID)), housesBefore - 1);
    EXPECT_TRUE(std::ranges::any_of(attacker.transientItems, [&](const TransientUserData& item) {
        return item.cityID == attacker.cityData[1].ID && item.secondsLeft > 3600;
    })) << "the house is in the vault of the legion's home, and its upgrade isn't finished";
}

TEST_F(AttacksTest, occupyingASuburbMovesTheAttacker)
{
    const int64_t brunosHome = listCities(world, kOuterEmpire).front();
    constexpr int kPlot = 5;
    addHome(bruno, brunosHome, kPlot);
    ASSERT_TRUE(world.places.livesIn(bruno.userID, brunosHome));
    Citizen& attacker = anna.citizen();
    Citizen& defender = bruno.citizen();

    grantResearch(attacker, Researches::CityAttack_Capture, 1);
    attacker.coinBase = 100'000;
    attacker.imperialPointsBase = 1000;
    // Without this level Anna's suburb couldn't be placed in the Outer Empire, and occupying the
    // city would have no valid end.
    attacker.cityData[0].allowedProvinceLevel = kOuterEmpire;
    standBefore(anna, brunosHome, /*hostile=*/true);
    const Building forum = weaken(defender, brunosHome);
    const auto begun = attackCity(anna, brunosHome, bruno.userID, CityAttackPrizeTypes::Occupy);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;

    // During the attack Bruno can't move away, and Anna can't settle in the same city or any other.
    for (const auto& [visitor, from, to] : {std::tuple(&bruno, brunosHome, shardID),
                                            {&anna, shardID, brunosHome},
                                            {&anna, shardID, findForeignCity(world)}}) {
        const MoveShardsParams move{.oldShardID = from, .newShardID = to, .preAllocate = true};
        EXPECT_EQ(visitor->call(move).ErrorCode, toInt(ERROR_CODE_ADD_USER_TO_SHARD__CITY_UNDERATTACK_BY_USERS));
    }

    const auto result = storm(anna, forum);
    ASSERT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    EXPECT_TRUE(result.userShardEntries) << "the reply contains the new home";
    EXPECT_TRUE(world.places.livesIn(anna.userID, brunosHome));
    EXPECT_FALSE(world.places.livesIn(anna.userID, shardID));
    EXPECT_FALSE(world.places.livesIn(bruno.userID, brunosHome));
    // Bruno had two homes and loses the occupied one. Anna gives up her old city and takes over
    // the very plot on which his forum stood.
    EXPECT_TRUE(world.places.livesIn(bruno.userID, shardID)) << "the other home remains";
    const Shard& captured = world.city(brunosHome)->shard;
    EXPECT_EQ(captured.findUserForum(anna.userID), kPlot);
}

/// The player settles in the city with the first legion's victory, while the second legion attacks a neighbour there.
TEST_F(AttacksTest, occupyingASuburbReturnsThePriceOfASecondAttack)
{
    const int64_t target = listCities(world, kOuterEmpire).front();
    Visitor clara(world);
    clara.join("Clara");
    addHome(bruno, target, /*plot=*/5);
    addHome(clara, target, /*plot=*/6);
    Citizen& attacker = anna.citizen();
    const int64_t secondHome = findForeignCity(world);
    ASSERT_TRUE(world.visit(secondHome));
    addHome(anna, secondHome, findFreePlot(world.city(secondHome)->shard));
    grantResearch(attacker, Researches::CityAttack_Capture, 1);
    for (PlayerCityData& suburb : attacker.cityData) suburb.allowedProvinceLevel = kOuterEmpire;
    // The second home has brought a second legion, and the test needs one for each of the two
    // attacks.
    ASSERT_EQ(attacker.legions.size(), 2u);
    attacker.coinBase = 100'000;

    double coinsBeforeSecond = 0;
    const Building forum = weaken(bruno.citizen(), target);
    weaken(clara.citizen(), target);
    for (const Visitor* resident : {&bruno, &clara}) {
        standBefore(anna, target, /*hostile=*/true);
        // The value is overwritten in each round, so after the loop it holds the coins from just
        // before the second attack.
        coinsBeforeSecond = attacker.coinBase;
        const auto begun = attackCity(anna, target, resident->userID, CityAttackPrizeTypes::Occupy);
        ASSERT_TRUE(begun.Success) << begun.ErrorCode;
        // Two swaps restore the first order. The legion that attacks Bruno is therefore in front
        // again when his forum is stormed below.
        std::swap(attacker.legions.front(), attacker.legions.back());  // the helpers use the first legion
    }
    const double priceOfSecond = coinsBeforeSecond - attacker.coinBase;
    ASSERT_GT(priceOfSecond, 0);
    const double coins = attacker.coinBase;
    const auto result = storm(anna, forum);
    ASSERT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    ASSERT_TRUE(world.places.livesIn(anna.userID, target));
    EXPECT_TRUE(attacker.cityAttacks.empty());
    // The price of the attack on Clara comes back, because Anna now lives in the same city, while
    // the cost of the battle just fought is still deducted.
    EXPECT_EQ(attacker.coinBase, coins + priceOfSecond - newestBattleReport(anna)->DenariiBattleCost);
    EXPECT_GT(countReports(world, anna.userID, typeOf(MoreReportTypes::CityAttack_MovedThere)), 0);
}

/// Otherwise friends could protect a suburb for ever.
TEST_F(AttacksTest, anAttackWithoutABattleIsFollowedByNoPeace)
{
    const int64_t brunosHome = listCities(world, kOuterEmpire).front();
    addHome(bruno, brunosHome, /*plot=*/5);
    raidForWood(anna, brunosHome, bruno.citizen());
    // The legion leaves without having fought. The next attack on the same suburb has to be
    // possible at once, since peace follows a battle and not a mere visit.
    ASSERT_TRUE(anna.call(orderToLeave(anna)).Success);
    EXPECT_TRUE(attackCity(anna, brunosHome, bruno.userID, kPillageWood).Success);
}

TEST_F(AttacksTest, anAttackEndsWhenEitherSideLosesItsHome)
{
    const int64_t foreign = findForeignCity(world);
    ASSERT_TRUE(world.visit(foreign));
    Citizen& target = *world.citizens.find(world.places.at(foreign).residents.front().userID);
    raidForWood(anna, foreign, target);
    // Here the attacker loses the home. The attack has to be undone on both sides: the coins
    // return, the target's forts are free again and the legion leaves the city.
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Captured);
    EXPECT_EQ(anna.citizen().coinBase, 100'000) << "the price is returned";
    EXPECT_EQ(newestReport(world, anna.userID).reportType, typeOf(MoreReportTypes::CityAttack_HomeGone));
    EXPECT_FALSE(world.city(foreign)->shard.getUserShardResources(target.userID)->isUnderAttack())
        << "the forts can be changed again";
    EXPECT_FALSE(isAttackingCity(legionOf(anna)));
    EXPECT_LT(legionOf(anna).homeShard, 0) << "the legion waits for the player's next home";

    // Bruno attacks the same resident, which is possible because Anna's attack has ended without a
    // battle. This time the target loses the home.
    raidForWood(bruno, foreign, target);
    EXPECT_LT(bruno.citizen().coinBase, 100'000);
    loseCity(world, target, kFirstHome, CityLostReasons::Evicted);
    EXPECT_EQ(bruno.citizen().coinBase, 100'000) << "the price is returned";
    EXPECT_EQ(newestReport(world, bruno.userID).reportType, typeOf(MoreReportTypes::CityAttack_TargetGone));
    EXPECT_FALSE(isAttackingCity(legionOf(bruno))) << "otherwise the attack would hit the next owner";
    EXPECT_FALSE(isInCity(legionOf(bruno)));
    EXPECT_EQ(legionOf(bruno).destShard, foreign) << "the legion stands outside";
}

/// The forts of the lost suburb are in the vault, so the next suburb couldn't be defended.
TEST_F(AttacksTest, whoHasLostTheOnlySuburbIsSafeInTheNextOne)
{
    const int64_t nextHome = findForeignCity(world);
    City& city = *world.visit(nextHome);
    // Any earlier protection is removed, so the refusal below can come just from the loss of the
    // suburb.
    bruno.citizen().safeUntil = {};
    loseCity(world, bruno.citizen(), kFirstHome, CityLostReasons::Captured);
    ASSERT_TRUE(moveIn(world, bruno.citizen(), city, findFreePlot(city.shard), kFirstHome));
    legionOf(bruno).fortHealthPercent = 0;  // it was beaten, too, and doesn't guard the city
    prepareRaidForWood(anna, nextHome, bruno.citizen());
    EXPECT_EQ(attackCity(anna, nextHome, bruno.userID, kPillageWood).ErrorCode,
              toInt(ERROR_CODE_PRE_ATTACK_CITY__TARGET_ON_COOLDOWN));
    // Moving the date back by a week ends the protection without letting the world run on. The
    // same attack is then accepted, which shows that nothing else stood in its way.
    bruno.citizen().safeUntil -= 7 * 24h;
    EXPECT_TRUE(attackCity(anna, nextHome, bruno.userID, kPillageWood).Success);
}

/// It has no legion yet, and no fort that the player has planned.
TEST_F(AttacksTest, aFurtherSuburbIsSafeForAWeek)
{
    const int64_t secondHome = findForeignCity(world);
    City& city = *world.visit(secondHome);
    bruno.citizen().safeUntil = {};
    ASSERT_TRUE(moveIn(world, bruno.citizen(), city, findFreePlot(city.shard), kSecondHome));
    prepareRaidForWood(anna, secondHome, bruno.citizen());
    EXPECT_EQ(attackCity(anna, secondHome, bruno.userID, kPillageWood).ErrorCode,
              toInt(ERROR_CODE_PRE_ATTACK_CITY__TARGET_ON_COOLDOWN));
    // A further suburb has its own date, separate from the one that protects the player after
    // losing the only suburb.
    bruno.citizen().suburbsSafeUntil[kSecondHome] -= 7 * 24h;
    EXPECT_TRUE(attackCity(anna, secondHome, bruno.userID, kPillageWood).Success);
}

TEST_F(AttacksTest, aCapturedHouseCanBeTakenSwappedOrDeleted)
{
    const auto addHouse = [&](ItemCategory category, int level) {
        const int type = level;  // a house's type is its level
        TransientUserData& item = putIntoVault(anna.citizen(), category, type, /*data=*/0, level);
        item.cityID = anna.citizen().cityData[0].ID;
        return item.ItemID;
    };
    // Most calls name one house. The default of -1 stands for no second house, and a swap has to
    // name one.
    const auto manage = [&](int64_t house, CapturedBuildingActions action, int64_t exchangedHouse = -1) {
        const ManageCapturedBuildingsParams request{
            .capturedBuildingTransientID = house, .swappedBuildingTransientID = exchangedHouse, .action = action};
        return anna.call(request);
    };
    using enum CapturedBuildingActions;
    using enum ItemCategory;
    const int64_t small = addHouse(TYPE_BUILDING, 3);
    const int64_t large = addHouse(TYPE_BUILDING, 9);
    const int64_t captured = addHouse(TYPE_CAPTURED_BUILDING, 5);
    EXPECT_EQ(manage(captured, none).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__UNKNOWN_ACTION));
    EXPECT_EQ(manage(small, Take).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM));
    // The captured house has level 5. It can't be exchanged for the house of level 9, but the one
    // of level 3 is accepted.
    EXPECT_EQ(manage(captured, Swap, large).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__LEVEL_TOO_LOW));
    const auto swapped = manage(captured, Swap, small);
    ASSERT_TRUE(swapped.Success) << swapped.ErrorCode;
    // Three houses were in the vault, and the swap uses up one of them.
    EXPECT_EQ(swapped.transientItems->size(), 2u);

    const int64_t unwanted = addHouse(TYPE_CAPTURED_BUILDING, 2);
    // Deleting marks the house at first. It is still found but can't be taken any more, and after
    // the eight days skipped below it is gone, so the answer changes from being deleted to an
    // invalid item.
    ASSERT_TRUE(manage(unwanted, Delete).Success);
    EXPECT_EQ(manage(unwanted, Take).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__BEING_DELETED));
    skipTime(world, 8 * 24h);
    anna.sessionID = world.openSession(anna.userID);  // the old session has ended meanwhile
    EXPECT_EQ(manage(unwanted, Take).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM));
}

}
