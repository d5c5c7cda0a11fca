#pragma once

#include "base/Lifetime.h"
#include "model/records/AccountReplies.h"

#include <functional>
#include <string>

class Client;

// Gifts and purchases that the player requests from the account server. The client refreshes cards, packs and balances
// by itself.

/// `then` receives the rewards, or nullptr and the reason: the name of a text in `assets/texts/…/Error.tsv`.
void redeemCode(Client& client, const std::string& code, const Lifetime& owner,
                std::function<void(const CodeRedemptionRewards* rewards, const std::string& refusal)> then);

/// Requests the address of the page that sells aurei for real money. Empty if there is none.
void findPaymentPage(Client& client, const Lifetime& owner, std::function<void(const std::string& page)> then);
