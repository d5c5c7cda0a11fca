#pragma once

#include <QString>

struct ClientSetup;

/// Where the player's servers are: `place` is the address of one that does all, or a file that names each:
///     {"authentication": "https://login.example", "accounts": "https://accounts.example",
///      "calls": [{"name": "placebuilding", "suffix": "9fK2…"}]}
/// The suffixes are for servers whose calls carry more than their names. What is wrong with the file, in a sentence;
/// empty when all is well.
std::string findServers(const QString& place, ClientSetup& setup);
