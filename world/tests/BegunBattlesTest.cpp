/*
 * Checks what the server still allows, refuses or puts right between the locking of a battle and
 * its end. A test brings legions into position, locks a target, often lets play() calculate the
 * result as the client would, and then changes the world or lets time pass. After that it sends
 * the result, or ends the battle unfought. The fixture adds an attack on a foreign city to the two
 * fighters. Its helpers for that city share attackedCity and target, so beginCityAttack() has to
 * run before them.
 */
#include "battle/BattleReplay.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/Threats.h"
#include "model/records/BuildingCalls.h"
#include "model/records/LegionCalls.h"
#include "model/records/ProgressCalls.h"
#include "model/rules/BattleCosts.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"
#include "world/homes/LostCity.h"
#include "world/homes/Newcomers.h"
#include "world/maker/CityMaker.h"
#include "world/storage/StoredForm.h"
#include "world/tests/TwoFighters.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"
#include "world/war/Defender.h"
#include "world/war/Legions.h"

using enum ErrorCodes;

namespace {

/// Changes after the beginning of a battle don't affect its result, and both sides stay locked until it is over.
struct BegunBattlesTest : TwoFighters {
    // Anna's legion must already stand before the disputed place, so the tests call
    // standBeforeDisputedPlace() first. A refused lock is reported with its error code, but the
    // test goes on.
    LockBattle_ReturnData attackBrunosLegion()
    {
        const auto locked = lockLegion(anna, disputedPlace, bruno);
        EXPECT_TRUE(locked.Success) << locked.ErrorCode;
        return locked;
    }
    /// Ends a battle with the result from the attacker's client, which the server must confirm.
    static void sendResult(Visitor& attacker, const Played& played)
    {
        // The request holds what the client sends, and attackerWins is the winner that the client
        // calculated. The last check therefore compares the server's verdict with the client's.
        const auto result = attacker.call(played.result);
        EXPECT_TRUE(result.Success) << result.ErrorCode;
        EXPECT_EQ(result.attackerWins, played.attackerWins);
    }

    // Stays 0 until beginCityAttack() chooses a city. The helpers below look up the city by this
    // ID and dereference the answer without a check.
    int64_t attackedCity = 0;
    Citizen* target = nullptr;  // a simulated citizen who lives there
    /// Lets Anna attack that citizen in a city where Bruno has a home and a legion. Returns the citizen's slot.
    ShardResources beginCityAttack()
    {
        attackedCity = findForeignCity(world);
        City& city = *world.visit(attackedCity);
        target = world.citizens.find(world.places.at(attackedCity).residents.front().userID);
        // Bruno needs a home in the attacked city, because later he fights there as one of its
        // defenders, with his own legion or with the city watch.
        addHome(bruno, attackedCity, findFreePlot(city.shard));
        bruno.citizen().coinBase = 100'000;
        anna.citizen().imperialPointsBase = bruno.citizen().imperialPointsBase = 1000;
        raidForWood(anna, attackedCity, *target);
        return *city.shard.getUserShardResources(target->userID);
    }
    // Looks up the forum anew at each call, so a test sees its present state, for example whether
    // it is still locked. The target must still live in the city, as the pointer is dereferenced
    // unchecked.
    Building targetsForum()
    {
        const Shard& shard = world.city(attackedCity)->shard;
        return *shard.getUserForum(target->userID);
    }
    /// Anna and the defenders of the attacked city attack in turns.
    void endAnnasTurn(ShardResources targetsSlot)
    {
        // Moves the end of Anna's turn to the present tick, so the defenders needn't wait for it.
        // The slot is passed by value, so this works only because a ShardResources refers to the
        // city's data instead of holding its own copy.
        targetsSlot.set_SR5_Under_Attack_Attackable_Timeout(world.city(attackedCity)->shard.gameTick());
    }
    /// Lets Bruno attack Anna's legion in the attacked city.
    LockBattle_ReturnData attackAnnasLegion(ShardResources targetsSlot)
    {
        // The order matters: the turn has to pass to the defenders and Bruno's legion has to be
        // led to Anna's marker before the lock is requested.
        endAnnasTurn(targetsSlot);
        Shard& shard = world.city(attackedCity)->shard;
        const EPtr annasMarker = markerOf(anna);
        leadIn(bruno.citizen(), legionOf(bruno), shard, tileOf(annasMarker), shard.findPlayer(bruno.userID));
        // From here on the legion belongs to the attacked city, and it stays so for the rest of
        // the test.
        legionOf(bruno).homeShard = attackedCity;
        const auto locked = lock(bruno, attackedCity, tileOf(annasMarker), kLegionOnTile);
        EXPECT_TRUE(locked.Success) << locked.ErrorCode;
        return locked;
    }
};

TEST_F(BegunBattlesTest, laterChangesDontAffectTheResult)
{
    // Each change is made after the client has calculated its result and before the server
    // confirms it. If the server used the attacker's present state instead of the state at the
    // lock, its verdict or its replay could differ from the client's.
    const struct {
        const char* reason;
        std::function<void(Citizen&)> change;
    } cases[] = {
        {"the attacker has lost troops",
         [](Citizen& citizen) { (*citizen.legions.front().formations)[0].currentOccupancy = 1; }},
        {"a research has ended", [](Citizen& citizen) { grantResearch(citizen, Researches::Troop_Rabble, 40); }},
        {"the guide's lesson has changed",
         [](Citizen& citizen) { citizen.tutorialState = TutorialStates::Fight_Battle; }},
        {"a card has expired", [](Citizen& citizen) { citizen.accountCards.clear(); }},
        {"the attacker's coins are spent", [](Citizen& citizen) { citizen.coinBase = 0; }},
        {"the attacker's imperial points were taken",
         [](Citizen& citizen) { citizen.imperialPointsBase = citizen.imperialPointsOverflow = 0; }},
    };
    // All cases share one world, so each round first restores what earlier rounds have used up or
    // changed. The research isn't taken back: the rounds after it begin with it, which does no
    // harm, as a battle is compared only with its own replay.
    for (const auto& [reason, change] : cases) {
        SCOPED_TRACE(reason);
        Citizen& attacker = anna.citizen();
        attacker.coinBase = attacker.imperialPointsBase = 1000;
        attacker.tutorialState = TutorialStates::NotActive;
        attacker.accountCards.push_back(
            {.cardType = Cards::Attack_Cost_Reduction_Level_1, .endTime = world.now() + 24h});
        // Replaces the losses of the previous battle and also undoes the first case, which leaves
        // a single soldier in a cohort.
        for (Cohort_FormationSetup& cohort : *attacker.legions.front().formations)
            cohort.currentOccupancy = cohort.softCap;
        // Without this the legion would still be resting from the previous round, and the next
        // lock could be refused.
        attacker.legions.front().battleAttackCooldown = {};
        legionOf(bruno).fortHealthPercent = 100;
        legionOf(bruno).legionFortPlans.reset();
        standBeforeDisputedPlace();
        // The battle is locked and played before the change, so the client's state hash belongs to
        // the unchanged attacker.
        const auto played = play(attackBrunosLegion());
        change(attacker);
        sendResult(anna, played);
        const auto report = newestBattleReport(anna);
        ASSERT_TRUE(report);
        // Rebuilds the battle from the stored report alone and fights it again. Equal hashes show
        // that the report has kept the setup from the beginning of the battle, and not only that
        // the same side wins.
        const auto replay = ::fight(*battle::setupFromReport(*report, world.settings()));
        EXPECT_EQ(replay->stateHash(), played.stateHash) << "the replay ends like the battle in the client";
        // One case sets the coins to 0 after the lock. A price that was taken only at the end
        // would make them negative.
        EXPECT_GE(attacker.coinBase, 0);
        EXPECT_GT(report->DenariiBattleCost, 0) << "the price was set aside when the battle began";
        EXPECT_FALSE(isLockedInBattle(legionOf(bruno), world.now())) << "the defender is no longer locked";
    }
}

TEST_F(BegunBattlesTest, aLegionRestsAfterADefeatOnTheEmpireMap)
{
    constexpr int kIsResting = toInt(ERROR_CODE_PRE_BATTLE__IN_ATTACK_COOLDOWN);
    standBeforeDisputedPlace();
    attackBrunosLegion();
    // Ends the battle without a result from the client. That counts as a defeat of Anna, the
    // attacker, and starts her legion's rest.
    endUnfoughtBattle(world, anna.citizen());
    EXPECT_EQ(lockLegion(anna, disputedPlace, bruno).ErrorCode, kIsResting);

    // The argument is evaluated first: Anna's attack on the city begins, and then Bruno attacks
    // her legion there. Her rest from the empire map still applies, so her counterattack is
    // refused with the same code as before.
    attackAnnasLegion(beginCityAttack());
    EXPECT_EQ(lock(anna, attackedCity, tileOf(markerOf(bruno)), kLegionOnTile).ErrorCode, kIsResting)
        << "she can't strike back in a city either";
}

TEST_F(BegunBattlesTest, continueAfterAnAbsenceOfTheServer)
{
    standBeforeDisputedPlace();
    const auto played = play(attackBrunosLegion());
    // A lock lasts less than an hour, so after eight hours it would have run out long ago if the
    // absence counted. It must still hold, and the result that was played before the absence must
    // still be accepted.
    skipTime(world, 8h);
    EXPECT_TRUE(isLockedInBattle(legionOf(bruno), world.now())) << "Bruno's legion is still locked";
    sendResult(anna, played);
    EXPECT_FALSE(isLockedInBattle(legionOf(bruno), world.now()));
}

TEST_F(BegunBattlesTest, anAttackedLegionStaysUntilTheBattleIsOver)
{
    ShardResources targetsSlot = beginCityAttack();
    // The roles are reversed here: Bruno is the attacker and Anna's legion the target, so it is
    // Bruno who later sends the result.
    const auto played = play(attackAnnasLegion(targetsSlot));

    // A refused call replaces Anna's record, so no reference to the legion is kept.
    const auto annasLegion = [this]() -> const Legion& { return legionOf(anna); };
    SetEntityUnitTargetParams order{.thisShardID = attackedCity, .thisEntityID = annasLegion().currentShardEntityID};
    constexpr int kAnotherTile = 40;
    // Two of the values are special orders and the third is an ordinary tile. Every one of them
    // would take the legion away from the battle, so all get the same refusal.
    for (const int tile : {SetEntityUnitTarget::kGoHome, SetEntityUnitTarget::kLeaveMap, kAnotherTile}) {
        order.atX = order.atY = tile;
        EXPECT_EQ(anna.call(order).ErrorCode, toInt(ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE))
            << tile;
    }
    // The next three calls would change the troops or the defences of a legion that is under
    // attack. Each kind of request has its own error code for this.
    const ApplyFormationsParams refill{.legionID = annasLegion().legionID};
    EXPECT_EQ(anna.call(refill).ErrorCode, toInt(ERROR_CODE_APPLY_FORMATIONS__UNDER_FIRE));
    const ApplyMasterLegionSetupParams plan{.legionID = annasLegion().legionID};
    EXPECT_EQ(anna.call(plan).ErrorCode, toInt(ERROR_CODE_SET_BUILDING_TO_MASTER_SETUP__CANT_CHANGE_DAMAGED));
    const RepairLegionDefenseSetupParams repair{.legionID = annasLegion().legionID};
    EXPECT_EQ(anna.call(repair).ErrorCode, toInt(ERROR_CODE_REPAIR_DEFENSE_SETUP__IN_COOLDOWN));

    // Lets both the time of the whole attack and Anna's turn run out. Either could send the legion
    // home at the next tick, but the open battle has to hold it back.
    anna.citizen().cityAttacks.front().ends = world.now();
    targetsSlot.set_SR5_Under_Attack_Timeout(world.city(attackedCity)->shard.gameTick());
    tick(world, 30s);
    EXPECT_EQ(annasLegion().currentShard, attackedCity) << "a fight that has begun is finished first";
    const PreBattleParams preview{.thisShardID = attackedCity, .legionID = annasLegion().legionID};
    EXPECT_EQ(anna.call(preview).ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__INVALID_TARGET)) << "no new battle begins";
    sendResult(bruno, played);
    // Only after the result, and once the time to finish has passed as well, does the legion leave
    // the city.
    tick(world, kTimeToFinish + 10s);
    EXPECT_FALSE(isInCity(annasLegion()));
    EXPECT_FALSE(isLockedInBattle(annasLegion(), world.now()));
}

/// The city's guard has attacked the legion and was then beaten itself, but the battle that it began isn't over yet.
TEST_F(BegunBattlesTest, aLegionInABattleBeforeACityCantBeginAnAttackOnIt)
{
    beginCityAttack();
    // The legion has to be outside the city again, because this test is about a new attack on it.
    // The target is then weakened, so that the refusal below doesn't come from a strong defence.
    endCityAttack(world, anna.citizen(), legionOf(anna));
    weaken(*target, attackedCity);
    standBefore(bruno, attackedCity, /*hostile=*/false);
    ASSERT_TRUE(lockLegion(bruno, attackedCity, anna).Success);
    // Makes Bruno's legion a beaten one without ending the battle that it began. Anna's legion
    // therefore remains locked, and that is why her attack is refused.
    legionOf(bruno).fortHealthPercent = 0;
    EXPECT_EQ(attackCity(anna, attackedCity, target->userID, kPillageWood).ErrorCode,
              toInt(ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE));
}

TEST_F(BegunBattlesTest, aBattleDoesntHitASuburbsNextOwner)
{
    beginCityAttack();
    const int plot = targetsForum().buildingID;  // a forum has the number of its plot
    // The lock is taken while the first owner still lives there. It refers to a building whose
    // number will soon belong to somebody else.
    const LockBattle_ReturnData locked = lockBuilding(anna, targetsForum());
    ASSERT_TRUE(locked.Success);
    loseCity(world, *target, kFirstHome, CityLostReasons::Evicted);
    Visitor clara(world);
    clara.join("Clara");
    // Clara gets the same plot, so her forum has the number of the one that was attacked. A server
    // that compared only this number would take her for the target.
    addHome(clara, attackedCity, plot);
    auto slot = *world.city(attackedCity)->shard.getUserShardResources(clara.userID);
    // A known amount of wood shows whether anything was pillaged: it must still be 400 after the
    // refused result.
    slot.setCommodity(Commodities::Wood, 400);
    EXPECT_FALSE(fight(anna, locked).Success);
    EXPECT_EQ(slot.getCommodity(Commodities::Wood), 400);
}

TEST_F(BegunBattlesTest, theCityWatchDrivesOffAnAttacker)
{
    // The watch fights for the defenders, so Anna's turn has to end first. Her troops are then
    // decimated and the watch is upgraded, which makes its victory certain enough to be expected
    // below.
    endAnnasTurn(beginCityAttack());
    Shard& shard = world.city(attackedCity)->shard;
    decimate(anna.citizen());
    upgradeWatch(shard, /*rank=*/10);
    // The tile is kept because Anna's legions vanish for a while, and both attacks must aim at the
    // same place.
    const IPoint annasTile = tileOf(markerOf(anna));
    const auto attackWithWatch = [&] {
        return lockWith(kCityWatchLegionID, bruno, attackedCity, annasTile, kLegionOnTile);
    };

    // A battle that ends because its target has vanished doesn't count: the watch can attack again at once.
    const std::vector<Legion> annasLegions = anna.citizen().legions;
    ASSERT_TRUE(attackWithWatch().Success);
    anna.citizen().legions.clear();
    endUnfoughtBattle(world, bruno.citizen());
    anna.citizen().legions = annasLegions;
    const auto locked = attackWithWatch();
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;

    // This time the battle is fought to its end. The victory of the watch must end Anna's attack
    // on the city and also remove her legion from it.
    const auto fought = fight(bruno, locked);
    ASSERT_TRUE(fought.Success) << fought.ErrorCode;
    EXPECT_TRUE(fought.attackerWins);
    EXPECT_FALSE(isAttackingCity(legionOf(anna)));
    EXPECT_FALSE(isInCity(legionOf(anna)));
}

/// The battle is called off: the attacker gets the price back, and the forum isn't destroyed.
TEST_F(BegunBattlesTest, theLossOfTheAttackersHomeEndsTheBattleForAForum)
{
    beginCityAttack();
    const LockBattle_ReturnData locked = lockBuilding(anna, targetsForum());
    EXPECT_TRUE(isLockedInBattle(targetsForum()));
    // It is Anna's own home that is lost, not the target's. The attacked forum still exists, so it
    // can be checked that its lock was removed.
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Captured);
    EXPECT_EQ(anna.citizen().coinBase, 100'000);
    EXPECT_FALSE(isLockedInBattle(targetsForum())) << "its owner can repair it";
    EXPECT_FALSE(isLockedInBattle(legionOf(anna), world.now()));
    // The client may not know yet that the battle was called off and can still send its result.
    // The answer must be a refusal that leaves the forum standing.
    EXPECT_EQ(fight(anna, locked).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__NO_TARGET));
    EXPECT_FALSE(targetsForum().B1_FortDestroyed());
}

TEST_F(BegunBattlesTest, aLegionWhoseTargetHasGoneIsFreeAlsoAfterAnAbsenceOfTheServer)
{
    beginCityAttack();
    lockBuilding(anna, targetsForum());
    // The long absence must not end the lock by itself. Only the target's loss of the city may do
    // so, and then at once, without another tick.
    skipTime(world, 8h);
    EXPECT_TRUE(isLockedInBattle(legionOf(anna), world.now()));
    loseCity(world, *target, kFirstHome, CityLostReasons::Evicted);
    EXPECT_FALSE(isLockedInBattle(legionOf(anna), world.now()));
}

/// An attack of the city watch costs nothing, so its defeat doesn't raise the price of Bruno's next attack.
TEST_F(BegunBattlesTest, defeatsOfTheCityWatchDontCount)
{
    const ShardResources targetsSlot = beginCityAttack();
    endAnnasTurn(targetsSlot);
    const auto locked = lockWith(kCityWatchLegionID, bruno, attackedCity, tileOf(markerOf(anna)), kLegionOnTile);
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;
    // For an ordinary legion this would count as a defeat. The next lock reports the number of
    // defeats, and it must still be 0 after the battle of the watch.
    endUnfoughtBattle(world, bruno.citizen());
    EXPECT_EQ(attackAnnasLegion(targetsSlot).defeatCount, 0);
}

TEST_F(BegunBattlesTest, anAttackWithoutAVictoryIsReportedWhenItsTimeIsUp)
{
    beginCityAttack();
    // Sets the end to the present, so that the next tick finds the attack expired before Anna has
    // won any battle.
    anna.citizen().cityAttacks.front().ends = world.now();
    world.tick();
    EXPECT_EQ(newestReport(world, anna.userID).reportType, typeOf(MoreReportTypes::CityAttack_TimeIsUp));
}

TEST_F(BegunBattlesTest, inAFasterWorldTheAttackersTurnStillOutlastsABattle)
{
    DateTime machineNow = world.machineNow();
    // Passes on the machine's time second by second, because one large step would be taken for a
    // sleep of the machine. At speed 20 a real second is 20 seconds in the world, so the three
    // minutes below are 180 steps and one hour of the world's time.
    const auto passRealTime = [&](std::chrono::seconds time) {
        for (; time > 0s; time -= 1s) {
            machineNow += 1s;
            world.keepUp(machineNow, /*speed=*/20);
        }
    };
    // The attack should begin in a world that already runs at the higher speed.
    passRealTime(1s);
    beginCityAttack();
    lockBuilding(anna, targetsForum());
    constexpr auto kLengthOfBattle = 3min;
    passRealTime(kLengthOfBattle);
    EXPECT_FALSE(isOtherSidesTurn(world.city(attackedCity)->shard, legionOf(anna), nullptr)) << "Anna can attack again";
    EXPECT_TRUE(isLockedInBattle(targetsForum())) << "nobody else can attack it";
}

TEST_F(BegunBattlesTest, aSleepingMachineEndsNoBattle)
{
    standBeforeDisputedPlace();
    const auto played = play(attackBrunosLegion());
    // Read after the lock, so the price is already paid. If the sleep ended the battle as an
    // abandoned one, a part of the price would come back and the coins would differ.
    const double coins = anna.citizen().coinBase;
    // The machine's clock jumps by an hour in a single call, which is how a sleep looks to the
    // world. The world must not treat that hour as time in which the client could have answered.
    world.keepUp(world.machineNow() + 1h);
    EXPECT_EQ(anna.citizen().coinBase, coins);
    EXPECT_TRUE(isLockedInBattle(legionOf(bruno), world.now())) << "Bruno's legion is locked as before";
    sendResult(anna, played);

    // Anna's legion is free for this only because the result of the first battle was sent before.
    const ShardResources targetsSlot = beginCityAttack();
    world.keepUp(world.machineNow() + 2h);
    EXPECT_EQ(legionOf(anna).currentShard, attackedCity) << "the attack on the city goes on, too";
    EXPECT_GT(targetsSlot.SR5_Under_Attack_Timeout(), world.city(attackedCity)->shard.gameTick());
}

TEST_F(BegunBattlesTest, barbariansDontGoHomeDuringTheirBattle)
{
    ClientInvasionData& army = addInvasion(/*strength=*/3);
    army.InvasionMarker = kNoInvasionMarker;
    army.EndDate = world.now() - 10h;  // the army arrived long ago
    standBefore(anna, army.DestShard, /*hostile=*/false);
    const auto locked = lock(anna, army.DestShard, {kInvasionTargetX, army.InvasionID});
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;
    // By its date the army should have left already, and the machine now sleeps for another 20
    // hours. The open battle must keep the army until the result arrives, and the report must
    // still show its strength of 3.
    world.keepUp(world.machineNow() + 20h);
    ASSERT_TRUE(fight(anna, locked).Success);
    EXPECT_EQ(newestBattleReport(anna)->barbLevel, 3) << "the army that was there when the machine fell asleep";
}

TEST_F(BegunBattlesTest, aRefusedAttackTellsUntilWhenTheInvasionIsLocked)
{
    ClientInvasionData& invasion = addInvasion(/*strength=*/1);
    // Both have to stand before the place. Otherwise Bruno's request could be refused because of
    // his position and not because of Anna's lock.
    for (Visitor* attacker : {&anna, &bruno}) standBefore(*attacker, invasion.DestShard, /*hostile=*/false);
    ASSERT_TRUE(lock(anna, invasion.DestShard, {kInvasionTargetX, kInvasionID}).Success);
    // Only a preview is requested, not a lock. Even when it is refused, the answer has to name the
    // invasion and the end of the lock, so that the client can show them.
    const auto refused = bruno.call(PreBattleParams{.thisShardID = invasion.DestShard,
                                                    .legionID = legionOf(bruno).legionID,
                                                    .targetX = kInvasionTargetX,
                                                    .targetY = kInvasionID});
    EXPECT_EQ(refused.ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    EXPECT_EQ(refused.mapX, kInvasionTargetX);
    EXPECT_EQ(refused.invasionID, kInvasionID);
    EXPECT_GT(refused.lockedEndTime, world.now());
}

/// A player who locks the same barbarians again within an hour no longer keeps others away from them.
TEST_F(BegunBattlesTest, barbariansCantBeKeptFromOthersForEver)
{
    ClientInvasionData& army = addInvasion(/*strength=*/1);
    const int64_t place = army.DestShard;
    const Building camp = wakeCamp(anna);
    // The same rule is tested for a camp in the city and for an invasion on the empire map, so the
    // loop below only needs to know how to begin each attack.
    const std::function<LockBattle_ReturnData(Visitor&)> attacks[] = {
        [&](Visitor& attacker) { return lock(attacker, shardID, tileOf(camp), kBuildingOnTile); },
        [&](Visitor& attacker) {
            return lock(attacker, place, {kInvasionTargetX, kInvasionID});
        },
    };
    for (Visitor* attacker : {&anna, &bruno}) {
        lockCamp(*attacker, camp);  // finds a tile from which the camp can be attacked
        endUnfoughtBattle(world, attacker->citizen());
        // Forgets the locks that were needed to find a tile. Otherwise Anna's first attack in the
        // loop would already count as a repeated one and wouldn't keep Bruno away.
        attacker->citizen().heldEnemies.clear();
    }
    for (const auto& attack : attacks) {
        anna.citizen().coinBase = bruno.citizen().coinBase = 10'000;
        ASSERT_TRUE(attack(anna).Success);
        EXPECT_EQ(attack(bruno).ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
        // Lets Anna's first lock run out without a result. Her next lock comes within the hour and
        // is therefore the one that no longer excludes others.
        tick(world, kTimeOfALock + 10s);
        EXPECT_FALSE(anna.citizen().battleLock);
        EXPECT_TRUE(attack(anna).Success) << "an interrupted attacker can begin again at once";
        EXPECT_FALSE(isLockedInBattle(legionOf(anna), world.now()))
            << "this battle locks nobody, so others can attack Anna's legion";
        const auto locked = attack(bruno);
        ASSERT_TRUE(locked.Success) << locked.ErrorCode;
        // Ends Anna's second battle while Bruno's is open. His lock is his first, so it does
        // exclude others, and her third attempt must be refused.
        endUnfoughtBattle(world, anna.citizen());
        EXPECT_EQ(attack(anna).ErrorCode, toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
        const auto result = fight(bruno, locked);
        EXPECT_TRUE(result.Success) << result.ErrorCode;
        // The next attack is on the invasion. The legions must stand before the place for it.
        for (Visitor* attacker : {&anna, &bruno}) standBefore(*attacker, place, /*hostile=*/false);
    }
}

TEST_F(BegunBattlesTest, anEvictionWaitsForTheEndOfABattle)
{
    const auto played = play(lockCamp(anna, wakeCamp(anna)));
    PlayerCityData& suburb = anna.citizen().cityData[0];
    // The eviction is due at once, but Anna's battle for the camp is still open. The tick must
    // leave her home alone, or the result sent afterwards would have no target.
    suburb.evictionNoticeReason = EvictionReasons::Inactivity;
    suburb.evictionNoticeTime = world.now();
    tick(world, 30s);
    sendResult(anna, played);
    const Building camp = wakeCamp(bruno);
    EXPECT_EQ(lock(anna, shardID, tileOf(camp), kBuildingOnTile).ErrorCode,
              toInt(ERROR_CODE_SET_ENTITY_UNIT_TARGET__NOT_CURRENTLY_AVAILABLE))
        << "otherwise the eviction would wait for ever";
    tick(world, kTimeToFinish + 10s);
    EXPECT_FALSE(world.places.livesIn(anna.userID, shardID));
}

TEST_F(BegunBattlesTest, aMoveWaitsForTheEndOfABattle)
{
    const auto played = play(lockCamp(anna, wakeCamp(anna)));
    const MoveShardsParams move{.oldShardID = shardID, .preAllocate = true};
    // The move is refused while the battle is open, and the refusal must not harm the battle: its
    // result is still accepted afterwards.
    EXPECT_EQ(anna.call(move).ErrorCode, toInt(ERROR_CODE_ADD_USER_TO_SHARD__CITY_UNDERATTACK_BY_USERS));
    sendResult(anna, played);
}

TEST_F(BegunBattlesTest, aBattleEndsWhenItsTargetGoes)
{
    const double coins = bruno.citizen().coinBase = 1000;
    const auto played = play(lockCamp(bruno, wakeCamp(anna)));
    // Makes sure that the lock did cost something. Without a price the check of the refund would
    // pass even if nothing was returned.
    ASSERT_LT(bruno.citizen().coinBase, coins);
    // The camp belongs to Anna's suburb and disappears with it, so Bruno loses his target through
    // no action of his own.
    loseCity(world, anna.citizen(), kFirstHome, CityLostReasons::Evicted);
    EXPECT_EQ(bruno.citizen().coinBase, coins) << "the price is returned at once";
    EXPECT_EQ(bruno.call(played.result).ErrorCode, toInt(ERROR_CODE_DO_BATTLE__NO_TARGET));
}

TEST_F(BegunBattlesTest, aNeighboursVictoryEndsTheBattleForTheSameCamp)
{
    const Building camp = wakeCamp(anna);
    // This first lock is only there to be given up. It makes Anna's next one a repeated lock,
    // which lets Bruno fight for the same camp at the same time.
    lockCamp(anna, camp);
    endUnfoughtBattle(world, anna.citizen());
    const double coins = anna.citizen().coinBase = bruno.citizen().coinBase = 10'000;
    const auto played = play(lockCamp(anna, camp));  // locked again within an hour, so others can attack, too
    ASSERT_LT(anna.citizen().coinBase, coins);
    // Bruno's victory removes the camp while Anna's battle for it is still open. Her price must
    // come back before she sends anything, and her late result is then refused.
    ASSERT_TRUE(fight(bruno, lockCamp(bruno, camp)).attackerWins);
    EXPECT_EQ(anna.citizen().coinBase, coins) << "the price is returned at once";
    const auto refused = anna.call(played.result);
    EXPECT_EQ(refused.ErrorCode, toInt(ERROR_CODE_DO_BATTLE__NO_TARGET));
    EXPECT_TRUE(refused.currencyChanges) << "the client asks for its balances";
}

/// After an absence the server answers at once. Cities are simulated later, also those with an open battle.
TEST_F(BegunBattlesTest, aCampIsLockedAgainWhenItsCityAwakes)
{
    tick(world, 6min);  // lets the city welcome both players now, as a later welcome would wake it
    const Building camp = wakeCamp(anna);
    lockCamp(anna, camp);
    // Makes the world postpone the simulation of its cities, so the city still sleeps right after
    // the absence. Once the steps are finished, the camp must be locked again because of Anna's
    // battle, which is still open.
    world.worlds.worksInSteps = true;
    skipTime(world, 10h);
    EXPECT_FALSE(world.cities.findAwake(shardID));
    finishSteps(world.worlds);
    EXPECT_TRUE(isLockedInBattle(*city().getBuildingPtr(camp.buildingID)));
}

TEST_F(BegunBattlesTest, anAbandonedBattleIsLostAndUnlocksTheCamp)
{
    const Building camp = wakeCamp(anna);
    const double coins = anna.citizen().coinBase = 1000;
    anna.call(ConfirmBattleParams{.attackerUID = lockCamp(anna, camp).attackerUID});
    EXPECT_LT(anna.citizen().coinBase, coins);
    // Adds an attack whose time is already up. It must outlast the open battle and disappear only
    // after it, like the legion's stay in an attacked city.
    anna.citizen().cityAttacks.push_back({.legionID = legionOf(anna).legionID, .ends = world.now()});
    tick(world, 30s);
    EXPECT_FALSE(anna.citizen().cityAttacks.empty()) << "a fight that has begun is finished first";
    tick(world, kTimeOfALock + kTimeToFinish + 10s);
    EXPECT_TRUE(anna.citizen().cityAttacks.empty()) << "the attack ends after the battle";
    EXPECT_FALSE(anna.citizen().battleLock);
    // The lock took more than this, and a part has been returned. What remains is the price of an
    // attack on a camp without cards, so an abandoned battle isn't free.
    EXPECT_EQ(coins - anna.citizen().coinBase, GetBattleCost(anna.citizen().rank, {}, BattleCostTypes::BarbHut, 0));
    EXPECT_TRUE(anna.citizen().haveBalancesChanged)
        << "the client asks for its balances, as a part of the price is back";
    const auto report = newestBattleReport(anna);
    ASSERT_TRUE(report);
    EXPECT_EQ(report->reportType, ReportTypes::Battle_Lose_Attack_Vs_BarbarianHut);
    // The battle was never fought in the client, so the report of the defeat has no tactical
    // actions to show.
    EXPECT_TRUE(report->tacticals.empty());

    // Bruno attacks the same camp while Anna has to wait. After the victory Anna's record of the camp's army is
    // deleted.
    ASSERT_EQ(anna.citizen().campArmies.size(), 1u);
    const auto locked = lockCamp(bruno, camp);
    EXPECT_EQ(lock(anna, shardID, tileOf(camp), kBuildingOnTile).ErrorCode,
              toInt(ERROR_CODE_PRE_BATTLE__TARGET_ALREADY_UNDER_ATTACK));
    const auto result = fight(bruno, locked);
    ASSERT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    EXPECT_TRUE(anna.citizen().campArmies.empty());
}

TEST_F(BegunBattlesTest, aLessonIsFreeAndHasNoTimeLimit)
{
    Citizen& attacker = anna.citizen();
    attacker.tutorialState = TutorialStates::NotActive;
    attacker.tutorialSectionsActivated = 0;
    TutorialActionParams lessons{.tutorialAction = TutorialActions::Start_Fight};
    ASSERT_TRUE(anna.call(lessons).Success);
    constexpr IPoint kNowhere{0, 0};
    // Gives {0, 0} when the guide has no barbarians. The test can thus compare tiles to see that
    // they exist, that they stay after the lessons are quit, and that they are gone after the
    // victory.
    const auto findBarbarians = [&] {
        const auto barbarians = getGuidesBarbarians(city(), city().findForumXYForUserID(anna.userID));
        return barbarians ? tileOf(*barbarians) : kNowhere;
    };
    const IPoint barbarians = findBarbarians();
    ASSERT_NE(barbarians, kNowhere);
    const double coins = attacker.coinBase;
    ASSERT_TRUE(lock(anna, shardID, barbarians, kLegionOnTile).Success);
    tick(world, 1000s);
    EXPECT_TRUE(attacker.battleLock) << "a lesson has no time limit";
    // The first lock is still open. For an ordinary battle a second lock would be refused, but in
    // a lesson the client may begin again, and no coins may be taken for it.
    ASSERT_TRUE(lock(anna, shardID, barbarians, kLegionOnTile).Success) << "after a restart of the client";
    EXPECT_EQ(attacker.coinBase, coins);
    EXPECT_FALSE(newestBattleReport(anna));

    lessons.tutorialAction = TutorialActions::QuitTutorial;
    ASSERT_TRUE(anna.call(lessons).Success);
    EXPECT_EQ(findBarbarians(), barbarians);
    // After another restart of the client, without the guide.
    const auto locked = lock(anna, shardID, barbarians, kLegionOnTile);
    ASSERT_TRUE(locked.Success) << locked.ErrorCode;
    // Since the tutorial was quit, the same barbarians are now fought in an ordinary battle, which
    // must still be possible and can be won.
    EXPECT_FALSE(locked.ftueBattle);
    const auto result = fight(anna, locked);
    EXPECT_TRUE(result.Success && result.attackerWins) << result.ErrorCode;
    EXPECT_EQ(findBarbarians(), kNowhere);
}

TEST_F(BegunBattlesTest, anOpenLessonDoesntUnlockAnotherPlayersEnemy)
{
    const Building camp = wakeCamp(anna);
    anna.citizen().tutorialState = TutorialStates::Fight_Battle_Hut;
    lockCamp(anna, camp);
    // Anna's lesson stays open beyond this time, but the camp is no longer reserved for her, so
    // Bruno can lock it.
    tick(world, kTimeOfALock + 10s);
    lockCamp(bruno, camp);
    // Ending Anna's lesson must remove only her own claim. The camp has to remain locked for
    // Bruno.
    endUnfoughtBattle(world, anna.citizen());
    EXPECT_TRUE(isLockedInBattle(*city().getBuildingPtr(camp.buildingID)));
}

TEST_F(BegunBattlesTest, aLessonsCampFallsEvenAfterADefeat)
{
    Citizen& loser = anna.citizen();
    const Building hut = wakeCamp(anna);
    // Weakens the legion so that the battle is really lost. The hut must then fall because of the
    // lesson and not because of a victory.
    decimate(loser);
    loser.tutorialState = TutorialStates::Fight_Battle_Hut;
    const auto result = fight(anna, lockCamp(anna, hut));
    ASSERT_TRUE(result.Success && !result.attackerWins) << result.ErrorCode;
    EXPECT_EQ(result.defeatedBuildingID, hut.buildingID);
    EXPECT_FALSE(city().getBuildingPtr(hut.buildingID)->exists());
    EXPECT_EQ(result.coinReward, 0) << "a lesson's prize comes from the guide";
    EXPECT_TRUE(loser.campArmies.empty());
}

/// A lesson costs nothing and can be repeated without end, which would be unfair to an attacked player.
TEST_F(BegunBattlesTest, aBattleAgainstAnotherPlayerIsNeverALesson)
{
    anna.citizen().tutorialState = TutorialStates::Fight_Battle;
    anna.citizen().coinBase = anna.citizen().imperialPointsBase = 1000;
    standBeforeDisputedPlace();
    EXPECT_FALSE(attackBrunosLegion().ftueBattle);
    EXPECT_FALSE(lockLegion(anna, disputedPlace, bruno).Success) << "only a lesson can be begun again";
    // The time limit applies here although the tutorial is active, as the battle isn't a lesson.
    // When it runs out, Bruno's legion is free and Anna has lost.
    tick(world, kTimeOfALock + 10s);
    EXPECT_FALSE(isLockedInBattle(legionOf(bruno), world.now()));
    EXPECT_FALSE(lockLegion(anna, disputedPlace, bruno).Success) << "after a defeat the legion has to wait";
}

TEST_F(BegunBattlesTest, dropsBattlesBegunByEarlierVersions)
{
    Citizen earlier;
    // The adjacent literals form one JSON text. A lock in this form must still be readable, so
    // that the rest of the citizen isn't lost with it.
    ASSERT_TRUE(readStored(R"({"form":1,"userID":7,"battleLock":{"number":5,"shardID":3,"defenderID":17,"legionID":9,)"
                           R"("targetX":4,"points":3,"army":"AAAA","defenderCards":[1380]}})",
                           earlier));
    ASSERT_TRUE(earlier.battleLock);
    anna.citizen().battleLock = earlier.battleLock;
    const double coins = anna.citizen().coinBase;
    // An old lock is dropped without any settlement: no coins move and no report is written. Anna
    // can then lock a camp as usual.
    endUnfoughtBattle(world, anna.citizen());
    EXPECT_EQ(anna.citizen().coinBase, coins);
    lockCamp(anna, wakeCamp(anna));
    EXPECT_FALSE(newestBattleReport(anna));
}

}
