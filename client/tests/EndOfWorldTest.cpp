/*
 * Checks when UpdateAndSaveData reports an epoch's standing as news. Each call goes through a
 * fresh EOWData, so what an earlier call learned has to come back out of the MemorySettings they
 * share. The order of the cases therefore matters.
 */
#include "base/Settings.h"
#include "client/epochs/EndOfWorld.h"

#include <gtest/gtest.h>

namespace {

// UpdateAndSaveData takes the world, its epoch, and how many rounds the best house has won.

TEST(EOWData, tellsOnceOfEachRound)
{
    MemorySettings settings;
    // The last case reports 4 wins after 5 were stored for epoch 4: a lower count is no news.
    const struct {
        int epoch;
        int roundsWon;
        bool isNew;
    } cases[] = {{3, 5, true}, {3, 5, false}, {4, 0, true}, {4, 0, false}, {4, 5, true}, {4, 5, false}, {4, 4, false}};
    for (const auto& [epoch, roundsWon, isNew] : cases)
        EXPECT_EQ(EOWData(settings).UpdateAndSaveData(7, epoch, roundsWon), isNew) << epoch << ", " << roundsWon;
    EXPECT_TRUE(EOWData(settings).UpdateAndSaveData(8, 4, 5)) << "a world that this machine sees for the first time";
}

TEST(EOWData, readsWhatEarlierVersionsHaveStored)
{
    MemorySettings settings;
    settings.write("EOWDataWorldIDs", "AQcAAAACAAAA");       // the values 7 and 2
    settings.write("EOWDataEpochNums", "AQQAAAAEAAAA");      // 4 and 4
    settings.write("EOWDataHighestRounds", "AQUAAAAFAAAA");  // 5 and 5
    EXPECT_FALSE(EOWData(settings).UpdateAndSaveData(2, 4, 5)) << "the player has been told already";
    settings.write("EOWDataWorldIDs", "AQcAAAAC");
    EXPECT_TRUE(EOWData(settings).UpdateAndSaveData(2, 4, 5)) << "a damaged list counts as none";
}

}
