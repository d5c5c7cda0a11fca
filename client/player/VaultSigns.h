#pragma once

#include <cstdint>

class ClientUserData;

/// After a move his buildings wait in the vault: signs lead there until he has looked.
void putUpVaultSigns(ClientUserData& user, int64_t newShardID);
