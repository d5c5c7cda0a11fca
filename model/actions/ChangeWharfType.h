#pragma once

#include "model/records/BuildingCalls.h"
#include "model/rules/ErrorCodes.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// An empty wharf is given over to another commodity. Once it has one, only the city's leaders may change it.
struct ChangeWharfType {
    using Params = ChangeWharfTypeParams;
    using ReturnData = ChangeWharfType_ReturnData;

    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static ErrorCodes grant(const Shard& shard, Player& player, const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};
