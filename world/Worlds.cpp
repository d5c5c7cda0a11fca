/*
 * Serves the web requests of several worlds that share one database, and moves these worlds on
 * between requests. serve() chooses a world, a stored file or the account server by the path.
 * keepUp() queues the work of a tick, which it does at once or, with worksInSteps, leaves to
 * repeated calls of doNextStep(). write() puts the changes of all worlds into one transaction, and
 * carryOut() builds on it to repeat a request that needed a city which wasn't ready.
 */
#include "world/Worlds.h"

#include "base/Find.h"
#include "world/LongWork.h"
#include "world/World.h"
#include "world/accounts/AccountServer.h"

#include <QScopeGuard>

#include <algorithm>

// Members are initialized in the order of their declaration, so `database` must be declared before
// those that receive *database. `openDatabase` must not be null.
Worlds::Worlds(std::unique_ptr<Database> openDatabase)
    : database(std::move(openDatabase)),
      accounts(*database),
      lastAnswers(*database),
      offerCodes(*database),
      friends(*database),
      erasures(*this),
      newPasswords(*this),
      m_accountServer(std::make_unique<AccountServer>(*this))
{
}

Worlds::~Worlds() = default;

World* Worlds::find(int worldID) const
{
    const auto* found = findIn(m_worlds, worldID, [](const World* world) { return world->plan.worldID; });
    return found ? *found : nullptr;
}

std::string Worlds::addressOf(const std::string& path) const
{
    // Only https on its usual port omits the number; http on port 80 still gets ":80".
    const bool isUsualPort = address.protocol == "https" && address.port == kHttpsPort;
    return address.protocol + "://" + address.host + (isUsualPort ? "" : ":" + std::to_string(address.port)) + path;
}

// The first world's time stands for all, so m_worlds must not be empty here.
DateTime Worlds::now() const { return m_worlds.front()->now(); }

DateTime Worlds::machineNow() const { return m_worlds.front()->machineNow(); }

std::optional<Account> Worlds::accountOf(std::string_view accountToken)
{
    return accounts.findByToken(accountToken, Accounts::kAccountToken, machineNow());
}

Worlds::Downtime Worlds::downtimeIn(const World& world) const
{
    const auto toWorldTime = [&world](DateTime time) {
        if (time == DateTime()) return time;  // no downtime is planned
        // At a pace of 2, a downtime that starts in 30 minutes of machine time lies 60 minutes
        // ahead in the world's time.
        return world.now() + (time - world.machineNow()) * world.pace();
    };
    const Downtime planned{toWorldTime(downtime.start), toWorldTime(downtime.end)};
    // Servers often return earlier than planned. Clients would log their players out again until the planned end.
    const bool isOver = planned.start <= world.clock.calendar.runsSince;
    return isOver ? Downtime() : planned;
}

WebAnswer Worlds::refuseBusy(const WebRequest& request) const { return m_accountServer->refuseBusy(request); }

WebAnswer Worlds::serve(const WebRequest& request)
{
    // carryOut() counts the cities woken for a request against this sender.
    m_sender = request.sender;
    const auto forgetSender = qScopeGuard([this] { m_sender.clear(); });
    for (World* world : m_worlds)
        if (request.path == world->plan.callPath) {
            std::string answer = world->answer(request.body);
            return {answer.empty() ? WebAnswer::kTooEarly : 200, std::move(answer)};
        }
    if (request.path.starts_with("/shards/")) {
        const Bytes* found = file(request.path);
        if (!found) return {404};
        return {200, {found->begin(), found->end()}, "application/octet-stream"};
    }
    WebAnswer answer;
    // An attempt that returns false is undone, so a refused request, or one that still needs a
    // password's hash, changes nothing.
    const Outcome outcome = carryOut([&] {
        answer = m_accountServer->answer(request);
        return answer.status == 200 && !answer.passwordToHash;
    });
    if (outcome == Outcome::NotReady) return {WebAnswer::kTooEarly};
    // Without steps the hash is computed here and the request served again with it. With steps the
    // answer returns with passwordToHash still set.
    if (answer.passwordToHash && !worksInSteps) {
        WebRequest repeated = request;
        repeated.passwordHash = Secrets::hashPassword(answer.passwordToHash->text, answer.passwordToHash->salt);
        return serve(repeated);
    }
    // This replaces even a successful answer, as its changes weren't stored.
    if (outcome == Outcome::NotWritten) return refuse(503, AccountRefusals::DiskFull, "The world's disk is full.");
    return answer;
}

// The result points into m_file, so it's only valid until the next file is found.
const Bytes* Worlds::file(const std::string& path)
{
    auto found = findFile(*database, path);
    if (!found) return nullptr;
    m_file = std::move(*found);
    for (World* world : m_worlds) world->cities.keepAwake(path);
    return &m_file;
}

void Worlds::keepUp(DateTime machineNow, int speed)
{
    // Steps may run after this method has returned, so they copy the time, the speed and the
    // world's pointer.
    for (World* world : m_worlds)
        m_steps.push_back([=] {
            const LongWork work([=] { return "a tick of " + world->plan.name; });
            world->keepUp(machineNow, speed);
        });
    m_steps.push_back([this] {
        if (erasures.areDue()) write([this] { erasures.carryOut(); });
    });
    while (!worksInSteps && doStepOfKeepUp()) continue;
}

bool Worlds::doStepOfKeepUp()
{
    if (m_steps.empty()) return false;
    // The step leaves the queue before it runs, so it isn't repeated if it throws.
    const auto step = std::move(m_steps.front());
    m_steps.pop_front();
    step();
    return true;
}

void Worlds::catchUp(DateTime machineNow)
{
    for (World* world : m_worlds) world->catchUp(machineNow);
}

// Returns how long to pause before the next call, or nothing when no work is left until the next
// tick. Urgent work comes first, and each early return lets the caller do something else in
// between.
std::optional<std::chrono::milliseconds> Worlds::doNextStep()
{
    using std::chrono::steady_clock;
    constexpr auto kLongestStep = 5ms;
    constexpr auto kPauseForResting = 100ms;  // resting cities aren't urgent
    constexpr auto kPauseForThreads = 2ms;    // they do all the work that is left
    constexpr auto kNothingLeft = std::nullopt;
    if (doStepOfKeepUp()) return 0ms;
    for (World* world : m_worlds)
        if (world->doStepOfPublishing() || world->carryOutMissedEvent() || world->takeTurn()) return 0ms;
    // The empire's file comes before the cities' updates, as clients ask for this file after each update.
    if (std::ranges::any_of(m_worlds, &World::isPublishingEmpire)) return kPauseForThreads;
    const LongWork work([] { return "cities that catch up"; });
    Cities::Behind behind = Cities::Behind::None;
    // While a player waits for a city, no other resting cities are simulated.
    const bool alsoResting = std::ranges::none_of(m_worlds, &World::isPlayerWaiting);
    const bool isWritten = write([&] {
        const auto start = steady_clock::now();
        // The time is only checked between rounds, so a slow city can exceed the limit.
        while (steady_clock::now() - start < kLongestStep) {
            behind = Cities::Behind::None;
            for (size_t i = 0; i < m_worlds.size() && behind != Cities::Behind::Ready; ++i) {
                // The counter goes on across calls, so the worlds take turns: with three worlds, 8
                // selects index 2 and 9 selects index 0.
                ++m_lastSimulated;
                World& world = *m_worlds[m_lastSimulated % m_worlds.size()];
                // Ready must be the highest value of the enum, or the maximum could hide it from
                // the loops' conditions.
                behind = std::max(behind, world.catchUpNext(alsoResting));
            }
            if (behind != Cities::Behind::Ready) break;
        }
    });
    if (!isWritten) return kNothingLeft;  // try again after the next tick
    switch (behind) {
    case Cities::Behind::None:
        if (!alsoResting) return 0ms;  // resting cities may still be behind
        return kNothingLeft;
    case Cities::Behind::Resting: return kPauseForResting;
    case Cities::Behind::InThreads: return kPauseForThreads;
    case Cities::Behind::Ready: return 0ms;
    }
    return 0ms;
}

// True means that the transaction was committed, even if change() returned false and was undone.
// `onWritten` runs before the commit and only if the database was changed.
bool Worlds::write(const std::function<bool()>& change, const std::function<void()>& onWritten)
{
    {
        Database::Transaction transaction(*database);
        // Saved before the attempt begins, these changes survive when the attempt is undone.
        if (!worksInSteps) saveChanges();  // tests and tools change records directly
        {
            Database::Attempt attempt(*database);
            const int64_t formerChanges = database->countChanges();
            if (change()) {
                saveChanges();
                if (onWritten && database->countChanges() != formerChanges) onWritten();
            } else {
                attempt.undo();
                for (World* world : m_worlds) world->undoChanges();
            }
        }
        if (transaction.commit()) return true;
    }
    for (World* world : m_worlds) world->dropCache();  // the records are read again from the database
    return false;
}

Worlds::Outcome Worlds::carryOut(const std::function<bool()>& request, const std::function<void()>& onWritten)
{
    while (true) {
        std::optional<NotReady> missing;
        const auto attempt = [&] {
            bool isGranted = false;
            m_canRepeatRequest = worksInSteps;  // without steps, long work is done at once
            try {
                isGranted = request();
            } catch (const NotReady& notReady) {
                // Caught inside the attempt, so that write() gets false and undoes what the
                // request had changed so far.
                missing = notReady;
            }
            m_canRepeatRequest = false;
            return isGranted;
        };
        const bool isWritten = write(attempt, onWritten);
        if (!missing) return isWritten ? Outcome::Written : Outcome::NotWritten;
        // Without a world there is no city to wake here.
        const bool isLeftToThreads = !missing->world;
        const bool mustPause = !wokenCities.isAllowed(m_sender);
        if (isLeftToThreads || mustPause || !missing->world->isCityReady(missing->shardID)) {
            onRequestWaits();
            return Outcome::NotReady;
        }
        wokenCities.count(m_sender);
        // The city can be woken or founded at once. Then the request is tried again.
        const auto wake = [&] {
            missing->world->visit(missing->shardID);
            return true;
        };
        // Waking has a transaction of its own, so it outlasts the undone attempt. Each pass wakes
        // one city: a request that needs two such cities runs three times, and must therefore bear
        // being started anew.
        if (!write(wake)) return Outcome::NotWritten;
    }
}

void Worlds::saveChanges()
{
    for (World* world : m_worlds) world->saveChanges();
}
