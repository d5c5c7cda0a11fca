#include "client/player/VaultSigns.h"

#include "client/player/ClientUserData.h"

void showWayToVault(ClientUserData& user, int64_t newShardID)
{
    if (user.vault.getAvailableTransferredBuildings(newShardID).empty()) return;
    for (const auto flag : NotificationStates::kVaultFlags) user.setNotificationFlag(flag, false);
}
