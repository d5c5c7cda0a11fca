#pragma once

#include <QString>

struct ClientSetup;

/// Sets the addresses of the servers. `place` is the address of a single one, or a file that names each:
///     {"authentication": "https://login.example", "accounts": "https://accounts.example",
///      "calls": [{"name": "placebuilding", "suffix": "9fK2…"}]}
/// The suffixes are for servers that need more than a call's name. Returns what is wrong with the file, or an empty
/// string.
std::string findServers(const QString& place, ClientSetup& setup);
