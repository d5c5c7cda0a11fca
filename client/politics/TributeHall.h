#pragma once

#include "base/Lifetime.h"
#include "model/records/TradeCalls.h"

#include <functional>

class Client;

// What a senator does in the hall of tribute. Whatever comes of it is right at once, also when its panel has closed
// before the answer: the world's next files would tell it seconds later.

/// Both return whether the order is on its way; `then` hears the answer.
bool collectTribute(Client& client, const TributeHall_CollectCommodityParams& request, const Lifetime& owner,
                    std::function<void(const TributeHall_CollectCommodity_ReturnData&)> then);
bool voteForTribute(Client& client, const TributeHall_CastVoteParams& request, const Lifetime& owner,
                    std::function<void(const TributeHall_CastVote_ReturnData&)> then);
