/*
 * Feeds the battle engine random and partly broken data and checks that it either refuses a setup
 * with a reason or plays it. RandomBattle draws armies, legions and inputs from one seeded
 * generator, so a seed determines the whole run as long as the order of the draws stays the same.
 * The first test plays battles to their end and compares them with a replay of their record. The
 * second damages the stored bytes of an army before reading them back.
 */
#include "battle/Battle.h"
#include "battle/forts/FortItems.h"
#include "battle/maps/SBattleMapDefinitions.h"
#include "model/records/ArmyBytes.h"

#include <gtest/gtest.h>

#include <random>

namespace battle {
namespace {

/// Random armies, legions and inputs, some of them invalid.
class RandomBattle {
public:
    explicit RandomBattle(unsigned seed) : m_random(seed) {}

    // Includes both ends, so rarely() is true about once in 41 calls. A max of -1 would lead to a
    // remainder by zero, so callers have to rule out empty lists before they pass size() - 1.
    int upTo(int max) { return int(m_random() % unsigned(max + 1)); }
    bool rarely() { return upTo(40) == 0; }
    int32_t anyNumber() { return int32_t(m_random()); }

    BattleSetup setup()
    {
        constexpr int kHighestMapID = 2500;  // some IDs up to it have no army
        BattleSetup setup{.defenders =
                              SBattleMapDefinitions::createShardArmy(upTo(kHighestMapID)).value_or(ShardArmy_Army{})};
        // An army without cohorts gets nine, so that the changes below have something to act on.
        for (ShardArmy_Cohorts& cohort :
             setup.defenders.cohorts ? *setup.defenders.cohorts : setup.defenders.cohorts.emplace(9)) {
            for (uint8_t* byte : {&cohort.type, &cohort.level, &cohort.x, &cohort.y})
                if (rarely()) *byte = uint8_t(anyNumber());
            if (rarely()) cohort.x = cohort.y = kNoPosition;
            if (cohort.damage)
                for (uint8_t& damage : *cohort.damage) damage = uint8_t(upTo(130));
        }
        // About one list in six gets a random byte at a random place. The check for an empty list
        // has to come before upTo(), which can't take -1.
        for (const auto member : kBuildingLists)
            if (auto& list = setup.defenders.*member; list && !list->empty() && upTo(5) == 0)
                (*list)[upTo(int(list->size()) - 1)] = uint8_t(anyNumber());
        for (int i = upTo(20); i > 0; --i)
            setup.formations.push_back({.troopType = TroopTypes(upTo(14)),  // a few are unknown
                                        .currentOccupancy = rarely() ? anyNumber() : upTo(6)});
        for (int i = upTo(25); i > 0; --i) setup.attackersResearch.push_back(rarely() ? anyNumber() : upTo(60));
        // The remainder keeps the sign of the number, so cards run from -2999 to 2999.
        for (int i = upTo(5); i > 0; --i) setup.defenderCards.push_back(anyNumber() % 3000);
        setup.battleTicks = 600;
        setup.countdownTicks = 0;
        return setup;
    }

    /// The position is in thousandths of a cell, and sometimes outside of the map.
    TacticalSetup input()
    {
        constexpr int kLastInput = toInt(eTacticalPowers::place_cohort_23);  // more cohorts than a legion has here
        constexpr int kFirstY = kFirstAttackerRow * kInputUnits;             // of the legate and cohorts
        // Usual positions run from -999 to one beyond kMapEdge, which covers both borders.
        TacticalSetup input{.powerType = eTacticalPowers(rarely() ? anyNumber() : upTo(kLastInput)),
                            .x = rarely() ? anyNumber() : upTo(kMapEdge + 1000) - 999,
                            .y = rarely() ? anyNumber() : upTo(kMapEdge + 1000) - 999};
        // From place_centurion on, y is drawn again from the attackers' rows, as most placements
        // would otherwise be refused for their row. This also replaces a wild y, while x can still
        // be invalid.
        if (input.powerType >= eTacticalPowers::place_centurion) input.y = kFirstY + upTo(kMapEdge - kFirstY - 1);
        input.triggerTick = rarely() ? anyNumber() : upTo(600);
        input.data = anyNumber();
        return input;
    }

private:
    std::mt19937 m_random;
};

/// With sanitizers this finds accesses beyond the tables, without them at least endless loops. Refusals need a reason;
/// accepted battles have to end, and a replay has to lead to the same result.
TEST(Battle, survivesRandomSetups)
{
    int numFought = 0;
    for (unsigned seed = 0; seed < 400; ++seed) {
        RandomBattle random(seed);
        const auto [battle, error] = setUpBattle(random.setup());
        EXPECT_EQ(battle == nullptr, !error.empty());
        if (!battle) continue;
        ++numFought;
        // One input for every ten ticks. The loop relies on the battle ending by itself, so a
        // battle that doesn't end shows up as a test that hangs.
        while (!battle->gameOver()) {
            battle->addClientSideEvent(random.input());
            for (int i = 0; i < 10; ++i) battle->update();
        }
        // The replay gets no client events, so the inputs have to come from the record. Equal
        // hashes show that nothing outside of the record influenced the battle.
        const auto [replay, fault] = setUpBattle(battle->record());
        ASSERT_TRUE(replay) << fault;
        while (!replay->gameOver()) replay->update();
        EXPECT_EQ(replay->stateHash(), battle->stateHash()) << "seed " << seed;

        // Continues with the same generator, so this is a different battle from the one above. Its
        // inputs are part of the setup instead of arriving during play.
        BattleSetup withInputs = random.setup();
        withInputs.tacticals.emplace();
        for (int i = 0; i < 5; ++i) withInputs.tacticals->push_back(random.input());
        const auto recorded = setUpBattle(withInputs).battle;
        while (recorded && !recorded->gameOver()) recorded->update();
    }
    // Without a minimum the test would also pass if each setup were refused.
    EXPECT_GT(numFought, 50);
}

/// Players can pass on reports, whose armies are stored as bytes.
TEST(Battle, survivesRandomArmyBytes)
{
    constexpr int kLastGermanicMap = 839;
    int numFought = 0;
    for (unsigned seed = 0; seed < 1000; ++seed) {
        RandomBattle random(seed);
        Bytes bytes =
            ToArray(SBattleMapDefinitions::createShardArmy(random.upTo(kLastGermanicMap)).value_or(ShardArmy_Army{}));
        // Changes up to three bytes. With zero changes, the army usually goes through intact.
        for (int i = random.upTo(3); i > 0; --i)
            bytes[random.upTo(int(bytes.size()) - 1)] = uint8_t(random.anyNumber());
        // Cuts off the end at a random length, which can be 0 or the full size.
        if (random.rarely()) bytes.resize(size_t(random.upTo(int(bytes.size()))));
        const auto army = FromArray(bytes);
        if (!army) continue;
        const BattleSetup setup{.defenders = *army, .countdownTicks = 0};
        const auto [battle, error] = setUpBattle(setup);
        EXPECT_EQ(battle == nullptr, !error.empty());
        if (!battle) continue;
        ++numFought;
        // Sixty ticks are enough to use the imported data. These battles aren't played to their
        // end, which keeps a thousand seeds quick.
        for (int i = 0; i < 60; ++i) battle->update();
    }
    EXPECT_GT(numFought, 100);
}

}
}
