/*
 * Runs whole battles without a display and checks how they start, proceed and end. A BattleSetup
 * comes from a recorded JSON file or from firstBattle(), and setUpBattle() turns it into a battle
 * or an error text. Inputs reach the battle either in advance through `setup.tacticals` or while
 * it runs through addClientSideEvent(), which may refuse or adjust them. The tests then call
 * update() once per tick and compare the state hash, the counted survivors or the winner. The
 * rules must be deterministic, since a replay has to end in the same state as the battle it
 * repeats.
 */
#include "base/Files.h"
#include "base/tests/Speed.h"
#include "battle/Battle.h"
#include "battle/forts/FortItems.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/Legions.h"
#include "model/rules/TacticalPowers.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <sstream>

namespace battle {

using enum eTacticalPowers;

namespace {

// The path is relative, so the tests have to run in the directory that contains `tests`.
BattleSetup recording(const std::string& name)
{
    // ASSERT_TRUE can't be used here, since it needs a function that returns void. After a failed
    // read the test therefore goes on with whatever the setup contains.
    BattleSetup setup;
    EXPECT_TRUE(fromJson(contentOf("tests/recordings/" + name + ".json"), setup)) << name;
    return setup;
}

/// `x` and `y` are in thousandths of a cell.
TacticalSetup input(eTacticalPowers power, int x, int y) { return {.powerType = power, .x = x, .y = y}; }

// The game tick stays at 0 during the countdown: after kShortCountdown + 250 updates it is 250.
constexpr int kShortCountdown = 10;  // ticks

/// A legion of four cohorts against the first Germanic army.
BattleSetup firstBattle()
{
    BattleSetup setup;
    constexpr int kFirstArmy = 0;  // a map ID
    constexpr int kLevel = 5;
    setup.defenders = *SBattleMapDefinitions::createShardArmy(kFirstArmy);
    setup.attackersResearch.assign(kAttackerResearches, kLevel);
    setup.countdownTicks = kShortCountdown;
    // The order matters, because `place_cohort_1` to `place_cohort_4` select these formations by
    // position. Tests rely on the archers being at index 1 and the legionaries at 0 and 3.
    for (const TroopTypes type :
         {TroopTypes::Legionary, TroopTypes::RangedArcher, TroopTypes::LightInfantry, TroopTypes::Legionary})
        fillCohort(setup.formations.emplace_back(), type);
    return setup;
}

/// These hashes have to be the same on all machines, with all compilers and options. A difference means that recorded
/// battles and those of the server don't match ours any more. After an intended change of a rule run `./dev replay
/// --hashes FILE`.
TEST(RecordedBattles, matchTheirHashes)
{
    // The order of the directory's files is unspecified, which does no harm, as each recording
    // gets a battle of its own.
    for (const auto& file : std::filesystem::directory_iterator("tests/recordings")) {
        if (file.path().extension() != ".json") continue;
        const std::string name = file.path().stem();
        const auto [battle, error] = setUpBattle(recording(name));
        ASSERT_TRUE(battle) << name << ": " << error;
        std::stringstream expected(contentOf("tests/recordings/" + name + ".hashes"));
        int tick = 0;
        int lines = 0;
        // A line consists of a decimal tick and a hexadecimal hash. `std::hex` stays set on the
        // stream, so `std::dec` is needed before each tick. Ticks have to ascend, because a battle
        // can't go back: for a smaller tick the current state would be compared.
        for (uint64_t hash = 0; expected >> std::dec >> tick >> std::hex >> hash; ++lines) {
            while (battle->gameTick() < tick && !battle->gameOver()) battle->update();
            ASSERT_EQ(battle->stateHash(), hash) << name << " differs at tick " << tick;
        }
        // With an empty list of hashes the loop above would compare nothing and the test would
        // pass.
        EXPECT_GT(lines, 1) << name;
        // Nothing advances the battle after the last hash, so that line has to be at the end of
        // the battle or later.
        EXPECT_NE(battle->gameOver(), 0) << name;
    }
}

/// The server repeats every battle, which may take at most one percent of its duration.
TEST(Speed, DISABLED_replays)
{
    // GoogleTest skips tests with the prefix DISABLED_ unless it is told to run them too.
    for (const auto& [name, seconds] : {std::pair("great-camp", 46), {"germanic-army", 55}}) {
        // Read outside of the lambda, so that parsing the JSON isn't part of the measured work.
        const BattleSetup setup = recording(name);
        // One percent of 46 s is 460 ms, which is 46 * 10.
        measure("replay " + std::to_string(seconds) + " s of battle", seconds * 10, 9, [&] {
            const auto [battle, error] = setUpBattle(setup);
            ASSERT_TRUE(battle) << error;
            while (!battle->gameOver()) battle->update();
        });
    }
}

// The live battle gets inputs during the countdown and in the middle of the fight. The replay gets
// them only through record(), so an input that is recorded with a wrong tick or position leads to
// a different hash.
TEST(Battle, replayMatchesLiveBattle)
{
    BattleSetup setup = firstBattle();
    setup.defenders.armyMapID = -1;  // open ground to the edges
    const auto [live, error] = setUpBattle(setup);
    ASSERT_TRUE(live) << error;
    EXPECT_EQ(live->addClientSideEvent(input(place_cohort_1, 12'500, 50'000))->triggerTick, 0);
    EXPECT_TRUE(live->addClientSideEvent(input(place_centurion, 20'000, 55'000)));
    // Four cohorts less the one placed. The legate isn't counted.
    EXPECT_EQ(live->numTotalCohortsToPlace(), 3);
    for (int i = 0; i < kShortCountdown + 250; ++i) live->update();
    EXPECT_EQ(live->gameTick(), 250);
    // Tick 250 is already over, so the volley takes effect in the next one.
    EXPECT_EQ(live->addClientSideEvent(input(arrowVolley, 15'000, 38'000))->triggerTick, 251);
    EXPECT_TRUE(live->addClientSideEvent(input(place_cohort_2, 62'000, 51'000)));
    // The record has to contain the corrected position, not the requested one, or the replay would
    // place the cohort elsewhere.
    EXPECT_EQ(live->tacticals().back().x, 60'000);  // moved away from the edge
    while (!live->gameOver()) live->update();

    const auto [replay, fault] = setUpBattle(live->record());
    ASSERT_TRUE(replay) << fault;
    while (!replay->gameOver()) replay->update();
    EXPECT_EQ(replay->gameTick(), live->gameTick());
    EXPECT_EQ(replay->stateHash(), live->stateHash());
}

TEST(Battle, countsSurvivors)
{
    BattleSetup setup = firstBattle();
    // Parentheses make a list of kTroopsWithDamage equal values; braces would make a list of just
    // these two numbers.
    const Bytes kAllDead(kTroopsWithDamage, kFullDamage);
    ShardArmy_Cohorts& deadFromTheStart = (*setup.defenders.cohorts)[1];
    deadFromTheStart.damage = kAllDead;
    deadFromTheStart.x = deadFromTheStart.y = kNoPosition;
    const auto [battle, error] = setUpBattle(setup);
    ASSERT_TRUE(battle) << error;
    // Only the legionaries fight. The archers and the legate stay off the map and must still
    // appear among the survivors.
    EXPECT_TRUE(battle->addClientSideEvent(input(place_cohort_1, 14'000, 49'000)));
    EXPECT_TRUE(battle->addClientSideEvent(input(place_cohort_4, 18'000, 49'000)));
    while (!battle->gameOver()) battle->update();
    EXPECT_EQ(battle->gameOver(), kAttacker);

    const auto attackers = battle->getAttackerResults();
    ASSERT_EQ(attackers.size(), 4u);
    EXPECT_EQ(attackers[0].ending, 1);    // the legate survives, since it wasn't placed
    EXPECT_EQ(attackers[1].starting, 8);  // both cohorts of legionaries
    EXPECT_EQ(attackers[2].ending, 4);    // the archers weren't placed either
    const auto defenders = battle->getDefenderResults();
    EXPECT_EQ(defenders[0].ending, 0);    // the chief
    EXPECT_EQ(defenders[1].starting, 8);  // two of three cohorts were alive at the start

    // Starts as false, so that the check below proves that the function has set it.
    bool captainAlive = false;
    // Writes the losses back into the armies that were passed to the battle, which the following
    // checks compare with the result rows.
    battle->getBattleResultsData(setup.defenders, setup.formations, captainAlive);
    EXPECT_TRUE(captainAlive);
    EXPECT_EQ(setup.formations[1].currentOccupancy, 4);
    // Both formations of legionaries share one result row, so only their sum can be compared.
    EXPECT_EQ(setup.formations[0].currentOccupancy + setup.formations[3].currentOccupancy, attackers[1].ending);
    EXPECT_EQ(*(*setup.defenders.cohorts)[0].damage, kAllDead);
    int alive = 0;
    for (const ShardArmy_Cohorts& cohort : *setup.defenders.cohorts) alive += countLiving(cohort);
    EXPECT_EQ(alive, defenders[1].ending);
}

// Inputs that are part of the setup are checked before the first tick, and one bad input refuses
// the whole battle.
TEST(Battle, refusesInvalidInputs)
{
    // Positions are in thousandths of a cell: 48'999 is just short of row 49, where
    // countsSurvivors may place its cohorts. `place_cohort_5` would need a fifth formation, but
    // firstBattle() has four.
    const struct {
        std::vector<TacticalSetup> inputs;
        const char* reason;
    } cases[] = {
        {{input(place_centurion, 20'000, 55'000), input(place_centurion, 22'000, 55'000)},
         "importAttackerLegion - the legate is placed twice"},
        {{input(place_cohort_1, 20'000, 55'000), input(place_cohort_1, 20'000, 57'000)},
         "importAttackerLegion - formation 1 is placed twice"},
        {{input(place_centurion, 20'000, 40'000)}, "importAttackerLegion - Illegal Legate placement 20000,40000"},
        {{input(place_cohort_2, 20'000, 48'999)},
         "importAttackerLegion - Illegal troop placement romanArcher 20000,48999"},
        {{input(place_cohort_5, 20'000, 55'000)}, "importAttackerLegion i >= inplay_formations.Count"},
        {{input(heal, 2'000'000'000, 0)}, "importAttackerLegion - Illegal power placement 2000000000,0"},
        {{input(retreatFromBattleDefender, 0, 0)}, "importAttackerLegion - the attacker orders the defender's retreat"},
        {{input(eTacticalPowers(70), 0, 0)}, "importAttackerLegion - unknown input 70"}};
    for (const auto& [inputs, reason] : cases) {
        BattleSetup setup = firstBattle();
        setup.tacticals = inputs;
        const auto [battle, error] = setUpBattle(setup);
        EXPECT_FALSE(battle);
        EXPECT_EQ(error, reason);
    }
}

TEST(Battle, refusesInvalidArmies)
{
    // Changes the cohort at index 1, which is why the expected messages name cohort 1.
    const auto withCohort = [](auto change) {
        BattleSetup setup = firstBattle();
        change((*setup.defenders.cohorts)[1]);
        return setup;
    };
    // Replaces the fort's buildings by a single one, with `position` as both x and y. With
    // `numLevels` 0 the list of levels is shorter than the others.
    const auto withBuilding = [](uint8_t type, uint8_t position, size_t numLevels) {
        BattleSetup setup = firstBattle();
        setup.defenders.buildings_Type = Bytes{type};
        setup.defenders.buildings_X = setup.defenders.buildings_Y = Bytes{position};
        setup.defenders.buildings_Damage = Bytes{0};
        setup.defenders.buildings_levels = Bytes(numLevels);
        return setup;
    };
    constexpr uint8_t kLastCell = 63;  // of a row or column; cohorts and towers are too wide for it
    constexpr uint8_t kUnknownTroop = 7;
    constexpr uint8_t kUnknownBuilding = 209;
    constexpr auto kTower = uint8_t(eBuildings::tower);
    constexpr uint8_t kScorpio = 6;  // some records store a building's type counted from the tower, which is 0
    const std::pair<BattleSetup, const char*> cases[] = {
        {withCohort([](auto& cohort) { cohort.type = kUnknownTroop; }), "Defending cohort 1 has an unknown troop type"},
        {withCohort([](auto& cohort) { cohort.x = kLastCell; }), "Defending cohort 1 is outside of the map"},
        {withCohort([](auto& cohort) {
             cohort.damage = Bytes{0, 0};
         }),
         "Defending cohort 1 lacks the health of its troops"},
        {withBuilding(kUnknownBuilding, 10, 1), "Building 0 has an unknown type"},
        {withBuilding(kTower, kLastCell, 1), "Building 0 is outside of the map"},
        {withBuilding(kWallItem, 10, 0), "The lists of the fort's buildings differ in length"},
        {withBuilding(kScorpio, 10, 1), ""}};
    for (const auto& [setup, reason] : cases) EXPECT_EQ(setUpBattle(setup).error, reason);
}

TEST(Battle, refusesEarlyRetreat)
{
    const auto [battle, error] = setUpBattle(firstBattle());
    ASSERT_TRUE(battle) << error;
    ASSERT_TRUE(battle->addClientSideEvent(input(place_centurion, 20'000, 55'000)));
    // 15 s after the countdown the button is half full, so retreating is blocked for 30 s.
    for (int i = 0; i < kShortCountdown + 15 * kTicksPerSecond; ++i) battle->update();
    EXPECT_EQ(battle->retreatButtonFill(), 0.5f) << "half of the time in which retreating isn't possible";
    EXPECT_FALSE(battle->addClientSideEvent(input(retreatFromBattle, 0, 0)));
    // Only the placement of the legate is listed. A refused input must not get into the record, or
    // a replay would be refused as well.
    EXPECT_EQ(battle->tacticals().size(), 1u);
}

TEST(Battle, remainingDefendersDieAfterVictory)
{
    const auto [battle, error] = setUpBattle(recording("germanic-army"));
    ASSERT_TRUE(battle) << error;
    while (!battle->gameOver()) battle->update();
    ASSERT_EQ(battle->gameOver(), kAttacker);
    // Lets the battle go on for some ticks after its end, in which the remaining defenders die.
    battle->setFollowOnMode(kFollowOnTicks);
    for (int i = 0; i < kFollowOnTicks; ++i) battle->update();
    EntityDisplay troop;
    // `troop` is filled only if updateDisplayEntity() returns true. The order of the conditions
    // keeps the test from reading what an earlier slot left there.
    for (int id = 1; id < kTroopSlots; ++id)
        EXPECT_TRUE(!battle->updateDisplayEntity(id, troop) || troop.player == kAttacker ||
                    troop.state == eStates::death)
            << id;
}

TEST(Battle, endsIfTheAttackerIsAbsent)
{
    BattleSetup setup = firstBattle();
    // Without a countdown the game tick counts from the first update, and as nothing is placed,
    // the whole time counts as inactive.
    setup.countdownTicks = 0;
    const auto [battle, error] = setUpBattle(setup);
    ASSERT_TRUE(battle) << error;
    while (battle->getInactiveTimerInSeconds() < 0) battle->update();
    EXPECT_EQ(battle->getInactiveTimerInSeconds(), 10) << "only the last ten seconds are shown";
    while (!battle->gameOver()) battle->update();
    EXPECT_EQ(battle->gameOver(), kDefender);
    EXPECT_EQ(battle->gameTick(), setup.inactivityTicks);
}

}
}
