/*
 * Sends the players' requests to a test world and checks the replies together with the state they
 * leave behind. Some tests fight single battles against camps or legions and look at locks,
 * prices, cards and altered results. Others attack a suburb: the legion is put before a foreign
 * city, the suburb is weakened, the attack begins with a chosen prize, and storming the forum
 * brings that prize. That order matters, because the forum can be locked only once the legion is
 * in the city. Coins, points, ranks and research are written directly into the citizens, so that a
 * refusal comes from the rule under test. The rest covers attacks that end early, captured houses
 * in the vault and raids by simulated citizens.
 */
#include "battle/forts/Forts.h"
#include "model/actions/Warehouse.h"
#include "model/city/Vault.h"
#include "model/records/BattleCalls.h"
#include "model/records/LegionCalls.h"
#include "model/records/TradeCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Reports.h"
#include "model/rules/ShardIdentifier.h"
#include "world/empire/Sections.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/tests/Siege.h"
#include "world/war/CityAttacks.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"

namespace {

using enum ErrorCodes;

using SiegeTest = Siege;

// Anna locks the camp but doesn't fight, so nothing but the passing of time can free it for Bruno.
TEST_F(SiegeTest, onlyOnePlayerCanAttackACampAtATime)
{
    const Building camp = campOf(anna);
    const LockBattle_ReturnData locked = lockCamp(anna, camp);
    LockBattle_ReturnData refused;
    // The search for a tile ends with the expected refusal or with a success. Other errors just
    // lead to the next tile, while a success must end the search, as it would be the second lock
    // that the check below rules out.
    standAround(bruno, camp, [&] {
        refused = lock(bruno, shardID, camp.X(), camp.Y(), 3);
        return refused.Success || refused.ErrorCode == toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK);
    });
    EXPECT_EQ(refused.ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    for (int tick = 0; tick < 60; ++tick) world.tick();
    // Bruno's legion still stands on the tile where the search stopped, so the same request can be
    // repeated without a new search.
    EXPECT_TRUE((refused = lock(bruno, shardID, camp.X(), camp.Y(), 3)).Success) << "the lock ends after a while";
}

TEST_F(SiegeTest, aNewCampHasANewArmy)
{
    const Building camp = campOf(anna);
    // The entry is for Bruno although Anna fights. Her victory has to remove what other players
    // remember of this camp, or Bruno would meet the old army in the new camp.
    CampArmy& known = citizen(bruno).campArmies.emplace_back();  // as after a lost attack
    known.shardID = shardID;
    known.buildingID = camp.buildingID;
    const auto fought = fight(anna, lockCamp(anna, camp));
    ASSERT_TRUE(fought.Success && fought.attackerWins) << fought.ErrorCode;
    EXPECT_TRUE(citizen(bruno).campArmies.empty());
}

/// The price is limited, so that a newcomer can always save up for it.
TEST_F(SiegeTest, lostAttacksRaiseTheNextPriceForADay)
{
    const Building camp = campOf(anna);
    Citizen& loser = citizen(anna);
    // All cohorts are emptied, and each round puts one soldier into the first. The legion can then
    // attack, but is expected to lose.
    for (Cohort_FormationSetup& cohort : *loser.legions[0].formations) cohort.currentOccupancy = 0;
    const double purse = getPurseCap(loser);
    LockBattle_ReturnData locked;
    // These are the defeats expected at each lock. The fourth lock follows three lost battles and
    // still reports 2, which shows the limit.
    for (const int defeats : {0, 1, 2, 2}) {
        (*loser.legions[0].formations)[0].currentOccupancy = 1;
        // The purse is filled before each lock, so that the rising price can't be the reason for a
        // refusal.
        loser.coinBase = purse;
        locked = lockCamp(anna, camp);
        EXPECT_EQ(locked.defeatCount, defeats);
        const auto fought = fight(anna, locked);
        ASSERT_TRUE(fought.Success && !fought.attackerWins) << fought.ErrorCode;
    }
    // Moving the recorded times back by a day takes the place of running the world for a day. The
    // count then has to fall from 2 to 0.
    for (LostAttack& lost : loser.lostAttacks) lost.time -= 24h;
    (*loser.legions[0].formations)[0].currentOccupancy = 1;
    EXPECT_EQ(lockCamp(anna, camp).defeatCount, 0);
}

TEST_F(SiegeTest, aLockedBattleCantChangeItsEnemy)
{
    const Building camp = campOf(anna);
    LockBattle_ReturnData locked = lockCamp(anna, camp);
    // The invading army gets the ID of the camp's building. A server that compared only this ID
    // with the locked one wouldn't notice the exchange below.
    ClientInvasionData& army = world.places.invasions.emplace_back();
    army.InvasionID = camp.buildingID;  // the same ID as the camp's building
    army.DestShard = world.places.ownedBy(shardID).front();
    army.StartingNumberArmies = army.NumberArmies = 8;
    army.EndDate = world.now() + 1h;
    // Only the test's copy of the reply is changed. The battle is still fought against the camp's
    // army, but play() copies these coordinates into the result, which thus names the invasion.
    locked.mapX = kInvasionTargetX;
    locked.mapY = army.InvasionID;
    const auto fought = fight(anna, locked);
    ASSERT_TRUE(fought.Success && fought.attackerWins) << fought.ErrorCode;
    // The target kept since the lock has to count, not the one in the result: the camp is
    // defeated, and the invasion still has all of its 8 armies.
    EXPECT_EQ(fought.defeatedBuildingID, camp.buildingID);
    EXPECT_EQ(world.places.invasions.front().NumberArmies, 8);
}

TEST_F(SiegeTest, anAttackedLegionCanStrikeBackAndAnUnfoughtBattleIsLost)
{
    const int64_t meeting = world.places.ownedBy(shardID).front();
    standBefore(anna, meeting, true);
    standBefore(bruno, meeting, false);
    // When the target is a legion, x is a fixed marker and y holds the legion's ID instead of a
    // coordinate.
    const auto locked = lock(anna, meeting, kLegionTargetX, legionOf(bruno).legionID);
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;

    Visitor clara(world);
    clara.userID = world.addPlayer("Clara").userID;
    clara.sessionID = world.openSession(clara.userID);
    standBefore(clara, meeting, true);
    EXPECT_EQ(lock(clara, meeting, kLegionTargetX, legionOf(bruno).legionID).ErrorCode,
              toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    // Anna's lock keeps Clara out, but Bruno may still attack the legion that attacks him. Only
    // his battle is fought, and Anna's lock stays open for the next check.
    const auto back = lock(bruno, meeting, kLegionTargetX, legionOf(anna).legionID);
    ASSERT_TRUE(back.Success) << back.ErrorCode;
    EXPECT_TRUE(fight(bruno, back).Success);

    // Asks the server as a client would. A reply without a list counts as no news.
    const auto wrote = [&](Visitor& reader, ReportTypes type) {
        const auto news = reader.call(GetReportsParams()).newReportData.value_or(std::vector<ReportHeader>());
        return std::ranges::find(news, type, &ReportHeader::reportType) != news.end();
    };
    // With ten seconds to a tick, this is twice the length of a lock. Anna never sends a result,
    // so her lock has to run out and count as a lost attack, with a report for each side.
    for (int tick = 0; tick < 2 * kSecondsOfALock / 10; ++tick) world.tick();
    EXPECT_FALSE(citizen(anna).battleLock);
    EXPECT_TRUE(wrote(anna, ReportTypes::Battle_Lose_Attack_Vs_Legion));
    EXPECT_TRUE(wrote(bruno, ReportTypes::Battle_Win_Defense_Vs_Legion));

    // The same happens when a player turns to another enemy with another legion.
    ASSERT_TRUE(lock(clara, meeting, kLegionTargetX, legionOf(bruno).legionID).Success);
    // Clara's lock from the line above stays open. Reversing the list puts another legion first,
    // so that the next lock isn't made with the same one.
    enlist(citizen(clara), shardID);
    std::ranges::reverse(citizen(clara).legions);
    standBefore(clara, meeting, true);
    standBefore(anna, meeting, false);
    // Anna's legion has been in a battle with Bruno's. Its fort is repaired so that this can't get
    // in the way of Clara's lock.
    legionOf(anna).fortHealthPercent = 100;
    const auto second = lock(clara, meeting, kLegionTargetX, legionOf(anna).legionID);
    ASSERT_TRUE(second.Success) << second.ErrorCode;
    // No tick has passed since Clara's first lock, so it can't have run out. The second lock
    // itself has to close the first as a defeat.
    EXPECT_TRUE(wrote(clara, ReportTypes::Battle_Lose_Attack_Vs_Legion));
}

// The card's time starts with the first attack and continues after it.
TEST_F(SiegeTest, aDefensiveCardStartsWithTheFirstAttack)
{
    const int64_t meeting = world.places.ownedBy(shardID).front();
    standBefore(anna, meeting, true);
    standBefore(bruno, meeting, false);
    const DateTime begin = world.now();
    // An end a hundred years ahead stands for a card that hasn't started yet.
    citizen(bruno).accountCards.push_back(
        {.cardType = Cards::Fort_Tower_Fire_Speed_Boost_Level_2, .endTime = begin + int64_t{100} * 365 * 24h});
    ASSERT_TRUE(lock(anna, meeting, kLegionTargetX, legionOf(bruno).legionID).Success);
    // The lock alone starts the card, without a battle. The world's time hasn't moved, so the end
    // is exactly one hour after the beginning, and the report gives that hour as 3600 seconds.
    EXPECT_EQ(citizen(bruno).accountCards.front().endTime, begin + 1h);
    const auto news = world.reports.listAfter(bruno.userID, 0);
    ASSERT_FALSE(news.empty());
    EXPECT_EQ(news.front().reportType, ReportTypes::Cards_Card_Defensive_triggered);
    EXPECT_EQ(world.reports.find(bruno.userID, news.front().reportID)->reportData2, 3600) << "the remaining seconds";
}

TEST_F(SiegeTest, aModifiedClientGainsNothing)
{
    // The battle is really played and only one entry is changed afterwards, so that nothing else
    // in the result can cause the refusal.
    DoBattleParams result = play(lockCamp(anna, campOf(anna))).result;
    // This needs at least one recorded tactical. Its power becomes one that Anna hasn't
    // researched.
    result.tacticals.value().back().powerType = eTacticalPowers::sabotage;
    EXPECT_EQ(anna.call(result).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__TACTICAL_POWER_NOT_RESEACHED));

    // Her own legion, another player's and one that doesn't exist: the last two have to be refused
    // with different codes.
    const std::pair<int32_t, int> asked[] = {
        {legionOf(anna).legionID, toInt(ERROR_CODE_OK)},
        {legionOf(bruno).legionID, toInt(ERROR_CODE_GETLEGIONSHOMECOMMODITIES__INVALID_LEGION_OWNER)},
        {987'654, toInt(ERROR_CODE_GETLEGIONSHOMECOMMODITIES__INVALID_LEGION)}};
    for (const auto& [legionID, refusal] : asked) {
        GetLegionsHomeCommoditiesParams request;
        request.legionID = legionID;
        EXPECT_EQ(anna.call(request).ErrorCode, refusal) << legionID;
    }

    ShardClaim ownClaim, anothers;
    ownClaim.claimerShardID = shardID;
    ownClaim.numIPs = 5;
    anothers.claimerShardID = shardID + 1;
    anothers.numIPs = 7;
    // Two cities have claims on the same town. The reply may contain only the claim of Anna's city
    // with its 5, and not the 7 of the other one.
    world.places.at(world.places.ownedBy(shardID).front()).claims = {ownClaim, anothers};
    const auto claims = anna.call(GetTownClaimInfoParams()).currentClaims.value_or(std::vector<ShardClaim>());
    ASSERT_EQ(claims.size(), 1u);
    EXPECT_EQ(claims.front().numIPs, 5);
}

TEST_F(SiegeTest, takingAForumBringsThePrize)
{
    // The last inhabited city other than the players' own is taken, and 0 would mean that there is
    // none.
    int64_t foreign = 0;
    for (const Place& place : world.places.places)
        if (ShardIdentifier::isPlayerShard(place.shardID) && !place.residents.empty() && place.shardID != shardID)
            foreign = place.shardID;
    ASSERT_TRUE(foreign) << "there are other inhabited cities";
    teach(citizen(anna), Researches::CityAttack_Pillaging, 20);
    standBefore(anna, foreign, true);
    PreAttackCityParams ask;
    ask.thisShardID = foreign;
    ask.legionID = legionOf(anna).legionID;
    const auto offer = anna.call(ask);
    ASSERT_TRUE(offer.Success) << offer.ErrorCode;
    ASSERT_FALSE(offer.targets->empty());

    // A long-time resident with wood in store, and only a legate in the fort.
    Citizen& target = *world.citizens.find(offer.targets->front().userID);
    const Building forum = weaken(target, foreign);
    // This gives access to the city's own data and isn't a snapshot: the amount read from it after
    // the battle includes the loss.
    auto store = *world.city(foreign)->shard.getUserShardResources(target.userID);
    // A known amount makes the loot predictable: 200 of the 400 must be taken, and 200 must stay.
    store.setCommodity(Commodities::Wood, 400);

    AttackCityParams attack;
    attack.thisShardID = foreign;
    attack.legionID = ask.legionID;
    attack.targetUserID = target.userID;
    attack.prize = CityAttackPrizeTypes::Invalid;
    // The refusal must not begin the attack, since the same request is sent again with a valid
    // prize.
    EXPECT_EQ(anna.call(attack).ErrorCode, toInt(ERROR_CODE_PRE_ATTACK_CITY__INVALID_PRIZE));
    // One number holds both the kind of prize and the goods: the commodity is added to the base
    // value for pillaging.
    attack.prize = CityAttackPrizeTypes(toInt(CityAttackPrizeTypes::Pillage) + toInt(Commodities::Wood));
    // The attack has a price, so coins and imperial points are filled up before it begins.
    citizen(anna).coinBase = 100'000;
    citizen(anna).rank = target.rank + 20;
    citizen(anna).imperialPointsBase = 1000;
    const auto begun = anna.call(attack);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;
    EXPECT_LT(citizen(anna).coinBase, 100'000);
    EXPECT_FALSE(anna.call(attack).Success) << "the legion is in the city already";

    EmpireChanges news;
    addLegions(world, news);
    const auto told = std::ranges::find(news.legions, ask.legionID, &Legion::legionID);
    ASSERT_NE(told, news.legions.end());
    EXPECT_EQ(told->startShard, foreign) << "the residents need to know of the attack";
    // -1 means that the legion isn't on its way to another city.
    EXPECT_EQ(told->destShard, -1);

    const Shard& attacked = world.city(foreign)->shard;
    // The end of the turn is kept, because the storm below still needs the turn. In between it's
    // set to the current tick, as if the time were up.
    const int64_t turn = store.SR5_Under_Attack_Attackable_Timeout();
    store.set_SR5_Under_Attack_Attackable_Timeout(attacked.gameTick());
    // An extension that comes too late must not bring back a turn that has ended, so the suburb
    // has to count as protected afterwards.
    extendAttackersTurn(world, legionOf(anna));  // the attacker looks at some camps
    EXPECT_TRUE(isProtectedInCityAttack(attacked, legionOf(anna), nullptr)) << "the attacker's turn is over";
    store.set_SR5_Under_Attack_Attackable_Timeout(turn);

    const double before = city().getUserShardResources(anna.userID)->getCommodity(Commodities::Wood);
    const auto result = storm(anna, foreign, forum);
    ASSERT_TRUE(result.Success) << result.ErrorCode;
    ASSERT_TRUE(result.attackerWins);
    EXPECT_FALSE(world.database().rows("SELECT 1 FROM fallen WHERE userID = ?", anna.userID).next())
        << "only barbarians count in the ranking";
    EXPECT_EQ(lastReport(anna)->reportData1, toInt(forum.Type())) << "the report names the building";
    EXPECT_EQ(result.pillagedAmount, 200);
    // The newest report is about the battle, as checked above. The one about the loot comes right
    // behind it, at index 1.
    const auto taken = world.reports.find(anna.userID, world.reports.listAfter(anna.userID, 0).at(1).reportID);
    EXPECT_EQ(taken->reportData2, 200);
    // The target loses all 200 even if Anna lacks room. If she could store 150, for example, the
    // report would give 50 as the rest and her wood would grow by 150.
    EXPECT_EQ(taken->reportData3, 200 - result.pillagedAmountGiven) << "the part without room";
    EXPECT_EQ(store.getCommodity(Commodities::Wood), 200);
    EXPECT_EQ(city().getUserShardResources(anna.userID)->getCommodity(Commodities::Wood),
              before + result.pillagedAmountGiven);
    EXPECT_EQ(legionOf(anna).cityPlayerTarget, 0) << "the attack is over, and the legion stands before the city";
    EXPECT_EQ(legionOf(anna).destShard, foreign);
    EXPECT_GT(target.safeUntil, world.now());
}

TEST_F(SiegeTest, attacksCanTakeGloryPointsAndHouses)
{
    // Both players live in the Outer Empire, where houses can be captured.
    std::vector<int64_t> far;
    // The first two suitable cities are used, far[0] for the attacker and far[1] for the defender.
    for (const auto& [xyID, place] : world.map.mapData)
        if (const int64_t found = world.map.getShardIDFromXY(xyID);
            place.provinceLevel == 3 && ShardIdentifier::isPlayerShard(found) && far.size() < 2)
            far.push_back(found);
    ASSERT_EQ(far.size(), 2u);
    constexpr int kPlace = 5;
    Citizen &attacker = citizen(anna), &defender = citizen(bruno);
    // These are second homes beside those in the shared city, which is why the vault check at the
    // end uses cityData[1].
    for (const auto& [owner, shardID] : {std::pair(&attacker, far[0]), {&defender, far[1]}}) {
        ASSERT_TRUE(buildHome(world, *owner, *world.visit(shardID), kPlace));
        registerHome(world, *owner, shardID, kPlace, 1);
    }
    for (const Researches research : {Researches::CityAttack_GloryRaid, Researches::CityAttack_ImperialPointRaid,
                                      Researches::CityAttack_CaptureBuilding})
        teach(attacker, research, 5);
    attacker.rank = defender.rank = 100;
    attacker.coinBase = 1e6;
    attacker.imperialPointsBase = 500;
    attacker.imperialPointsCap = defender.imperialPointsCap = 1000;
    // The prizes go to the legion's home, so it has to be the new city for the glory and the house
    // to arrive there.
    legionOf(anna).homeShard = far[0];
    // Runs one complete attack. Protection, glory and the defender's points are set anew each
    // time, so that the attacks don't influence each other. `meanwhile` runs after the beginning
    // and before the storm, for changes that have to happen during an attack.
    const auto take = [&](CityAttackPrizeTypes prize, const std::function<void()>& meanwhile = {}) {
        standBefore(anna, far[1], true);
        const Building forum = weaken(defender, far[1]);
        defender.raidedUntil = {};
        defender.imperialPointsBase = 200;
        world.places.at(far[1]).glory = 30;
        AttackCityParams attack;
        attack.thisShardID = far[1];
        attack.legionID = legionOf(anna).legionID;
        attack.targetUserID = bruno.userID;
        attack.prize = prize;
        const auto begun = anna.call(attack);
        EXPECT_TRUE(begun.Success) << begun.ErrorCode;
        if (meanwhile) meanwhile();
        const auto result = storm(anna, far[1], forum);
        EXPECT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
        return result;
    };

    const int gloryBefore = world.places.at(far[0]).glory;
    EXPECT_EQ(take(CityAttackPrizeTypes::Glory).gloryReward, 30) << "the only resident has all of the glory";
    EXPECT_EQ(world.places.at(far[1]).glory, 0);
    EXPECT_EQ(world.places.at(far[0]).glory, gloryBefore + 30) << "without a house glory goes to the city";

    const auto raid = take(CityAttackPrizeTypes::ImperialPoints);
    EXPECT_EQ(raid.imperialReward, 200) << "with the highest research level the attack takes all points";
    EXPECT_LT(defender.imperialPoints(), 1);
    // Back at 500, the attacker can pay the price and has room below the limit of 1000 for the 300
    // points expected next.
    attacker.imperialPointsBase = 500;
    const auto beAway = [&] {
        // The rate is per millisecond: 100 points spread over the 86,400,000 milliseconds of a
        // day. With the last count a day ago, the 200 stored points have grown to 300 when the
        // forum falls.
        defender.imperialPointsRate = 100 / double(24h / 1ms);
        defender.pointsSince = world.now() - 24h;
    };
    EXPECT_EQ(take(CityAttackPrizeTypes::ImperialPoints, beAway).imperialReward, 300)
        << "the points of absent players grow, too";
    // At the limit, only the price paid at the beginning makes room. If it were 50 points, the
    // attacker would carry off 50 and the defender would keep 150.
    attacker.imperialPointsBase = attacker.imperialPointsCap;
    const double carried = take(CityAttackPrizeTypes::ImperialPoints).imperialReward;
    EXPECT_LT(carried, 200) << "there is only room for the points that the attack cost";
    // The defender's rate from the previous attack still applies, so a small difference is
    // allowed.
    EXPECT_NEAR(defender.imperialPoints(), 200 - carried, 1);
    attacker.imperialPointsBase = 500;

    Shard& city = world.city(far[1])->shard;
    const auto countHouses = [&] {
        return std::ranges::count_if(city.getPlayerBuildings(city.findPlayer(bruno.userID)),
                                     [](const Building& building) { return isHouse(building.Type()); });
    };
    const auto houses = countHouses();
    // Runs during the attack and lifts Bruno's houses one level above the first bracket, with the
    // upgrade still under way. Such a house must still be captured for the prize of that bracket.
    const auto upgradeHouses = [&] {
        for (const Building& building : city.getPlayerBuildings(city.findPlayer(bruno.userID)))
            if (Building house = *city.getBuildingPtr(building.buildingID); isHouse(house.Type())) {
                house.set_Type(buildingTypes(GetHouseCaptureBracketLevels(0).upperLevel + 1));
                // Game ticks count milliseconds here, so two hours are 7,200,000 of them.
                house.set_B5_CompletionTime(city.gameTick() + 2h / 1ms);
            }
    };
    const auto captured = take(CityAttackPrizeTypes::CaptureBuilding_1, upgradeHouses);
    EXPECT_TRUE(isHouse(captured.buildingCapturedType));
    EXPECT_EQ(countHouses(), houses - 1);
    // Nearly two hours of the upgrade are left when the house is captured. More than 3600 seconds
    // must therefore come along with it, or the new owner would get the higher level early.
    EXPECT_TRUE(std::ranges::any_of(attacker.transientItems, [&](const TransientUserData& item) {
        return item.cityID == attacker.cityData[1].ID && item.secondsLeft > 3600;
    })) << "the house is in the vault of the legion's home, and its upgrade isn't finished";
}

TEST_F(SiegeTest, occupyingASuburbMovesTheAttacker)
{
    int64_t far = 0;
    // The whole map is searched, and the last matching city is kept.
    for (const auto& [xyID, place] : world.map.mapData)
        if (const int64_t found = world.map.getShardIDFromXY(xyID);
            place.provinceLevel == 3 && ShardIdentifier::isPlayerShard(found))
            far = found;
    ASSERT_TRUE(far);
    City& abroad = *world.visit(far);
    constexpr int kPlace = 5;
    Citizen &attacker = citizen(anna), &defender = citizen(bruno);
    ASSERT_TRUE(buildHome(world, defender, abroad, kPlace));
    registerHome(world, defender, far, kPlace, 1);
    ASSERT_TRUE(world.places.livesIn(bruno.userID, far));

    teach(attacker, Researches::CityAttack_Capture, 1);
    attacker.coinBase = 100'000;
    attacker.imperialPointsBase = 1000;
    // This matches the level of the province in which the target city lies.
    attacker.cityData[0].allowedProvinceLevel = 3;
    standBefore(anna, far, true);
    const Building forum = weaken(defender, far);
    AttackCityParams attack;
    attack.thisShardID = far;
    attack.legionID = legionOf(anna).legionID;
    attack.targetUserID = bruno.userID;
    attack.prize = CityAttackPrizeTypes::Occupy;
    const auto begun = anna.call(attack);
    ASSERT_TRUE(begun.Success) << begun.ErrorCode;

    // During the attack Bruno can't move away, and Anna can't settle in the same city or any other.
    const auto other = std::ranges::find_if(world.places.places, [&](const Place& place) {
        return ShardIdentifier::isPlayerShard(place.shardID) && place.shardID != shardID && place.shardID != far;
    });
    ASSERT_NE(other, world.places.places.end());
    const int64_t otherID = other->shardID;
    MoveShardsParams move;
    move.preAllocate = true;
    // The visitor, the old city and the new one. The three requests have different reasons to
    // fail, but all must give the code for a city under attack.
    for (const auto& [visitor, from, to] :
         {std::tuple(&bruno, far, shardID), {&anna, shardID, far}, {&anna, shardID, otherID}}) {
        move.oldShardID = from;
        move.newShardID = to;
        EXPECT_EQ(visitor->call(move).ErrorCode, toInt(ERROR_CODE_ADD_USER_TO_SHARD__CITY_UNDERATTACK_BY_USERS));
    }

    const auto result = storm(anna, far, forum);
    ASSERT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    EXPECT_TRUE(result.userShardEntries) << "the reply contains the new home";
    EXPECT_TRUE(world.places.livesIn(anna.userID, far));
    // Occupying is a move: the attacker gives up the old home for the new one.
    EXPECT_FALSE(world.places.livesIn(anna.userID, shardID));
    EXPECT_FALSE(world.places.livesIn(bruno.userID, far));
    EXPECT_TRUE(world.places.livesIn(bruno.userID, shardID)) << "the other home remains";
    // The forum must have the number under which Bruno's home was built. Anna has then taken over
    // his suburb and didn't get another place in the city.
    EXPECT_EQ(abroad.shard.findForum(abroad.shard.findPlayer(anna.userID)), kPlace);
}

TEST_F(SiegeTest, anAttackEndsWhenEitherSideLosesItsHome)
{
    int64_t foreign = 0;
    for (const Place& place : world.places.places)
        if (ShardIdentifier::isPlayerShard(place.shardID) && !place.residents.empty() && place.shardID != shardID)
            foreign = place.shardID;
    ASSERT_TRUE(world.visit(foreign));
    Citizen& target = *world.citizens.find(world.places.find(foreign)->residents.front().userID);
    // Begins a pillage without storming the forum, so that the attack is still open when a home is
    // lost. The ASSERT inside leaves only this lambda, not the test.
    const auto beginAttack = [&](Visitor& attacker) {
        weaken(target, foreign);
        world.city(foreign)->shard.getUserShardResources(target.userID)->setCommodity(Commodities::Wood, 400);
        teach(citizen(attacker), Researches::CityAttack_Pillaging, 20);
        citizen(attacker).coinBase = 100'000;
        citizen(attacker).rank = target.rank;
        standBefore(attacker, foreign, true);
        AttackCityParams attack;
        attack.thisShardID = foreign;
        attack.legionID = legionOf(attacker).legionID;
        attack.targetUserID = target.userID;
        attack.prize = CityAttackPrizeTypes(toInt(CityAttackPrizeTypes::Pillage) + toInt(Commodities::Wood));
        const auto begun = attacker.call(attack);
        ASSERT_TRUE(begun.Success) << begun.ErrorCode;
    };
    beginAttack(anna);
    // The purse held exactly 100,000 before the price was paid, so a full refund has to restore
    // that number.
    loseCity(world, citizen(anna), 0, CityLostReasons::Captured);
    EXPECT_EQ(citizen(anna).coinBase, 100'000) << "the price is returned";
    EXPECT_EQ(world.reports.listAfter(anna.userID, 0).front().reportType, typeOf(MoreReportTypes::CityAttack_HomeGone));
    EXPECT_EQ(world.city(foreign)->shard.getUserShardResources(target.userID)->SR5_Under_Attack_Timeout(), 0)
        << "the forts can be repaired again";
    EXPECT_EQ(legionOf(anna).cityPlayerTarget, 0);
    // A negative shard means that the legion has no home at present.
    EXPECT_LT(legionOf(anna).homeShard, 0) << "the legion waits for the player's next home";

    // The same suburb can be attacked again, because the end of Anna's attack has released it.
    beginAttack(bruno);
    EXPECT_LT(citizen(bruno).coinBase, 100'000);
    loseCity(world, target, 0, CityLostReasons::Evicted);
    EXPECT_EQ(citizen(bruno).coinBase, 100'000) << "the price is returned";
    EXPECT_EQ(world.reports.listAfter(bruno.userID, 0).front().reportType,
              typeOf(MoreReportTypes::CityAttack_TargetGone));
    EXPECT_EQ(legionOf(bruno).cityPlayerTarget, 0) << "otherwise the attack would hit the next owner";
    // No current city but still a destination: this is how a legion before the gates is stored.
    EXPECT_LT(legionOf(bruno).currentShard, 0);
    EXPECT_EQ(legionOf(bruno).destShard, foreign) << "the legion stands outside";
}

TEST_F(SiegeTest, aCapturedHouseCanBeTakenSwappedOrDeleted)
{
    Citizen& keeper = citizen(anna);
    const int32_t home = keeper.cityData.front().ID;
    // Returns the ID, because the requests below name the houses by it.
    const auto keep = [&](ItemCategory category, int level) {
        TransientUserData& item = putIntoVault(keeper, category, level, 0, level);
        item.cityID = home;
        return item.ItemID;
    };
    const auto manage = [&](int64_t house, CapturedBuildingActions action, int64_t other = -1) {
        ManageCapturedBuildingsParams request;
        request.capturedBuildingTransientID = house;
        request.swappedBuildingTransientID = other;
        request.action = action;
        return anna.call(request);
    };
    using enum CapturedBuildingActions;
    using enum ItemCategory;
    // The levels decide what can be swapped: the captured house has level 5, which is too low for
    // the house of level 9 but enough for the one of level 3.
    const int64_t small = keep(TYPE_BUILDING, 3), large = keep(TYPE_BUILDING, 9), won = keep(TYPE_CAPTURED_BUILDING, 5);
    // The refused requests must leave the vault as it is, since the swap after them uses the same
    // captured house.
    EXPECT_EQ(manage(won, none).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__UNKNOWN_ACTION));
    EXPECT_EQ(manage(small, Take).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM));
    EXPECT_EQ(manage(won, Swap, large).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__LEVEL_TOO_LOW));
    const auto swapped = manage(won, Swap, small);
    ASSERT_TRUE(swapped.Success) << swapped.ErrorCode;
    // Three items were put into the vault, and the reply to the swap lists two.
    EXPECT_EQ(swapped.transientItems->size(), 2u);

    const int64_t unwanted = keep(TYPE_CAPTURED_BUILDING, 2);
    // Deleting takes time. At first the house is still known but can't be taken, and after eight
    // days it's gone, so the same request fails with another code.
    ASSERT_TRUE(manage(unwanted, Delete).Success);
    EXPECT_EQ(manage(unwanted, Take).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__BEING_DELETED));
    world.catchUp(world.now() + 8 * 24h);
    // A new session is opened so that the last check doesn't depend on the old one lasting for
    // eight days.
    anna.sessionID = world.openSession(anna.userID);
    EXPECT_EQ(manage(unwanted, Take).ErrorCode, toInt(ERROR_CODE__MANAGED_CAPTURED_BUILDING__INVALID_ITEM));
}

TEST_F(SiegeTest, simulatedCitizensRaidPlayersInTheProvinces)
{
    int64_t abroad = 0;
    for (const Place& place : world.places.places)
        if (const auto* data = world.map.getMapDataShard(place.shardID);
            data && data->provinceLevel == 2 && ShardIdentifier::isPlayerShard(place.shardID) &&
            !place.residents.empty())
            abroad = place.shardID;
    ASSERT_TRUE(abroad);
    City& town = *world.visit(abroad);
    // The first place without a building is used, so the city must have one left.
    int free = 1;
    while (town.shard.getBuildingPtr(free)->exists()) ++free;
    ASSERT_TRUE(buildHome(world, citizen(anna), town, free));
    registerHome(world, citizen(anna), abroad, free, 1);
    town.shard.getUserShardResources(anna.userID)->setCommodity(Commodities::Wood, 500);
    citizen(anna).rank = 60;
    // Anna is present and has just moved in, which protects her during the first run.
    citizen(anna).lastSeen = world.now();
    for (PlayerCityData& home : citizen(anna).cityData) home.LastMove = world.now();
    // Counts raids whether they were won or lost, because the test doesn't care who wins.
    const auto attacks = [&] {
        int count = 0;
        const auto news = anna.call(GetReportsParams()).newReportData.value_or(std::vector<ReportHeader>());
        for (const ReportHeader& report : news)
            count += report.reportType == ReportTypes::Battle_Win_DefenseAsBuilding_Vs_Legion ||
                     report.reportType == ReportTypes::Battle_Lose_DefenseAsBuilding_Vs_Legion;
        return count;
    };
    constexpr int kEverybodysTurn = 170;
    for (int tick = 0; tick < kEverybodysTurn; ++tick) world.tick();
    EXPECT_EQ(attacks(), 0) << "new residents aren't raided";
    // The second run differs in that the protection is gone, so a raid in it shows that the
    // protection had held the citizens back.
    for (PlayerCityData& home : citizen(anna).cityData) home.LastMove = {};
    citizen(anna).safeUntil = {};
    world.citizens.forEach([&](const Citizen& other) {
        // The simulated citizens forget what they did in the first run, so that they can act on
        // their wishes again. The loop hands out constant citizens, hence the second lookup.
        if (!isPerson(other)) world.citizens.find(other.userID)->fulfilledWishes.clear();
    });

    // In a running server each turn is a step of its own, which waits while another thread fights the battle.
    world.worlds.write([] { return true; });
    // From here on, tick() no longer finishes the turns itself. The loop below has to carry out
    // their steps.
    world.worlds.worksInSteps = true;
    int timesWaited = 0;
    world.worlds.onWait = [&] { ++timesWaited; };
    for (int tick = 0; tick < kEverybodysTurn; ++tick) {
        // Each tick is worked off completely before the next one. The pause gives the thread that
        // fights the battle time to finish while a turn waits for it.
        world.tick();
        while (world.worlds.doNextStep() >= 0 || world.isTurnDue()) std::this_thread::sleep_for(100us);
    }
    EXPECT_EQ(attacks(), 1);
    // Without this check the test could pass even if no turn had ever waited for a battle.
    EXPECT_GT(timesWaited, 0);
    // A raid must not leave an open city attack behind with any simulated citizen.
    world.citizens.forEach([&](const Citizen& other) {
        if (!isPerson(other)) { EXPECT_TRUE(other.cityAttacks.empty()); }
    });
}

}
