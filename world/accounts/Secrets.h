#pragma once

#include "base/Bytes.h"

/// What guards accounts: random tokens, and passwords kept only as salted hashes.
namespace Secrets {

/// 32 hexadecimal digits nobody can guess.
std::string randomToken();
/// A positive number nobody can guess.
int64_t randomNumber();

/// What is stored in place of a token.
Bytes hashToken(std::string_view token);

/// What is kept of a password.
struct PasswordHash {
    Bytes salt, hash;
};
Bytes randomSalt();
/// Takes 25 ms, on purpose.
PasswordHash hashPassword(std::string_view password, Bytes salt = randomSalt());

/// Takes as long for a near miss as for a wild guess.
bool areEqual(const Bytes& a, const Bytes& b);

}
