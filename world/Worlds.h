#pragma once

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

class AccountServer;
class World;

struct WebRequest {
    std::string method;  // "GET", "POST", …
    std::string path;    // without the query
    std::string token;   // of the Authorization header
    std::string body;
    std::string orderNumber{};                        // of an order that is done once, however often it arrives
    std::string language{};                           // that its sender reads: "de"
    std::string sender{};                             // see senderOf()
    std::optional<Secrets::PasswordHash> password{};  // of the one in its body, once an answer has asked for it
};
struct WebAnswer {
    static constexpr int kTooEarly = 425;  // the server asks again, and tells nobody
    int status = 200;
    std::string body;
    std::string type = "application/json";

    /// The request is asked again with the hash of this password, which is worked out beside the rules.
    struct Password {
        std::string text;
        Bytes salt;
    };
    std::optional<Password> hashFirst{};
};

/// All that this machine runs: people's accounts, and the worlds in which they play. They lie in one database, so that
/// who plays a card or moves from one world to another does it whole or not at all. It knows nothing of sockets and has
/// no clock. Every answer is written down before it is given.
class Worlds {
public:
    explicit Worlds(std::unique_ptr<Database> database);
    ~Worlds();

    /// Answers whatever a client may ask this machine for. In steps it leaves the hashing of passwords to the server.
    WebAnswer serve(const WebRequest& request);
    /// When too many passwords wait already.
    WebAnswer refuseBusy(const WebRequest& request) const;
    /// None for a file that was never published or is out of date.
    const Bytes* file(const std::string& path);

    /// Lets all worlds live on to the present, see World.
    void keepUp(DateTime machineNow, int speed);
    void catchUp(DateTime machineNow);
    /// The server sets this: nothing changes but within write(). Each world, what many have to be told, and most
    /// cities, follow the time in small steps, with calls in between: liveOn() says in how many milliseconds the next
    /// one is due, and -1 when none is.
    bool goesInSteps = false;
    int liveOn();

    /// Does what a request asks and keeps it, unless `change` returns false: it was refused, and nothing has happened.
    /// False when it couldn't be written. `changed` runs when something has been, and belongs to it.
    bool write(const std::function<bool()>& change, const std::function<void()>& changed = {});
    /// What has been changed so far belongs to the transaction that is open.
    void saveChanges();

    /// A world joins when it is made, and leaves when it ends. The first is the one that accounts live by.
    void join(World& world) { m_worlds.push_back(&world); }
    void leave(World& world) { std::erase(m_worlds, &world); }
    const std::vector<World*>& all() const { return m_worlds; }
    World* find(int worldID) const;
    DateTime now() const;
    DateTime machineNow() const;

    const std::unique_ptr<Database> database;
    Accounts accounts;
    LastAnswers lastAnswers;
    OfferCodes offerCodes;
    Friends friends;
    Erasures erasures;
    NewPasswords newPasswords;
    Pages pages;

    /// Where clients reach this machine, once a server listens.
    struct {
        std::string protocol = "http", host = "127.0.0.1";
        int port = 0;
    } address;
    /// The whole address of a path here.
    std::string addressOf(const std::string& path) const;

    /// Nobody on this machine sends e-mail: whoever runs it brings the letters, each a web page.
    std::function<void(const Account& to, const std::string& page)> sendLetter = [](const Account&,
                                                                                    const std::string&) {};
    /// What players write to whoever runs these worlds: "feedback", and their words. False when they can't be kept.
    std::function<bool(const std::string& kind, const std::string& words)> hearPlayer =
        [](const std::string&, const std::string&) { return false; };
    /// The servers close for a while, as all players are told in time; the minimum date = nobody plans to.
    struct Downtime {
        DateTime start, end;
    } downtime;  // by the machine's clock
    /// By a world's time, which players see: it may be ahead of the machine's, or quicker.
    Downtime downtimeIn(const World& world) const;
    std::string changeLog;  // of the game, for its login screen
    std::string newsPage;   // for the same, a web page from whoever runs these worlds
    /// From him to all players: a web page, and when it was written.
    struct {
        std::string page;
        DateTime written;
    } playersMessage;

private:
    bool takeStep();

    std::vector<World*> m_worlds;
    std::deque<std::function<void()>> m_steps;  // to the present
    size_t m_lastToLiveOn = 0;                  // of the worlds: they do so in turn
    Bytes m_file;                               // the last one that was asked for
    std::unique_ptr<AccountServer> m_accountServer;
};
