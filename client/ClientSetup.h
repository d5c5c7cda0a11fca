#pragma once

#include <map>
#include <string>

class Credentials;
class Resources;
class Settings;

/// What a client needs to start: its storage, the addresses of the account servers, and how it identifies itself.
struct ClientSetup {
    Settings* settings = nullptr;        // nullptr: settings are lost when the client ends
    Credentials* credentials = nullptr;  // nullptr: passwords are lost when the client ends
    const Resources* resources = nullptr;

    /// The authentication server; also has web pages and downloads.
    std::string generalProfilePublicAddress = "http://127.0.0.1:8080";
    std::string zelcorProfilePublicAddress = "http://127.0.0.1:8080";  // the game's own account server
    /// Suffixes by call name. Calls with a suffix are sent as "name#suffix".
    std::map<std::string, std::string, std::less<>> functionSuffixes;
    std::string deviceIdent;  // unique for this machine and the same at each start
    std::string clientVersion = "Unknown";
    std::string platform = "Android";  // the name that account servers expect, whatever the machine
};
