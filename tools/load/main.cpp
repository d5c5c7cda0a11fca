// Measures how many players a machine can serve: fills a world with players, lets some of them play over the socket,
// and prints the server's response times.
//     pomerium-load [SECONDS] [PLAYERS] [PEOPLE] [FOLDER]
//     pomerium-load odd [REQUESTS] [PEOPLE] [FOLDER]
//     pomerium-load night [PLAYERS] [PEOPLE] [FOLDER]
// PEOPLE live in the world, and PLAYERS of them log in.
// "odd" measures invalid requests, REQUESTS of each call. "night" measures how long the players wait for their cities
// when all of them log in at once, after the world has stood still for ten hours.
// The filled world stays in FOLDER for the next run, which plays in a copy. At the end the server is killed several
// times, to check that nothing it has confirmed is lost.

#include "base/LocalWorldLines.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "model/rules/EconomyEnums.h"
#include "model/rules/EmpireMapEnums.h"
#include "tools/Memory.h"
#include "tools/load/Filling.h"
#include "tools/load/OddRequests.h"
#include "tools/load/TestClient.h"
#include "world/storage/Database.h"

#include <QCoreApplication>
#include <QProcess>

#include <algorithm>
#include <cstdio>
#include <fstream>
#include <memory>

namespace fs = std::filesystem;

namespace {

constexpr const char* kPingPath = "/shards/none";  // doesn't exist, so the server answers without any work

double quantile(std::vector<double> values, double share)
{
    if (values.empty()) return 0;
    const auto position = values.begin() + ptrdiff_t(share * double(values.size() - 1));
    std::ranges::nth_element(values, position);
    return *position;
}

/// The processor time of all threads.
double processorSeconds(qint64 process)
{
    double seconds = 0;
    for (const auto& thread : fs::directory_iterator("/proc/" + std::to_string(process) + "/task")) {
        std::ifstream file(thread.path() / "schedstat");
        double nanoseconds = 0;
        file >> nanoseconds;
        seconds += nanoseconds / 1e9;
    }
    return seconds;
}

/// Starts the server on a port; 0 means any free one. Returns the port in use, or 0 if the server doesn't start.
quint16 start(QProcess& server, const fs::path& folder, quint16 port)
{
    server.start(QCoreApplication::applicationDirPath() + "/pomerium-world",
                 {"--port", QString::number(port), "--data", QString::fromStdString(folder.string())});
    while (server.waitForReadyRead(10min / 1ms))
        while (server.canReadLine())
            if (const QByteArray line = server.readLine(); line.startsWith(kAddressLine))
                return line.mid(line.lastIndexOf(':') + 1).trimmed().toUShort();
    return 0;
}

/// Makes the collectors of some players return within the next hour.
void sendCollectors(Database& database)
{
    constexpr int64_t kPlayersPerCollector = 50;
    const DateTime now{database.number("SELECT MAX(now) FROM worlds"), DateTime::Kind::Universal};
    database.run(
        "UPDATE citizens SET citizen = json_set(citizen, '$.explorers', json_array(json_object("
        " 'ExplorersID', number, 'UserID', userID, 'ShardID', json_extract(citizen, '$.cityData[0].thisShardID'),"
        " 'State', ?, 'CommodityType', ?, 'AmountRemaining', 10, 'EndDate', ?)))"
        " WHERE accountID > 0 AND number % ? = 0",
        toInt(ExplorerStates::Return), toInt(Commodities::Wood), (now + 1h).toText(), kPlayersPerCollector);
}

void printMeasurements(const char* when, const Measurements& measurements, int players, double seconds, qint64 server,
                       double processorTime)
{
    const auto answers = double(measurements.calls.size() + measurements.files.size());
    std::printf("%s: %.0f answers a second, %.0f %% of a core\n", when, answers / seconds,
                processorTime / seconds * 100);
    for (const auto& [name, times] : {std::pair("calls", &measurements.calls), {"files", &measurements.files}})
        std::printf("  %s: median %.1f ms, slowest hundredth %.1f ms, slowest %.1f ms\n", name, quantile(*times, 0.5),
                    quantile(*times, 0.99), quantile(*times, 1));
    std::printf("  longest pause %.0f ms; pauses above 50 ms: %td\n", quantile(measurements.pings, 1),
                std::ranges::count_if(measurements.pings, [](double milliseconds) { return milliseconds > 50; }));
    std::printf("  %.0f kB a minute to each player; memory %.0f MB, at most %.0f MB; %d granted, %d refused, %d lost\n",
                double(measurements.bytes) / 1000 / players / seconds * 60, megabytes("VmRSS:", std::to_string(server)),
                megabytes("VmHWM:", std::to_string(server)), measurements.granted, measurements.refused,
                measurements.lost);
}

/// Stores when the server last ran, whatever the age of the folder: just now, or ten hours ago with collectors on their
/// way home.
void prepareWorld(const fs::path& folder, bool isAfterNight)
{
    Database world(folder / kWorldFile);
    const DateTime now = DateTime::machineNow();
    world.run("UPDATE worlds SET machineNow = ?", (isAfterNight ? now - 10h : now).ticks);
    if (isAfterNight) sendCollectors(world);
}

void waitForAnswer(Connection& connection)
{
    QEventLoop loop;
    connection.send("GET", kPingPath, {}, {}, [&](int, const std::string&, double) { loop.quit(); });
    loop.exec();
}

/// Prints how long it takes until all players are in their cities, or how many there are after two minutes.
void printArrivals(const Measurements& measurements, int players, const QElapsedTimer& time)
{
    constexpr auto kLongestWait = 2min;
    int printed = 0;
    while (measurements.arrived < players && !time.hasExpired(kLongestWait / 1ms)) {
        QCoreApplication::processEvents(QEventLoop::WaitForMoreEvents);
        if (measurements.arrived < printed + players / 10) continue;
        printed = measurements.arrived;
        std::printf("%d are in after %.1f s\n", printed, double(time.elapsed()) / 1000);
    }
    std::printf("%d of %d are in after %.1f s; longest pause %.0f ms\n", measurements.arrived, players,
                double(time.elapsed()) / 1000, quantile(measurements.pings, 1));
}

/// Kills the server and lets the players check for some seconds that nothing is lost. Returns false if it doesn't start
/// again.
bool killAndRestart(QProcess& server, const fs::path& folder, quint16 port, Measurements& measurements)
{
    constexpr auto kTimeForChecks = 10s;
    server.kill();
    server.waitForFinished();
    if (!start(server, folder, port)) return false;
    measurements = {};
    QTimer::singleShot(kTimeForChecks, qApp, &QCoreApplication::quit);
    QCoreApplication::exec();
    const double outage = quantile(measurements.pings, 1) / 1000;  // the longest ping waits for the new server
    std::printf("Killed, and back after %.1f s: %d granted, %d refused, %d lost\n", outage, measurements.granted,
                measurements.refused, measurements.lost);
    return true;
}

struct Run {
    fs::path folder;
    quint16 port = 0;
    int players = 0;
    std::chrono::milliseconds time{};  // of play, after the players have logged in
    bool isAfterNight = false;
};

/// Lets the players log in and play, and prints the measurements. After a night they only log in. Returns false if the
/// server doesn't start again after a kill.
bool playAndMeasure(const Run& run, std::vector<Guest> guests, QProcess& server)
{
    int64_t ignored = 0;
    Connection pinger(run.port, ignored);
    QElapsedTimer time;
    time.start();
    waitForAnswer(pinger);
    if (run.isAfterNight) std::printf("The first answer came after %.1f s\n", double(time.elapsed()) / 1000);

    // Shuffled, so that the players come from many cities instead of filling a few.
    std::ranges::shuffle(guests, std::mt19937(1));
    Measurements measurements;
    std::vector<std::unique_ptr<TestClient>> crowd;
    constexpr std::chrono::milliseconds kTimeToArrive = 30s;
    for (int i = 0; i < run.players && i < int(guests.size()); ++i) {
        crowd.push_back(std::make_unique<TestClient>(run.port, guests[i], unsigned(i), measurements));
        const auto pause = run.isAfterNight ? 0ms : kTimeToArrive / run.players;
        QTimer::singleShot(i * pause, Qt::PreciseTimer, crowd.back().get(), &TestClient::logIn);
    }
    std::function<void()> ping = [&] {
        pinger.send("GET", kPingPath, {}, {}, [&](int, const std::string&, double milliseconds) {
            measurements.pings.push_back(milliseconds);
            QTimer::singleShot(2ms, &pinger, ping);
        });
    };
    ping();
    if (run.isAfterNight) {
        printArrivals(measurements, run.players, time);
        return true;
    }

    const auto measure = [&](const char* when, std::chrono::milliseconds duration) {
        const double usedBefore = processorSeconds(server.processId());
        measurements = {};
        QTimer::singleShot(duration, qApp, &QCoreApplication::quit);
        QCoreApplication::exec();
        printMeasurements(when, measurements, run.players, duration / 1.0s, server.processId(),
                          processorSeconds(server.processId()) - usedBefore);
    };
    measure("While they log in", kTimeToArrive);
    measure("While they play", run.time);
    constexpr int kKills = 5;
    for (int kill = 0; kill < kKills; ++kill)
        if (!killAndRestart(server, run.folder, run.port, measurements)) return false;
    return true;
}

}

int main(int argc, char** argv)
{
    QCoreApplication application(argc, argv);
    const std::vector<std::string_view> arguments(argv, argv + argc);
    const auto numberArgument = [&](int index, int defaultValue) {
        return numberIn<int>(valueAt(arguments, index)).value_or(defaultValue);
    };
    const bool isAfterNight = valueAt(arguments, 1) == "night";
    const bool isOdd = valueAt(arguments, 1) == "odd";
    const auto time = numberArgument(1, 60) * 1s;  // of play; "odd" and "night" don't need it
    const int players = numberArgument(2, 500);
    const int numPeople = numberArgument(3, 10'000);
    const fs::path filled = argc > 4 ? argv[4] : fs::temp_directory_path() / "pomerium-load";
    const int numAlliances = numPeople * 3 / 100;
    std::vector<Guest> guests = fill(filled, numPeople, numAlliances);
    const fs::path folder = filled.string() + "-played";
    fs::remove_all(folder);
    fs::copy(filled, folder);
    if (isOdd) {
        sendOddRequests(folder, guests, numberArgument(2, 100));
        fs::remove_all(folder);
        return 0;
    }

    prepareWorld(folder, isAfterNight);
    QProcess server;
    server.setProcessChannelMode(QProcess::ForwardedErrorChannel);
    const quint16 port = start(server, folder, 0);
    if (!port) {
        logError("The world doesn't start.");
        return 1;
    }

    const Run run{.folder = folder, .port = port, .players = players, .time = time, .isAfterNight = isAfterNight};
    if (!playAndMeasure(run, std::move(guests), server)) {
        logError("The world doesn't start again.");
        return 1;
    }
    server.terminate();
    server.waitForFinished();
    fs::remove_all(folder);
    return 0;
}
