#pragma once

#include "base/Lifetime.h"
#include "model/records/AccountReplies.h"
#include "model/rules/AccountEnums.h"

#include <functional>
#include <string>

class Client;

// Gifts and purchases that the player requests from the account server. The client refreshes cards, packs and balances
// by itself.

/// `then` receives the rewards, or nullptr and the reason: the name of a text in `assets/texts/…/Error.tsv`.
void redeemCode(Client& client, const std::string& code, const Lifetime& owner,
                std::function<void(const CodeRedemptionRewards* rewards, const std::string& refusal)> then);

/// Requests the address of a web page: of the one that sells aurei for real money (GetPaymentURL), or that of the
/// account (GetAccountDetailsURL). Empty if there is none.
void findPage(Client& client, ProfileCommands page, const Lifetime& owner,
              std::function<void(const std::string& address)> then);
