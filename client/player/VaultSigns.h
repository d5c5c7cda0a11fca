#pragma once

#include <cstdint>

class ClientUserData;

/// Shows the signs that lead to the vault, if buildings are stored there for the player's new city. Each sign
/// disappears once the player has followed it.
void showWayToVault(ClientUserData& user, int64_t newShardID);
