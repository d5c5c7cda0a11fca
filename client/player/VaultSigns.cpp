#include "client/player/VaultSigns.h"

#include "client/player/ClientUserData.h"

void putUpVaultSigns(ClientUserData& user, int64_t newShardID)
{
    using enum NotificationStates::Flags;
    if (user.vault.getAvailableTransferredBuildings(newShardID).empty()) return;
    for (const auto sign : {migrationVaultVisited, migrationVaultOpened}) user.setNotificationFlag(sign, false);
}
