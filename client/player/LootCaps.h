#pragma once

#include <cstdint>
#include <vector>

class ClientUserData;
class Shard;

/// The most that one battle against barbarians brings home, by commodity: the loot of a hut, or a part of it from a
/// wandering army (`barbArmyTarget`). `targetShardID` is the player's city where the battle takes place. If another
/// city is displayed (`playing`), the server's last answer is used; before the first one the list is empty.
std::vector<int32_t> getBattleRewardMaxLevels(ClientUserData& user, const Shard& playing, int64_t targetShardID,
                                              bool barbArmyTarget);
