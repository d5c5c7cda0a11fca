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
struct ProfileResponse;
enum class ErrorCodes : int32_t;

/// What all parts of the client share: clock, settings, connections to the servers, notices for panels, and messages to
/// the player. The display sets the functions; without a display, messages are dropped. This header only declares the
/// classes of the members: include the headers of those that you use.
class ClientContext {
    struct Parts;
    std::unique_ptr<Parts> m_parts;  // created first: the references below lead to its members

public:
    ClientContext(Http& http, const Clock& clock, const ClientSetup& setup);
    ~ClientContext();
    ClientContext(const ClientContext&) = delete;

    Http& http;
    const Clock& clock;
    Settings& settings;
    Credentials& credentials;
    const Resources* const resources;

    ServerClock& serverClock;
    Notices& notices;
    Networking& calls;      // to the game server
    AccountLine& accounts;  // to the account servers

    /// Shows a short text for a moment: an error, or with kAccepted a note. An empty `text` stands for the error's
    /// usual one.
    std::function<void(ErrorCodes code, const std::string& text)> showError = [](ErrorCodes, const std::string&) {};
    /// The same for an answer of an account server, unless it was a success.
    void showIfFailed(const ProfileResponse& answer) const;
    /// Shows why the connection was lost, in the middle of the screen and longer than showError.
    std::function<void(const std::string& reason)> showLostConnection = [](const std::string&) {};
    /// Shows a panel that the player has to close; `closed` runs afterwards. Without `closed` the message isn't urgent
    /// and waits until a battle is over.
    std::function<void(const std::string& heading, const std::string& text, std::function<void()> closed)> showMessage =
        [](const std::string&, const std::string&, const std::function<void()>&) {};

    /// Ends a lost session: at the end of this frame the player is logged out and returns to the login screen.
    /// `showReason` runs there, since earlier messages disappear with the game's panels.
    void endSession(std::function<void()> showReason = [] {})
    {
        if (!m_showLossReason) m_showLossReason = std::move(showReason);
    }
    /// Shows the reason on the login screen until the player closes it, perhaps hours later.
    void endSession(const std::string& heading, const std::string& text)
    {
        endSession([=, this] { showMessage(heading, text, [] {}); });
    }
    /// Returns the `showReason` of a session that has to end; empty if there is none. The next call returns nothing.
    std::function<void()> takeLostSession() { return std::exchange(m_showLossReason, {}); }

    /// Returns whether the player is in a battle. It needs no connection, but the logout would destroy it, so a lost
    /// session ends only after the battle.
    std::function<bool()> isFightingBattle = [] { return false; };

    /// The progress of entering the game, for the loading screen. Topic::Loading announces changes.
    const std::string& loadingMessage() const { return m_loadingMessage; }
    void setLoadingMessage(std::string text);

private:
    std::string m_loadingMessage;
    std::function<void()> m_showLossReason;  // empty unless the session has to end
};
