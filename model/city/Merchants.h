#pragma once

class Shard;

/// Ships from other cities bring what the wharves run out of and fetch what piles up there. So the players of a city
/// always find something to buy and room to sell, whoever else lives there. The server calls it once a tick.
void letMerchantsTrade(Shard& shard);
