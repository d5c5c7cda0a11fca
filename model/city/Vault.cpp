#include "model/city/Vault.h"

#include <algorithm>

std::vector<TransientUserData> getKeptBuildings(const Shard& shard, const Player& player)
{
    const auto slot = shard.getUserShardResources(player.userID);
    std::vector<TransientUserData> kept;
    std::ranges::copy_if(player.transientItems, std::back_inserter(kept), [&](const TransientUserData& item) {
        return slot && item.ItemCategory == toInt(ItemCategory::TYPE_BUILDING) && item.cityID == slot->SR1_CityID();
    });
    return kept;
}

TransientUserData& putIntoVault(Player& player, ItemCategory category, int type, int64_t data, int level)
{
    int64_t lastID = -1;
    for (const TransientUserData& item : player.transientItems) lastID = std::max(lastID, item.ItemID);
    TransientUserData& kept = player.transientItems.emplace_back();
    kept.ItemID = lastID + 1;
    kept.UserID = player.userID;
    kept.ItemCategory = toInt(category);
    kept.ItemType = type;
    kept.level = level;
    kept.data = data;
    return kept;
}
