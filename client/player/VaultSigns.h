#pragma once

#include <cstdint>

class ClientUserData;

/// Marks the way to the vault after a move, as long as the player hasn't looked at the buildings stored there.
void putUpVaultSigns(ClientUserData& user, int64_t newShardID);
