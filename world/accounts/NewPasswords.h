#pragma once

#include "world/storage/Database.h"

#include <string>
#include <string_view>

class Worlds;

/// Who has forgotten his password gets a letter; its link lets him choose a new one.
class NewPasswords {
public:
    explicit NewPasswords(Worlds& worlds);

    /// Writes to whoever is called so or has that address, at most once a minute. Nobody else learns whether there is
    /// such a person.
    void request(const std::string& name, std::string_view language);
    /// False when the link is dead.
    bool isGood(std::string_view key);
    bool choose(std::string_view key, const std::string& password);

private:
    int64_t ownerOf(std::string_view key);  // 0 = nobody

    Worlds& m_worlds;
    Database& m_database;
};
