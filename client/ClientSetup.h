#pragma once

#include <map>
#include <string>

class Credentials;
class Resources;
class Settings;

/// What a client is told at its start: where it keeps things, where the account servers are, and how it introduces
/// itself.
struct ClientSetup {
    Settings* settings = nullptr;        // none: everything is forgotten when the client ends
    Credentials* credentials = nullptr;  // the same
    const Resources* resources = nullptr;

    std::string generalProfilePublicAddress = "http://127.0.0.1:8080";      // the authentication server
    std::string zelcorProfilePublicAddress = "http://127.0.0.1:8080";       // the game's own account server
    std::map<std::string, std::string, std::less<>> functionSuffixes = {};  // by call name, where a server wants them
    std::string deviceIdent = {};                                           // the same at each start, and nobody else's
    std::string clientVersion = "Unknown";
    std::string platform = "Android";
};
