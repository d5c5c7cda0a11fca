#pragma once

#include "base/Lifetime.h"
#include "model/records/AccountReplies.h"

#include <functional>
#include <string>

class Client;

// What the account server gives away, and for which the player has to ask. The client reads his cards, packs and
// balances anew by itself.

/// `then` hears what the code has brought, or none and why: a key of the section Error.
void redeemCode(Client& client, const std::string& code, const Lifetime& owner,
                std::function<void(const CodeRedemptionRewards* rewards, const std::string& refusal)> then);

/// How the epoch before has ended in this world, and what it has brought him. The client has it when `then` runs.
void askEpochDetails(Client& client, const Lifetime& owner, std::function<void(bool isThere)> then);

/// One of the bundles for the place that his house has taken.
void claimEpochBundle(Client& client, int32_t bundleID, const Lifetime& owner, std::function<void(bool isHis)> then);

/// Where aurei are sold for real money: the address of the page. Empty where nobody sells any.
void findPaymentPage(Client& client, const Lifetime& owner, std::function<void(const std::string& page)> then);
