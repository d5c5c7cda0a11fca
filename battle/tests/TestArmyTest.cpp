/*
 * Checks that test armies survive the conversion to text and back, and that imported values and
 * ranks are limited. The ready armies serve as samples, and exported texts are compared to detect
 * changes. An import either succeeds as a whole or leaves the army as it was.
 */
#include "battle/TestArmy.h"

#include "battle/maps/SBattleMapDefinitions.h"

#include <gtest/gtest.h>

namespace battle {
namespace {

TEST(TestArmy, convertsToTextAndBack)
{
    ASSERT_EQ(readyArmies().size(), 11u);
    for (const TestArmy& ready : readyArmies()) {
        TestArmy copy;
        ASSERT_TRUE(copy.importData(ready.exportData(), /*withMap=*/true));
        EXPECT_EQ(copy.exportData(), ready.exportData());
        EXPECT_TRUE(ready.enemy()) << ready.exportData();
        EXPECT_FALSE(ready.createFormations().empty());
    }
    const TestArmy& veterans = readyArmies()[7];
    EXPECT_EQ(veterans.researches[1], TestArmy::kHighestLevel);  // the army's text says 50
    TestArmy army;
    // A level that differs from the default shows that an import without the map leaves it alone.
    army.mapLevel = 7;
    EXPECT_TRUE(army.importData(veterans.exportData(), /*withMap=*/false));
    EXPECT_EQ(std::pair(army.troops, army.mapLevel), std::pair(veterans.troops, 7));
    const std::string before = army.exportData();
    for (const char* text : {"", ":1,2,3,", "rubbish"}) EXPECT_FALSE(army.importData(text, /*withMap=*/true)) << text;
    EXPECT_EQ(army.exportData(), before);
    // The format is right but many values are out of range. The import accepts them, and the army
    // must still yield an enemy.
    EXPECT_TRUE(
        army.importData(":99,8,-1,0,0,0,0,0,0,0,0,0,0,0,0,0,99,-5,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,0,8,77,999,",
                        /*withMap=*/true));
    EXPECT_TRUE(army.createFormations().empty());  // unknown troops, and the legate doesn't count as a cohort
    EXPECT_TRUE(army.enemy());
}

TEST(TestArmy, limitsResearchToRank)
{
    TestArmy army = readyArmies()[9];  // researched almost everything
    army.rank = 1;
    army.capToRank();
    const auto caps = TestArmy::getResearchRanks(1);
    for (size_t i = 0; i < caps.size(); ++i) EXPECT_LE(army.researches[i], caps[i]) << i;
    // A rank far beyond the usual ones must still give no more than the highest level.
    army.rank = 1000;
    army.setToRank();
    EXPECT_EQ(army.researches[1], TestArmy::kHighestLevel);
    EXPECT_GT(army.attackCost(), 0);
}

}
}
