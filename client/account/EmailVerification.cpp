/*
 * Sends two requests about the player's e-mail address over the account line and reduces each
 * answer to the little that the caller needs. The first reports a failed call as unverified, while
 * the second doesn't report it at all.
 */
#include "client/account/EmailVerification.h"

#include "base/Settings.h"
#include "client/ClientContext.h"
#include "model/records/AccountRequests.h"
#include "net/AccountAnswer.h"
#include "net/AccountLine.h"

void CheckIfEmailIsVerified(ClientContext& context, const Lifetime& owner, std::function<void(bool isVerified)> then)
{
    // A result of false can also mean that the call failed, so it doesn't prove that the address
    // is unverified.
    context.accounts.profileCall(ProfileCommands::CheckIfEmailIsVerified, owner,
                                 [then = std::move(then)](const AccountAnswer& answer) {
                                     // The server reuses this field of the login's answer: here it is true for a
                                     // verified address.
                                     then(answer.success && answer.is_newly_registered);
                                 });
}

void ResendEmailVerification(ClientContext& context, const std::string& address, const Lifetime& owner,
                             std::function<void(const EmailResent&)> then)
{
    // Written before the request, so the address stays stored even if the call fails.
    context.settings.write(kAddressToVerify, address);
    const SendNewEmailToVerifyPayload request{.email = address};
    const auto onAnswer = [then = std::move(then)](const AccountAnswer& answer) {
        if (!answer.success) return;
        const std::string& code = answer.messageCode;
        // These refusals come in answers that count as successful, so `success` alone doesn't show
        // that an e-mail was sent. A code that is neither listed here nor "already_verified" gives
        // an empty result, which the caller takes for a sent e-mail.
        const bool isRefused =
            code == "registration_required" || code == "already_taken" || code == "too_many_attempts";
        then({code == "already_verified", isRefused ? answer.message : ""});
    };
    context.accounts.profileCall(ProfileCommands::ResendEmailVerification, owner, onAnswer, /*argument=*/{},
                                 toJson(request));
}
