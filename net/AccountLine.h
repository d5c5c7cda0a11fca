#pragma once

#include "base/Lifetime.h"
#include "net/AccountEnums.h"
#include "net/Http.h"

#include <deque>
#include <vector>

struct AccountAnswer;

/// The line to the account servers: accounts, worlds, cards and purchases. Every command ends in its handler exactly
/// once, in pump().
class AccountLine {
public:
    /// The token is kept in one place for all lines; here it is only read.
    AccountLine(Http& http, const std::string& accountToken) : m_http(http), m_accountToken(accountToken) {}

    std::string generalProfilePublicAddress;  // the authentication server
    std::string zelcorProfilePublicAddress;   // the game's own account server
    std::string deviceIdent;
    std::string clientVersion = "Unknown";
    std::string platform = "Android";
    bool tokenStatsRecording = true;  // refreshing the token also tells how busy the player was

    /// Asked for each command: the player may choose another one at any time.
    std::function<std::string()> language = [] { return std::string("en"); };
    /// Turns a text key into the player's language.
    std::function<std::string(std::string_view key)> translate = [](std::string_view key) { return std::string(key); };

    using Handler = std::function<void(const AccountAnswer&)>;

    /// Sees every answer before the command's own handler does.
    std::function<void(const AccountAnswer&)> common = [](const AccountAnswer&) {};

    /// Sends a command. `argument` goes into its path, `body` is the JSON of its request record; most need neither.
    void profileCall(ProfileCommands command, const Lifetime& owner, Handler handler, std::string_view argument = {},
                     std::string body = {});

    /// Delivers what has arrived. Once a frame.
    void pump();

    /// Forgets all commands without telling anyone: the session is over, and their answers would speak of it to the
    /// next.
    void clear();

    /// The time by which orders wait before they go out again. Without it they are sent once.
    std::function<int64_t()> milliseconds;

    /// A server said 425: it is still preparing what somebody has asked for, and is asked again soon.
    std::function<void()> isPreparing = [] {};

    /// A server said 403: the token is good for nothing any more. Asking clears it.
    bool takeForbidden() { return std::exchange(m_isForbidden, false); }

private:
    struct Order {
        ProfileCommands command;
        HttpRequest request;
        Lifetime::Watch owner;
        Handler handler;
        int sent = 0;  // how often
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
