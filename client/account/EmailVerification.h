#pragma once

#include "base/Lifetime.h"

#include <functional>
#include <string>

class ClientContext;

/// Asks whether the player has followed the link in the e-mail.
void CheckIfEmailIsVerified(ClientContext& context, const Lifetime& owner, std::function<void(bool isVerified)> then);

/// The result of sending the e-mail again. A failed call gives no result; the player can try again.
struct EmailResent {
    bool isVerifiedAlready = false;
    std::string refusal;  // the server's message for the player; empty unless it refuses to send the e-mail
};
/// Also stores the address as kAddressToVerify.
void ResendEmailVerification(ClientContext& context, const std::string& address, const Lifetime& owner,
                             std::function<void(const EmailResent&)> then);
