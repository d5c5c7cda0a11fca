#pragma once

#include <cstdint>
#include <vector>

class ClientUserData;
class Shard;

/// The most that one battle brings home, by commodity: what the player's stores and houses have room for. A wandering
/// army carries a quarter of what a hut holds. For a city that isn't on show the server's last answer is used, or zeros
/// before the first one.
std::vector<int32_t> getBattleRewardMaxLevels(ClientUserData& user, const Shard& playing, int64_t targetShardID,
                                              bool barbArmyTarget);
