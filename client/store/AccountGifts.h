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

/// Where aurei are sold for real money: the address of the page. Empty where nobody sells any.
void findPaymentPage(Client& client, const Lifetime& owner, std::function<void(const std::string& page)> then);
