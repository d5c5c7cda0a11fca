#pragma once

#include "base/Clock.h"
#include "base/Lifetime.h"
#include "model/rules/AccountEnums.h"
#include "net/Http.h"

#include <deque>
#include <vector>

struct AccountAnswer;

/// The connection to the account servers: accounts, worlds, cards and purchases. The handler of a command is called
/// exactly once, in pump(), but never after the end of its owner or of the session.
class AccountLine {
public:
    /// `accountToken` is stored elsewhere and only read here.
    AccountLine(Http& http, const Clock& clock, const std::string& accountToken)
        : m_http(http),
          m_clock(clock),
          m_accountToken(accountToken)
    {
    }

    std::string generalProfilePublicAddress;  // the authentication server; also has web pages and downloads
    std::string zelcorProfilePublicAddress;   // the game's own account server
    std::string deviceIdent;
    std::string clientVersion = "Unknown";
    std::string platform = "Android";  // the value that the servers expect
    bool tokenStatsRecording = true;   // refreshing the token also sends the player's number of taps

    /// The player's current language, asked for each command.
    std::function<std::string()> language = [] { return std::string("en"); };
    /// Translates a key of the text table.
    std::function<std::string(std::string_view key)> translate = [](std::string_view key) { return std::string(key); };

    using Handler = std::function<void(const AccountAnswer&)>;

    /// Called for every answer before the command's own handler.
    std::function<void(const AccountAnswer&)> onEveryAnswer = [](const AccountAnswer&) {};

    /// Sends a command. `argument` becomes part of its path, `body` is its request record as JSON; most commands need
    /// neither. Orders for goods are sent one after the other, since a pack has to be bought before it is opened.
    void profileCall(ProfileCommands command, const Lifetime& owner, Handler handler, std::string_view argument = {},
                     std::string body = {});

    /// Calls the handlers of answers that have arrived. Called once a frame.
    void pump();

    /// Drops all commands without calling their handlers, because the session has ended.
    void clear();

    /// Called when a server has answered 425: it is still preparing the data, and the command will be repeated.
    std::function<void()> onPreparing = [] {};

    /// Returns whether an order for goods has no answer yet.
    bool isPurchasing() const { return m_isPurchasing; }

    /// Returns whether a server has answered 403, which means that the token is invalid. Resets the flag.
    bool takeForbidden() { return std::exchange(m_isForbidden, false); }

private:
    struct Order {  // a command with everything that is needed to send it again
        ProfileCommands command;
        HttpRequest request;
        Handler handler;
        int attempts = 0;
        int64_t sentAt = 0;  // the last attempt, in milliseconds of the machine's clock
    };
    struct Arrived {  // an answer for the next pump()
        Order order;
        HttpAnswer answer;
    };
    struct Waiting {  // a command that is sent again later
        int64_t due;  // in milliseconds of the machine's clock
        Order order;
    };
    void send(Order order);
    void sendNextPurchase();
    /// Schedules a command again that the server couldn't carry out yet. Returns false if the answer is final.
    bool sendAgain(Arrived& arrived);

    Http& m_http;
    const Clock& m_clock;
    const std::string& m_accountToken;
    std::deque<Arrived> m_arrived;
    std::vector<Waiting> m_waiting;
    std::deque<Order> m_purchases;  // orders for goods that wait for the answer to an earlier one
    bool m_isPurchasing = false;    // an order for goods is on its way
    bool m_isForbidden = false;
    Lifetime m_lifetime;
};
