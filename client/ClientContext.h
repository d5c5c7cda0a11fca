#pragma once

#include "client/ClientSetup.h"

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <utility>

class AccountLine;
class Clock;
class Http;
class Networking;
class Notices;
class ServerClock;
enum class ErrorCodes : int32_t;

/// What every part of the client works with: the machine, the lines to the servers, the news for panels, and a word to
/// the player. Whoever draws sets the functions; a client without a window keeps silent. Light on purpose: who uses a
/// part includes its header.
class ClientContext {
    struct Parts;
    std::unique_ptr<Parts> m_parts;

public:
    ClientContext(Http& http, const Clock& clock, const ClientSetup& setup);
    ~ClientContext();
    ClientContext(const ClientContext&) = delete;
    ClientContext& operator=(const ClientContext&) = delete;

    Http& http;
    const Clock& clock;
    Settings& settings;
    Credentials& credentials;
    const Resources* const resources;

    ServerClock& serverClock;
    Notices& notices;
    Networking& calls;      // the game server
    AccountLine& accounts;  // the account servers

    /// A short text that floats by: what a server refused, or `text` alone.
    std::function<void(ErrorCodes code, const std::string& text)> showError = [](ErrorCodes, const std::string&) {};
    /// The same in the middle of the screen, long enough for whoever just looks up.
    std::function<void(const std::string& text)> announce = [](const std::string&) {};
    /// A panel that waits for the player; `closed` runs afterwards. Without it, this is news, for which he has to have
    /// time: it comes after his battle.
    std::function<void(const std::string& heading, const std::string& text, std::function<void()> closed)> showMessage =
        [](const std::string&, const std::string&, const std::function<void()>&) {};
    /// The login screen takes the place of whatever is shown.
    std::function<void()> returnToLogin = [] {};

    /// The session is lost: at the end of this frame the player is logged out and back at the login screen. There
    /// `tell` says why; what was said before goes with the game's panels.
    void endSession(std::function<void()> tell = [] {})
    {
        if (!m_sessionLost) m_sessionLost = std::move(tell);
    }
    std::function<void()> takeSessionLost() { return std::exchange(m_sessionLost, {}); }

    /// He does something that needs no line, and that he would lose with the session.
    std::function<bool()> needsNoLine = [] { return false; };

    /// How far entering the game has come, for the loading screen. Told by Topic::Loading.
    const std::string& loadingMessage() const { return m_loadingMessage; }
    void setLoadingMessage(std::string text);

private:
    std::string m_loadingMessage;
    std::function<void()> m_sessionLost;
};
