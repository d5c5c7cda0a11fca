/*
 * Sends requests to the account server and reduces each answer to what the caller can show:
 * rewards or the name of a refusal text, or a web address.
 */
#include "client/store/AccountGifts.h"

#include "client/Client.h"
#include "model/records/AccountRequests.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

using enum ProfileCommands;

void redeemCode(Client& client, const std::string& code, const Lifetime& owner,
                std::function<void(const CodeRedemptionRewards*, const std::string&)> then)
{
    const ZelcorRedeemCodeData request{.code = code};
    client.accounts.profileCall(
        RedeemCode, owner,
        [then = std::move(then)](const AccountAnswer& answer) {
            const auto& reply = answer.codeRedemptionResponse;
            // The pointer leads into the answer, so `then` must copy what it wants to keep. A
            // success without rewards is reported like a refusal.
            if (answer.success && reply->rewards)  // a success always comes with a reply
                return then(&*reply->rewards, {});
            then(nullptr, reply ? reply->message_code : "code_redeem_error");
        },
        /*argument=*/{}, toJson(request));
}

void findPage(Client& client, ProfileCommands page, const Lifetime& owner, std::function<void(const std::string&)> then)
{
    client.accounts.profileCall(page, owner, [then = std::move(then)](const AccountAnswer& answer) {
        then(answer.success && answer.url.starts_with("https://") ? answer.url : "");
    });
}
