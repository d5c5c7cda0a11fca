#pragma once

class Shard;

/// Lets ships from other cities trade at the wharves, once an hour for each commodity: they deliver a cargo if the
/// wharves are less than a quarter full and take one away if they are more than three quarters full. So newcomers
/// always find goods to buy and room to sell. The server calls it once per cycle.
void simulateMerchants(Shard& shard);
