/*
 * Draws tokens and salts from the system's random generator. Tokens get one quick hash, passwords
 * a slow one with a salt.
 */
#include "world/accounts/Secrets.h"

#include <QCryptographicHash>
#include <QRandomGenerator>

#include <openssl/crypto.h>
#include <openssl/evp.h>

namespace Secrets {
namespace {

// Stored hashes don't record this number, so after a change the existing passwords would no longer
// match.
constexpr int kPasswordRounds = 100'000;
constexpr int kTokenBytes = 16;  // of tokens and salts
constexpr size_t kHashBytes = 32;

Bytes toBytes(const QByteArray& array) { return {array.begin(), array.end()}; }

QByteArray randomBytes()
{
    QByteArray bytes(kTokenBytes, 0);
    for (char& byte : bytes) byte = char(QRandomGenerator::system()->bounded(256));
    return bytes;
}

}

std::string randomToken() { return randomBytes().toHex().toStdString(); }

/// Uses 62 random bits, so that the number stays positive.
int64_t randomNumber() { return int64_t(QRandomGenerator::system()->generate64() >> 2) + 1; }

// Has no salt, so the same token always gives the same hash and tables can be searched by it.
Bytes hashToken(std::string_view token) { return toBytes(QCryptographicHash::hash(token, QCryptographicHash::Sha256)); }

Bytes randomSalt() { return toBytes(randomBytes()); }

PasswordHash hashPassword(std::string_view password, Bytes salt)
{
    Bytes hash(kHashBytes);
    PKCS5_PBKDF2_HMAC(password.data(), int(password.size()), salt.data(), int(salt.size()), kPasswordRounds,
                      EVP_sha256(), int(hash.size()), hash.data());
    return {std::move(salt), std::move(hash)};
}

bool areEqual(const Bytes& a, const Bytes& b)
{
    // The sizes are compared first, as CRYPTO_memcmp reads a.size() bytes from both.
    return a.size() == b.size() && CRYPTO_memcmp(a.data(), b.data(), a.size()) == 0;
}

}
