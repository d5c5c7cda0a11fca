#pragma once

class Shard;

/// Ships from other cities look in once an hour for each good: they bring a cargo where the wharves are nearly empty
/// and fetch one where they are nearly full. So a newcomer always finds something to buy and room to sell; what lies
/// between is the players' own doing. The server calls it once a tick.
void letMerchantsTrade(Shard& shard);
