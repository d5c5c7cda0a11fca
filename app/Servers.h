#pragma once

#include <QString>

struct ClientSetup;

/// Sets the addresses of the servers. `source` is the address of a single server, or the path of a file that lists
/// several:
///     {"authentication": "https://login.example", "accounts": "https://accounts.example",
///      "calls": [{"name": "placebuilding", "suffix": "9fK2…"}]}
/// A suffix is appended to the name of a call in its address, if the server needs one. Returns an error message, or an
/// empty string.
std::string findServers(const QString& source, ClientSetup& setup);
