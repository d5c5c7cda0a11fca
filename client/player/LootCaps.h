#pragma once

#include <cstdint>
#include <vector>

class ClientUserData;
class Shard;

/// The most that one battle brings home, by commodity: what the player's stores and houses can take in. A wandering
/// army carries a quarter of what a hut holds. For a city that isn't shown the server is asked; until then the last
/// answer serves, or none.
std::vector<int32_t> getBattleRewardMaxLevels(ClientUserData& user, const Shard& playing, int64_t targetShardID,
                                              bool barbArmyTarget);
