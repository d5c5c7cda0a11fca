#include "client/player/VaultSigns.h"

#include "client/player/ClientUserData.h"

void showWayToVault(ClientUserData& user, int64_t newShardID)
{
    using enum NotificationStates::Flags;
    if (user.vault.getAvailableTransferredBuildings(newShardID).empty()) return;
    // a sign is shown until its flag is set
    for (const auto sign : {migrationVaultVisited, migrationVaultOpened})
        user.setNotificationFlag(sign, /*state=*/false);
}
