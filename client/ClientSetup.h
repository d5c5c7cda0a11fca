#pragma once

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

    std::string generalProfilePublicAddress = "http://127.0.0.1:8080";  // the authentication server
    std::string zelcorProfilePublicAddress = "http://127.0.0.1:8080";   // the game's own account server
    std::string deviceIdent = {};
    std::string clientVersion = "Unknown";
    std::string platform = "Android";
};
