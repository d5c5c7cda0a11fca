#pragma once

#include "model/records/AccountReplies.h"
#include "model/rules/SenateEnums.h"
#include "world/accounts/Accounts.h"

class World;

// When an epoch ends, each player who has been in a house for a while may choose a bundle of prizes. It belongs to his
// account.

/// `place` is that of his house, from 1; -1 and `none` for who gets nothing. What he hadn't chosen of the epoch before
/// is chosen for him.
void rewardForEpoch(AccountGoods& goods, int32_t worldID, int32_t epoch, int32_t place, SenateGods house);

/// What he may choose, and how the houses have finished, as his client hears of it.
ZelcorEpochRewardsData describeEpochs(const World& world, const AccountGoods& goods);

/// False when it isn't his to choose.
bool claimBundle(AccountGoods& goods, int32_t worldID, int32_t bundleID, DateTime now);

/// What was chosen for him. He gets it when he isn't in the middle of a game: a purse that grows there looks like a
/// purchase.
void handOutBundles(AccountGoods& goods, DateTime now);
/// He has seen how the world ended.
void endPrizes(AccountGoods& goods, int32_t worldID);
