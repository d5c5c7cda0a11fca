#pragma once

#include "model/actions/Deed.h"
#include "model/records/BuildingCalls.h"
#include "model/shard/Shard.h"

/// An empty wharf is given over to another commodity. Once it has one, only the city's leaders may change it.
struct ChangeWharfType : DeedOf<ChangeWharfTypeParams> {
    static ErrorCodes check(const Shard& shard, const Player& player, const Params& request);
    static void grant(const Params& request, ReturnData& reply);
    static void apply(Shard& shard, const ReturnData& granted);
};
