#pragma once

#include "model/records/BuildingCalls.h"
#include "model/records/SessionCalls.h"
#include "tools/load/Filling.h"
#include "world/WorldPlan.h"

#include <QElapsedTimer>
#include <QTcpSocket>
#include <QTimer>

#include <functional>
#include <optional>
#include <random>
#include <string>
#include <vector>

/// Measurements of the server's answers.
struct Measurements {
    // Milliseconds
    std::vector<double> calls;
    std::vector<double> files;
    std::vector<double> pings;  // requests that need no work, sent all the time
    int64_t bytes = 0;          // sent to all players together
    int refused = 0;
    int granted = 0;
    int arrived = 0;  // in their cities
    int lost = 0;     // buildings or coins that the server has confirmed and lost
};

/// A connection to the server that sends one request at a time. If it breaks, it connects again and repeats the
/// request.
class Connection : public QObject {
public:
    Connection(quint16 port, int64_t& bytes);
    bool isWaiting() const { return bool(m_onAnswer); }
    using AnswerHandler = std::function<void(int status, const std::string& body, double milliseconds)>;
    void send(const char* method, const std::string& path, const std::string& token, const std::string& body,
              AnswerHandler onAnswer);

private:
    void connectAgain();
    void read();

    QTcpSocket m_socket;
    const quint16 m_port;
    QByteArray m_request;
    QByteArray m_answer;
    QElapsedTimer m_sinceRequest;
    AnswerHandler m_onAnswer;
    int64_t& m_bytes;
};

/// Plays like a client: logs in, loads the updates of the city and the empire, and sends a call every few seconds.
class TestClient : public QObject {
public:
    TestClient(quint16 port, Guest guest, unsigned seed, Measurements& measurements);
    void logIn();

private:
    void enterWorld(const std::string& token);
    void loadCity();
    void loadUpdate();
    void sendNextCall();
    void build();
    /// Checks that the player's `coins` are those that the server has last confirmed, less the `donated` ones.
    void checkCoins(double coins, double donated = 0);
    template <class Params>
    void call(Params request, std::function<void(const typename Call<Params>::ReturnData&)> onAnswer);
    /// Loads a file, such as an update of the city.
    void fetch(const std::string& path, std::function<void(bool isThere)> onAnswer);

    Connection m_calls;
    Connection m_files;
    Measurements& m_measurements;
    const Guest m_guest;
    WorldPlan m_plan;
    std::mt19937 m_chance;
    int64_t m_userID = 0;
    int64_t m_sessionID = 0;
    int64_t m_cityShardID = 0;
    int64_t m_updateID = 0;
    int32_t m_legionID = 0;
    int m_lastCallNumber = 0;
    double m_coins = -1;                         // that the server has last confirmed; -1 = unknown
    std::optional<PlaceBuildingParams> m_built;  // the request for the last building
    QTimer m_updateTimer;
    QTimer m_callTimer;
};
