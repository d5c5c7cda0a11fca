#pragma once

#include "base/Bytes.h"

/// Random tokens, and salted hashes of passwords.
namespace Secrets {

/// Returns 32 random hexadecimal digits.
std::string randomToken();
/// Returns a random positive number.
int64_t randomNumber();

/// Returns the hash that is stored in place of a token.
Bytes hashToken(std::string_view token);

/// The stored form of a password.
struct PasswordHash {
    Bytes salt;
    Bytes hash;
};
Bytes randomSalt();
/// Takes about 25 ms on purpose, which slows down guessing.
PasswordHash hashPassword(std::string_view password, Bytes salt = randomSalt());

/// Compares in constant time, so that the duration tells nothing about the content.
bool areEqual(const Bytes& a, const Bytes& b);

}
