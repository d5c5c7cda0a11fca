#include "base/Settings.h"
#include "client/epochs/EndOfWorld.h"

#include <gtest/gtest.h>

// UpdateAndSaveData takes the world, its epoch, the number of epochs, the number of rounds that win this epoch, and
// how many the best house has won.

TEST(EOWData, tellsOnceThatOnlyOneRoundIsLeft)
{
    MemorySettings settings;
    const struct {
        int epoch;
        int roundsToWin;
        int roundsWon;
        bool isAnnounced;
    } cases[] = {{3, 6, 5, false}, {4, 6, 0, false}, {4, 6, 4, false},
                 {4, 6, 5, true},  {4, 6, 5, false}, {4, 6, 6, false}};
    for (const auto& [epoch, roundsToWin, roundsWon, isAnnounced] : cases)
        EXPECT_EQ(EOWData(settings).UpdateAndSaveData(7, epoch, 4, roundsToWin, roundsWon), isAnnounced)
            << epoch << ", " << roundsWon;
    EXPECT_TRUE(EOWData(settings).UpdateAndSaveData(8, 4, 4, 6, 5))
        << "a world that this machine sees for the first time";
    EXPECT_FALSE(EOWData(settings).UpdateAndSaveData(9, 3, 4, 1, 0));
    EXPECT_TRUE(EOWData(settings).UpdateAndSaveData(9, 4, 4, 1, 0)) << "the last epoch has only one round";
}

TEST(EOWData, readsWhatEarlierVersionsHaveStored)
{
    MemorySettings settings;
    settings.write("EOWDataWorldIDs", "AQcAAAACAAAA");       // the values 7 and 2
    settings.write("EOWDataEpochNums", "AQQAAAAEAAAA");      // 4 and 4
    settings.write("EOWDataHighestRounds", "AQUAAAAFAAAA");  // 5 and 5
    EXPECT_FALSE(EOWData(settings).UpdateAndSaveData(2, 4, 4, 6, 5)) << "the player has been told already";
    settings.write("EOWDataWorldIDs", "AQcAAAAC");
    EXPECT_TRUE(EOWData(settings).UpdateAndSaveData(2, 4, 4, 6, 5)) << "a damaged list counts as none";
}
