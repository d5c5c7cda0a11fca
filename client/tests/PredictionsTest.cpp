#include "client/city/ClientFaking.h"

#include <gtest/gtest.h>

// `goods` stands for a value of the city's image. The server adds ten to it; `lastUpdateWithout` is the last update
// that doesn't contain these ten.
TEST(ClientFakingTest, aChangeCountsOnceWheneverTheAnswerArrives)
{
    for (const int64_t lastUpdateWithout : {98, 99, 100, 101, 104}) {
        Shard shard(0);
        ClientFaking predictions;
        int goods = 0;
        const auto takeUpdate = [&](int64_t updateID) {
            shard.updateID = updateID;
            goods = updateID > lastUpdateWithout ? 10 : 0;
            predictions.applyEarlyShardUpdateData(shard);
        };
        takeUpdate(100);
        predictions.addEarlyShardUpdateData(shard, lastUpdateWithout, [&](Shard&) { goods += 10; });
        EXPECT_EQ(goods, 10) << "at once; last update without the change: " << lastUpdateWithout;
        for (int64_t updateID = 101; updateID < 107; ++updateID) {
            takeUpdate(updateID);
            EXPECT_EQ(goods, 10) << "update " << updateID << "; last update without the change: " << lastUpdateWithout;
        }
    }
}
