#pragma once

#include "base/Lifetime.h"
#include "net/AccountEnums.h"
#include "net/Http.h"

#include <deque>
#include <vector>

struct AccountAnswer;

/// The connection to the account servers: accounts, worlds, cards and purchases. Each command calls its handler exactly
/// once, from pump().
class AccountLine {
public:
    /// The token is shared by all connections and only read here.
    AccountLine(Http& http, const std::string& accountToken) : m_http(http), m_accountToken(accountToken) {}

    std::string generalProfilePublicAddress;  // the authentication server
    std::string zelcorProfilePublicAddress;   // the game's own account server
    std::string deviceIdent;
    std::string clientVersion = "Unknown";
    std::string platform = "Android";
    bool tokenStatsRecording = true;  // refreshing the token also reports how active the player was

    /// Called for each command, because the player can change the language at any time.
    std::function<std::string()> language = [] { return std::string("en"); };
    /// Translates a key into the player's language.
    std::function<std::string(std::string_view key)> translate = [](std::string_view key) { return std::string(key); };

    using Handler = std::function<void(const AccountAnswer&)>;

    /// Called for each answer before the handler of the command.
    std::function<void(const AccountAnswer&)> common = [](const AccountAnswer&) {};

    /// Sends a command. `argument` becomes part of the path, `body` is the JSON of the request. Most commands need
    /// neither.
    void profileCall(ProfileCommands command, const Lifetime& owner, Handler handler, std::string_view argument = {},
                     std::string body = {});

    /// Calls the handlers of all answers that have arrived. To be called in each frame.
    void pump();

    /// Discards all commands without calling their handlers. Used at the end of a session, so that the answers don't
    /// affect the next one.
    void clear();

    /// The time that determines when commands are repeated. If it isn't set, they are sent only once.
    std::function<int64_t()> milliseconds;

    /// Called when a server answers 425, because it is still preparing the requested data. The command is repeated
    /// soon.
    std::function<void()> isPreparing = [] {};

    /// Returns whether a server has answered 403, which means that the token has become invalid. Resets this state.
    bool takeForbidden() { return std::exchange(m_isForbidden, false); }

private:
    struct Order {
        ProfileCommands command;
        HttpRequest request;
        Lifetime::Watch owner;
        Handler handler;
        int sent = 0;  // number of attempts
    };
    struct Arrived {
        Order order;
        HttpAnswer answer;
    };
    struct Waiting {
        int64_t due;
        Order order;
    };
    void send(Order order);
    bool sendAgain(Arrived& arrived);

    Http& m_http;
    const std::string& m_accountToken;
    std::deque<Arrived> m_arrived;
    std::vector<Waiting> m_waiting;
    bool m_isForbidden = false;
    Lifetime m_lifetime;
};
