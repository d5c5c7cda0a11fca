/*
 * Sends two requests about an epoch's rewards to the account server and reduces each answer to a
 * yes or no for `then`.
 */
#include "client/epochs/EpochBundles.h"

#include "client/Client.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

using enum ProfileCommands;

void askEpochDetails(Client& client, std::function<void(bool)> then)
{
    // No owner limits this call, so whatever `then` captures must remain valid until the answer.
    client.accounts.profileCall(
        GetEpochDetails, Lifetime::forever(),
        [then = std::move(then)](const AccountAnswer& answer) { then(answer.success && answer.epoch); });
}

void claimEpochBundle(Client& client, int32_t bundleID, const Lifetime& owner, std::function<void(bool)> then)
{
    client.accounts.profileCall(
        ClaimEpochRewardBundle, owner,
        [&client, then = std::move(then)](const AccountAnswer& answer) {
            client.showIfFailed(answer);
            then(answer.success);
        },
        std::to_string(bundleID));
}
