/*
 * Checks that a predicted change is added to the city's data until an update brings it from the
 * server, and never on top of that update.
 */
#include "client/city/ClientFaking.h"

#include <gtest/gtest.h>

namespace {

/// `goods` stands for a value in the city's data, to which the server adds ten in the update after
/// `lastUpdateWithoutChange`.
TEST(Predictions, aChangeCountsOnceWhicheverUpdateBringsIt)
{
    for (const int64_t lastUpdateWithoutChange : {98, 99, 100, 101, 104}) {
        Shard shard(0);
        ClientFaking predictions;
        int goods = 0;
        const auto takeUpdate = [&](int64_t updateID) {
            shard.updateID = updateID;
            goods = updateID > lastUpdateWithoutChange ? 10 : 0;
            predictions.applyEarlyShardUpdateData(shard);
        };
        takeUpdate(100);
        // With 98, update 100 already holds the ten, and adding more would show 20. With 104,
        // updates 101 to 104 reset goods to 0, so the prediction has to return each time.
        predictions.addEarlyShardUpdateData(shard, lastUpdateWithoutChange, [&](Shard&) { goods += 10; });
        EXPECT_EQ(goods, 10) << "at once; last update without the change: " << lastUpdateWithoutChange;
        for (int64_t updateID = 101; updateID < 107; ++updateID) {
            takeUpdate(updateID);
            EXPECT_EQ(goods, 10) << "update " << updateID
                                 << "; last update without the change: " << lastUpdateWithoutChange;
        }
    }
}

}
