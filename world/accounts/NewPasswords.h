#pragma once

#include "world/accounts/Secrets.h"
#include "world/storage/Database.h"

#include <string>
#include <string_view>

class Worlds;

/// Lets players choose a new password through the link in a letter.
class NewPasswords {
public:
    explicit NewPasswords(Worlds& worlds);

    /// Sends a letter to the account with this name or address, at most one a minute and five an hour. The caller
    /// doesn't learn whether there is such an account. Each link is valid for an hour, even if further letters are
    /// sent.
    void request(const std::string& name, std::string_view language);
    /// Returns whether the link is valid.
    bool isValid(std::string_view key);
    /// Sets the password and ends all sessions that began with the old one. Returns false when the link is invalid.
    bool setPassword(std::string_view key, const Secrets::PasswordHash& password);

private:
    int64_t ownerOf(std::string_view key);  // 0 = the link is invalid

    Worlds& m_worlds;
    Database& m_database;
};
