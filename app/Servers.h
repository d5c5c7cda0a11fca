#pragma once

#include <QString>

struct ClientSetup;

/// Sets the addresses of the servers. `source` is the address of a single server, or the path of a file that lists
/// several:
///     {"authentication": "https://login.example", "accounts": "https://accounts.example",
///      "calls": [{"name": "placebuilding", "suffix": "9fK2…"}]}
/// `calls` contains the suffixes that the game server expects after the names of some calls. Returns an error message,
/// or an empty string.
std::string findServers(const QString& source, ClientSetup& setup);
