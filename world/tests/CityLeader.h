/*
 * Sets up a city with Anna in office, so that derived tests can send a leader's actions as client
 * calls and look at the slots of residents.
 */
#pragma once

#include "model/city/Council.h"
#include "model/records/PoliticsCalls.h"
#include "world/tests/Empire.h"

#include <gtest/gtest.h>

/// Anna leads a city with simulated residents.
struct CityLeader : testing::Test, OneVisitor {
    void SetUp() override
    {
        citizen().rank = 41;  // high enough for the senate
        makeLeader(city(), slotOf(anna.userID));
        slotOf(anna.userID).set_SR2_CurrentVotes(1000);
    }
    // Works for residents only, since the result of the lookup is dereferenced at once.
    ShardResources slotOf(int64_t userID) { return *city().getUserShardResources(userID); }
    CityLeaderAction_ReturnData decide(CityLeaderActions action, int64_t userID)
    {
        const CityLeaderActionParams request{
            .thisShardID = world.firstShardID(), .action = action, .slotID = slotOf(userID).ID, .targetUserID = userID};
        return anna.call(request);
    }
};
