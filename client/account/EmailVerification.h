#pragma once

#include "base/Lifetime.h"

#include <functional>
#include <string>

class ClientContext;

/// The setting that keeps the address of a new account until its owner has followed the link in his e-mail.
inline constexpr const char* kAddressToVerify = "PreVerifyEmail";

/// Asks whether the player has followed the link in his e-mail.
void CheckIfEmailIsVerified(ClientContext& client, const Lifetime& owner, std::function<void(bool isVerified)> done);

/// How sending the e-mail again went. An answer that never came is not told: the player tries again.
struct EmailResent {
    bool isVerifiedAlready = false;
    std::string refusal;  // the server's own words, for the player; empty when the e-mail is on its way
};
/// Keeps the address too, for the login that follows.
void ResendEmailVerification(ClientContext& client, const std::string& address, const Lifetime& owner,
                             std::function<void(const EmailResent&)> done);
