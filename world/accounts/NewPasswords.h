#pragma once

#include "world/accounts/Secrets.h"
#include "world/storage/Database.h"

#include <string>
#include <string_view>

class Worlds;

/// Who has forgotten his password gets a letter; its link lets him choose a new one.
class NewPasswords {
public:
    explicit NewPasswords(Worlds& worlds);

    /// Writes to the player who has that name or address, at most once a minute and five times an hour. Nobody else
    /// learns whether there is one. Each link is good for an hour, whoever asks for more letters meanwhile.
    void request(const std::string& name, std::string_view language);
    /// False when the link is dead.
    bool isGood(std::string_view key);
    /// Whoever plays with the old password is logged out everywhere.
    bool choose(std::string_view key, const Secrets::PasswordHash& password);

private:
    int64_t ownerOf(std::string_view key);  // 0 = nobody

    Worlds& m_worlds;
    Database& m_database;
};
