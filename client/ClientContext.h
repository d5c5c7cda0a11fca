#pragma once

#include "base/Credentials.h"
#include "base/Settings.h"
#include "client/ClientSetup.h"
#include "client/Notices.h"
#include "client/ServerClock.h"
#include "net/AccountLine.h"
#include "net/Networking.h"

/// What every part of the client works with: the machine, the lines to the servers, the news for panels, and a word to the
/// player. Whoever draws sets the functions; a client without a window keeps silent.
class ClientContext {
public:
    ClientContext(Http& http, const Clock& clock, const ClientSetup& setup);
    ClientContext(const ClientContext&) = delete;
    ClientContext& operator=(const ClientContext&) = delete;

    Http& http;
    const Clock& clock;
    Settings& settings;
    Credentials& credentials;
    const Resources* const resources;

    ServerClock serverClock;
    Notices notices;
    Networking calls;      // the game server
    AccountLine accounts;  // the account servers

    /// A short text that floats by: what a server refused, or `text` alone.
    std::function<void(ErrorCodes code, const std::string& text)> showError = [](ErrorCodes, const std::string&) {};
    /// A panel that waits for the player; `closed` runs afterwards.
    std::function<void(const std::string& heading, const std::string& text, std::function<void()> closed)> showMessage =
        [](const std::string&, const std::string&, const std::function<void()>&) {};
    /// Hides the game while a city moves, or shows it again.
    std::function<void(bool isCovered)> covered = [](bool) {};
    /// The login screen takes the place of whatever is shown.
    std::function<void()> returnToLogin = [] {};

    /// The session is lost: at the end of this frame the player is logged out and back at the login screen.
    void endSession() { m_isSessionLost = true; }
    bool takeSessionLost() { return std::exchange(m_isSessionLost, false); }

    /// How far entering the game has come, for the loading screen. Told by Topic::Loading.
    const std::string& loadingMessage() const { return m_loadingMessage; }
    void setLoadingMessage(std::string text);

private:
    MemorySettings m_forgottenSettings;
    MemoryCredentials m_forgottenCredentials;
    std::string m_loadingMessage;
    bool m_isSessionLost = false;
};
