/*
 * Loads the game's own tables, then reads small texts into a table of sample rows to check error
 * messages and lookups. A read returns an empty string on success and a description of the fault
 * otherwise.
 */
#include "model/rules/RuleTables.h"

#include "model/rules/EconomyEnums.h"

#include <gmock/gmock.h>

namespace {

// The third argument is the default for an empty cell, here 7 for the amount. It doesn't make the
// column itself optional.
RULE_ROW(Sample, (Commodities, commodity), (int, amount, 7), (double, price))

TEST(RuleTables, ofTheGameAreValid) { EXPECT_EQ(loadRules(), ""); }

TEST(RuleTables, describeTheFaultOfADamagedFile)
{
    const struct {
        const char* text;
        const char* fault;
    } cases[] = {
        {"", "it is empty"},
        {"commodity\tamount\tprice\n", "it is empty"},
        {"commodity\tprice\nFish\t0.5\n", "the column \"amount\" is missing"},
        {"commodity\tamount\tprice\nFish\t1\n", "line 2 has 2 cells instead of 3"},
        {"commodity\tamount\tprice\nFish\t1\t2\nPhish\t1\t2\n",
         R"("Phish" is invalid in row "Phish" under "commodity")"},
        {"commodity\tamount\tprice\nFish\t1.5\t2\n", R"("1.5" is invalid in row "Fish" under "amount")"},
    };
    for (const auto& [text, fault] : cases) {
        const RuleTable<Sample> table("sample");
        EXPECT_THAT(table.read(text), testing::HasSubstr(fault)) << text;
    }
}

TEST(RuleTables, findRowsByKeyAndIndex)
{
    const RuleTable<Sample> table("sample");
    // Columns are found by their names, so their order is free and the unknown "remark" is
    // ignored. The rows needn't follow the order of the enum either.
    ASSERT_EQ(
        table.read(
            "price\tcommodity\tremark\tamount\n0.5\tFish\tof the sea\t\n1\tGold\t\t2\n9\tAmber\t\t9\n2\tWood\t\t3\n"),
        "");
    EXPECT_EQ(table.find(Commodities::Wood)->amount, 3);
    EXPECT_EQ(table.find(Commodities::Amber)->amount, 9);
    EXPECT_EQ(table.find(Commodities::Fish)->amount, 7) << "the default for an empty cell";
    EXPECT_FALSE(table.find(Commodities::Stone));
    EXPECT_FALSE(table.find(Commodities::Justice));
    // An index outside of the table returns the nearest row.
    EXPECT_EQ(table[-1].price, 0.5);
    // The four rows have the indices 0 to 3, so 5 leads to the last one, Wood.
    EXPECT_EQ(table[5].amount, 3);
}

}
