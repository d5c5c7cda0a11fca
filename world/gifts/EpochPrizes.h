#pragma once

#include "model/records/AccountReplies.h"
#include "model/rules/SenateEnums.h"
#include "world/accounts/Accounts.h"

class World;

// At the end of an epoch each player who has been in a house long enough may choose a bundle of prizes for the account.

/// Offers the prize of an ended epoch. `place` is the result of the player's house, from 1, or -1 for a player without
/// a prize. If the previous epoch's bundle wasn't chosen yet, it is chosen now.
void rewardForEpoch(AccountGoods& goods, int32_t worldID, int32_t epoch, int32_t place, SenateGods house);

/// Returns the bundles on offer and the houses' results in the client's form.
ZelcorEpochRewardsData describeEpochs(const World& world, const AccountGoods& goods);

/// Returns false when the account has no claim to this bundle.
bool claimBundle(AccountGoods& goods, int32_t worldID, int32_t bundleID, DateTime now);

/// Grants the bundles that were chosen automatically. Only called while the player isn't in a world: there the client
/// would mistake the higher balance for a purchase.
void handOutBundles(AccountGoods& goods, DateTime now);
/// Called when the player sees the result of a world's last epoch. Its prize, which was chosen automatically, is then
/// no longer announced.
void markLastEpochSeen(AccountGoods& goods, int32_t worldID);
