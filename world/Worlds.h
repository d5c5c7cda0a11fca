#pragma once

#include "world/RateLimiter.h"
#include "world/accounts/Accounts.h"
#include "world/accounts/Erasures.h"
#include "world/accounts/NewPasswords.h"
#include "world/accounts/Pages.h"
#include "world/accounts/Secrets.h"
#include "world/gifts/Friends.h"
#include "world/gifts/OfferCodes.h"
#include "world/storage/LastAnswers.h"

#include <deque>
#include <functional>
#include <memory>
#include <type_traits>

class AccountServer;
class World;
struct Report;

struct WebRequest {
    std::string method;  // "GET", "POST", …
    std::string path;    // without the query
    std::string token;   // of the Authorization header
    std::string body;
    std::string orderNumber;                            // of a purchase; it stays the same when a client repeats it
    std::string language;                               // of the sender: "de"
    std::string sender;                                 // the address by which requests are limited
    std::optional<Secrets::PasswordHash> passwordHash;  // of the body's password, see WebAnswer::Password
    std::string device;  // ID of the sender's device, which strangers don't know; see Accounts::isKnownDevice()
};
struct WebAnswer {
    static constexpr int kTooEarly = 425;  // only for WorldServer, which repeats the request itself later
    int status = 200;
    std::string body;
    std::string type = "application/json";

    /// Asks for the hash of this password, which takes long. The server works it out in another thread and serves the
    /// request again with it.
    struct Password {
        std::string text;
        Bytes salt;
    };
    std::optional<Password> passwordToHash;
};

/// Thrown while a request is carried out that needs a resting or new city, or something that another thread still works
/// on. Worlds::carryOut() then undoes the request's changes.
struct NotReady {
    World* world = nullptr;  // of the city that is needed; nullptr = other work
    int64_t shardID = 0;     // the city
};

/// All that this machine runs: accounts, and the worlds in which their owners play. They share one database, so that a
/// change of several (a card that is played, a move to another world) is saved whole or not at all. The class has
/// neither sockets nor a clock. Each change is saved before its answer is returned.
class Worlds {
public:
    explicit Worlds(std::unique_ptr<Database> database);
    ~Worlds();

    /// Answers any request of a client. With `worksInSteps` the caller has to hash passwords, see
    /// WebAnswer::passwordToHash.
    WebAnswer serve(const WebRequest& request);
    /// Returns the answer for a request whose password can't be hashed soon, as too many others wait.
    WebAnswer refuseBusy(const WebRequest& request) const;
    /// Returns a published file, valid until the next call, or nullptr when there is none or it is out of date.
    const Bytes* file(const std::string& path);

    /// Advance all worlds to the present: keepUp() in every cycle, catchUp() once after a start, see World.
    void keepUp(DateTime machineNow, int speed);
    void catchUp(DateTime machineNow);
    /// Set by the server. Work is then split into small steps with calls in between, and all changes happen within
    /// write(). doNextStep() does the next step and returns the time until the following one, or nothing when none is
    /// left.
    bool worksInSteps = false;
    std::optional<std::chrono::milliseconds> doNextStep();

    /// Runs `change` in a transaction and saves the result, or undoes it when `change` returns false. `onWritten` runs
    /// in the same transaction when something was written. Returns false when the database couldn't be written.
    bool write(const std::function<bool()>& change, const std::function<void()>& onWritten = {});
    /// The same for a change that returns nothing, as it can't be refused.
    template <class Change>
    requires std::is_void_v<std::invoke_result_t<Change>>
    bool write(const Change& change)
    {
        return write([&] {
            change();
            return true;
        });
    }
    /// As write(), for a request from outside. A city that it needs is woken or founded first and saved, so that a
    /// refusal doesn't undo that. `Written`: the request was granted, or refused and undone. `NotWritten`: the database
    /// couldn't be written. `NotReady`: the request has changed nothing and is to be repeated a little later, as it
    /// needs work that is done in threads. Without `worksInSteps` everything is done at once.
    enum class Outcome { Written, NotWritten, NotReady };
    Outcome carryOut(const std::function<bool()>& request, const std::function<void()>& onWritten = {});
    /// Returns whether the present request can be repeated later. Long work then has to throw NotReady.
    bool canRepeatRequest() const { return m_canRepeatRequest; }
    /// By sender: cities that requests have woken or founded. Each takes over a megabyte of memory for a minute or
    /// more, so a sender who visits them all has to wait in between.
    RateLimiter wokenCities{100, 3min};
    /// Called when a request waits for work that doNextStep() does.
    std::function<void()> onRequestWaits = [] {};

    /// Writes all changed records into the open transaction.
    void saveChanges();

    /// A world joins when it is created and leaves when it is destroyed. The first one's time is used for accounts.
    void join(World& world) { m_worlds.push_back(&world); }
    void leave(World& world) { std::erase(m_worlds, &world); }
    const std::vector<World*>& all() const { return m_worlds; }
    World* find(int worldID) const;
    DateTime now() const;
    DateTime machineNow() const;
    /// Returns the account that has logged in with this token.
    std::optional<Account> accountOf(std::string_view accountToken);

    const std::unique_ptr<Database> database;
    Accounts accounts;
    LastAnswers lastAnswers;
    OfferCodes offerCodes;
    Friends friends;
    Erasures erasures;
    NewPasswords newPasswords;
    Pages pages;

    static constexpr int kHttpsPort = 443;
    /// Where clients reach this machine. `port` is 0 until a server listens.
    struct {
        std::string protocol = "http";
        std::string host = "127.0.0.1";
        int port = 0;
    } address;
    /// Returns the full URL of a path.
    std::string addressOf(const std::string& path) const;

    /// Delivers a letter, a web page, to an account's owner. No e-mail is sent by these classes.
    std::function<void(const Account& to, const std::string& page)> sendLetter = [](const Account&,
                                                                                    const std::string&) {};
    /// Keeps a message from a player to the operator, of a kind such as "feedback". Returns false when it can't be
    /// kept.
    std::function<bool(const std::string& kind, const std::string& message)> keepMessage =
        [](const std::string&, const std::string&) { return false; };
    /// Keeps a report that a player forwards to the operator. Returns false when it can't be kept.
    std::function<bool(const Report& report)> keepReport = [](const Report&) { return false; };
    /// A planned downtime of the servers; DateTime() = none.
    struct Downtime {
        DateTime start;
        DateTime end;
    } downtime;  // by the machine's time
    /// The downtime by a world's time, which may be ahead of the machine's, or run faster.
    Downtime downtimeIn(const World& world) const;
    std::string changeLog;  // of the game, for the login screen
    std::string newsPage;   // a web page of the operator, for the login screen
    /// A web page of the operator for all players, and when it was written.
    struct {
        std::string page;
        DateTime written;
    } playersMessage;

private:
    bool doStepOfKeepUp();

    std::vector<World*> m_worlds;
    std::deque<std::function<void()>> m_steps;  // what keepUp() has left to do
    bool m_canRepeatRequest = false;
    std::string m_sender;        // of the present request; empty = this machine, which has no limits
    size_t m_lastSimulated = 0;  // counts up; modulo the number of worlds it is the index of the last simulated one
    Bytes m_file;                // the file that was asked for last
    std::unique_ptr<AccountServer> m_accountServer;
};
