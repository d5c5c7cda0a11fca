/*
 * Appends an item to a player's transient items under a new ID and returns it for further changes.
 */
#include "model/rules/Vault.h"

#include <algorithm>

TransientUserData& putIntoVault(Player& player, ItemCategory category, int type, int64_t data, int level)
{
    // Counting on from the highest ID avoids duplicates after removals: 0, 1 and 5 give 6, an
    // empty vault gives 0.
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
