/*
 * Simulates players over real HTTP connections and records how the server answers. Each TestClient
 * has two Connections, one for calls and one for files, so that a slow call doesn't delay the
 * updates. It goes from logIn() through enterWorld() to loadCity(), which starts two timers: one
 * loads updates, the other sends random calls. All clients add to Measurements that they share
 * with their owner. What the server has confirmed, such as coins and the last building, stays in
 * the client, so it can be compared after the server was killed and started again.
 */
#include "tools/load/TestClient.h"

#include "model/empire/EmpireFile.h"
#include "model/records/AccountReplies.h"
#include "model/records/AccountRequests.h"
#include "model/records/LegionCalls.h"
#include "model/records/MessageCalls.h"
#include "model/shard/ShardFiles.h"
#include "model/shard/ShardLayout.h"
#include "net/Envelope.h"
#include "world/World.h"
#include "world/Worlds.h"

namespace {

constexpr auto kBetweenCalls = 5s;

}

// ---- Connection

Connection::Connection(quint16 port, int64_t& bytes) : m_port(port), m_bytes(bytes)
{
    m_socket.setSocketOption(QAbstractSocket::LowDelayOption, 1);
    connect(&m_socket, &QTcpSocket::readyRead, this, [this] { read(); });
    // A failed attempt reports an error as well, so this repeats about every 100 ms until the
    // server is back.
    connect(&m_socket, &QTcpSocket::errorOccurred, this,
            [this] { QTimer::singleShot(100ms, this, [this] { connectAgain(); }); });
    connectAgain();
}

// Starts afresh: abort() drops what is left of the old connection, and half an answer must not be
// mixed with the next one. A pending request is written at once, since the socket buffers it until
// it is connected. m_sinceRequest keeps running, so the measured time includes the outage.
void Connection::connectAgain()
{
    m_socket.abort();
    m_answer.clear();
    m_socket.connectToHost("127.0.0.1", m_port);
    if (m_onAnswer) m_socket.write(m_request);
}

// Only one request may be under way, as a second would replace the handler of the first; callers
// that could overlap ask isWaiting() before. The handler must not be empty, because its presence
// marks a pending request.
void Connection::send(const char* method, const std::string& path, const std::string& token, const std::string& body,
                      AnswerHandler onAnswer)
{
    m_onAnswer = std::move(onAnswer);
    std::string request =
        std::string(method) + " " + path + " HTTP/1.1\r\nHost: 127.0.0.1\r\nContent-Type: text/plain\r\n";
    if (!token.empty()) request += "Authorization: Bearer " + token + "\r\n";
    request += "Content-Length: " + std::to_string(body.size()) + "\r\n\r\n" + body;
    m_request = QByteArray::fromStdString(request);
    m_sinceRequest.start();
    // While the connection is broken, the request waits for connectAgain().
    if (m_socket.state() != QAbstractSocket::UnconnectedState) m_socket.write(m_request);
}

// An answer can arrive in several pieces, so they are collected until headers and body are
// complete. If the blank line ends at byte 104 and the length is 20, nothing happens before 124
// bytes are there.
void Connection::read()
{
    m_answer += m_socket.readAll();
    static const QByteArray kEndOfHeaders = "\r\n\r\n";
    const qsizetype endOfHeaders = m_answer.indexOf(kEndOfHeaders);
    if (endOfHeaders < 0) return;
    const qsizetype bodyStart = endOfHeaders + kEndOfHeaders.size();
    static const QByteArray kLengthHeader = "content-length:";
    const qsizetype lengthStart = m_answer.toLower().indexOf(kLengthHeader) + kLengthHeader.size();
    const qsizetype lengthEnd = m_answer.indexOf("\r\n", lengthStart);
    const qsizetype length = m_answer.mid(lengthStart, lengthEnd - lengthStart).trimmed().toInt();
    if (m_answer.size() < bodyStart + length) return;
    // Counts the headers, too.
    m_bytes += m_answer.size();
    const int status = m_answer.mid(9, 3).toInt();  // after "HTTP/1.1 "
    const std::string body = m_answer.mid(bodyStart, length).toStdString();
    m_answer.clear();
    const AnswerHandler onAnswer = std::exchange(m_onAnswer, {});  // first, since the handler may send the next request
    onAnswer(status, body, double(m_sinceRequest.nsecsElapsed()) / 1e6);
}

// ---- TestClient

TestClient::TestClient(quint16 port, Guest guest, unsigned seed, Measurements& measurements)
    : m_calls(port, measurements.bytes),
      m_files(port, measurements.bytes),
      m_measurements(measurements),
      m_guest(std::move(guest)),
      m_chance(seed)
{
    while (m_plan.worldID != m_guest.worldID) m_plan = m_plan.next();
    m_updateTimer.setTimerType(Qt::PreciseTimer);
    m_callTimer.setTimerType(Qt::PreciseTimer);
    m_updateTimer.callOnTimeout(this, [this] { loadUpdate(); });
    m_callTimer.callOnTimeout(this, [this] { sendNextCall(); });
}

// Numbers and sends a call, and counts its reply as granted or refused. The time is recorded even
// if the reply can't be read, but then neither counter changes. An empty onAnswer is allowed.
template <class Params>
void TestClient::call(Params request, std::function<void(const typename Call<Params>::ReturnData&)> onAnswer)
{
    const PostParams envelope = envelopeOf(request, m_userID, m_sessionID, ++m_lastCallNumber);
    m_calls.send("POST", m_plan.callPath, {}, toJson(envelope),
                 [this, onAnswer = std::move(onAnswer)](int, const std::string& body, double milliseconds) {
                     m_measurements.calls.push_back(milliseconds);
                     typename Call<Params>::ReturnData reply;
                     if (!fromJson(body, reply)) return;
                     ++(reply.Success ? m_measurements.granted : m_measurements.refused);
                     if (onAnswer) onAnswer(reply);
                 });
}

// Unlike in call(), onAnswer must not be empty. Files that aren't there are measured as well.
void TestClient::fetch(const std::string& path, std::function<void(bool)> onAnswer)
{
    m_files.send("GET", path, {}, {},
                 [this, onAnswer = std::move(onAnswer)](int status, const std::string&, double milliseconds) {
                     m_measurements.files.push_back(milliseconds);
                     onAnswer(status == 200);
                 });
}

// Goes to the connection directly instead of through call(), so the time of the login isn't
// recorded. If the reply can't be read, the client stays idle.
void TestClient::logIn()
{
    const LoginGuestData guest{.device_id = m_guest.id};
    m_calls.send("POST", "/api/account/zelcor/login", {}, toJson(guest), [this](int, const std::string& body, double) {
        if (ProfileResponse reply; fromJson(body, reply)) enterWorld(reply.token);
    });
}

void TestClient::enterWorld(const std::string& token)
{
    m_calls.send("GET", "/world/play/" + std::to_string(m_plan.worldID), token, {},
                 [this, token](int status, const std::string& body, double) {
                     // The world isn't ready yet, so the same token is tried again after half a
                     // second.
                     if (status == WebAnswer::kTooEarly)
                         return QTimer::singleShot(500ms, this, [this, token] { enterWorld(token); });
                     ZelcorEnterWorldResponse entry;
                     if (!fromJson(body, entry)) return;
                     const LoginUserAccountTokenParams login{.token = entry.token, .worldID = m_plan.worldID};
                     call(login, [this](const LoginUserAccountToken_ReturnData& reply) {
                         // Stored before loadCity(), because call() puts both into every envelope.
                         // The login itself is still sent with zeros.
                         m_userID = reply.userID;
                         m_sessionID = reply.sessionID;
                         if (!elementsOf(reply.userShardEntries).empty())
                             m_cityShardID = reply.userShardEntries->front().ShardID;
                         if (!elementsOf(reply.legions).empty()) m_legionID = reply.legions->front().legionID;
                         // A player without a city stops here: the timers don't start, and the
                         // player isn't counted as arrived.
                         if (m_cityShardID > 0) loadCity();
                     });
                 });
}

/// Loads the whole city, as a client does.
void TestClient::loadCity()
{
    call(GetInitialShardInfoParams{.thisShardID = m_cityShardID}, [this](const GetInitialShardInfo_ReturnData& reply) {
        using namespace ShardFiles;
        // If the reply names 120, the client starts with 119 and derives the numbers of the base
        // and snapshot files from it.
        m_updateID = reply.updateID - 1;  // the reply names the next update
        ++m_measurements.arrived;
        fetch(basePath(m_cityShardID, baseNumber(m_updateID)), [this](bool) {
            fetch(snapshotPath(m_cityShardID, snapshotNumber(m_updateID)), [this](bool) { loadUpdate(); });
        });
        // The timers start while the base and the snapshot may still be loading; loadUpdate()
        // ignores its timer until then.
        m_updateTimer.start(World::kCycle);
        m_callTimer.start(kBetweenCalls);
    });
}

// Loads the city's update and then the empire's, and only then moves on: after 119 of the city and
// 118 of the empire comes 120. If the city's file isn't there yet, the number stays and the next
// timer tries it again.
void TestClient::loadUpdate()
{
    if (m_files.isWaiting()) return;
    fetch(ShardFiles::updatePath(m_cityShardID, m_updateID), [this](bool isThere) {
        if (!isThere) return;
        // The newest file of the empire is one update behind those of the cities.
        fetch(EmpireFile::path(m_plan.worldID, m_updateID - 1), [this](bool) { ++m_updateID; });
    });
}

/// Sends a call of a random kind.
void TestClient::sendNextCall()
{
    // The previous call is still unanswered, for example while the server restarts, so this turn
    // is left out.
    if (m_calls.isWaiting()) return;
    const auto pick = [this](int count) { return int(m_chance() % unsigned(count)); };
    // One more than the numbered cases below, so that 7 falls to the default and builds.
    constexpr int kKinds = 8;
    switch (pick(kKinds)) {
    case 0:
        return call(SendShardChatParams{.thisShardID = m_cityShardID, .body = "Salve! " + std::to_string(pick(1000))},
                    {});
    case 1: return call(GetReportsParams(), {});
    case 2: return call(GetMailParams(), {});
    case 3: return call(MoveLegionParams{.legionID = m_legionID, .targetShardID = m_cityShardID, .asFriend = true}, {});
    case 4: {
        const DonateDenariiToCityfundParams gift{.amount = 1};
        return call(gift, [this, gift](const auto& reply) {
            if (reply.Success) checkCoins(reply.coinBase, gift.amount);
        });
    }
    // No coins were spent here, so the amount must be the one last confirmed.
    case 5: return call(GetUserCurrenciesParams(), [this](const auto& reply) { checkCoins(reply.coinBase); });
    case 6:
        if (!m_built) return build();
        // The building still occupies the place. If the server grants the request again, it has lost the building.
        return call(*m_built, [this](const auto& reply) { m_measurements.lost += reply.Success; });
    default: return build();
    }
}

// Tries a random place, which the server may refuse. Only a granted request is remembered, and it
// replaces the one before, so case 6 checks the latest building only.
void TestClient::build()
{
    PlaceBuildingParams request{.thisShardID = m_cityShardID,
                                .buildAction = m_chance() % 2 ? buildingTypes::Well : buildingTypes::House};
    request.atX = int(m_chance() % ShardLayout::kMapWidth);
    request.atY = int(m_chance() % ShardLayout::kMapHeight);
    call(request, [this, request](const auto& reply) {
        if (reply.Success) {
            m_built = request;
            // Taken over without a check, since the price of the building isn't known here.
            m_coins = reply.coinBase;
        }
    });
}

void TestClient::checkCoins(double coins, double donated)
{
    const bool isKnown = m_coins >= 0;
    // With 500 confirmed and 1 donated, 499 is right, while 500 or 498 counts as a loss. The
    // tolerance absorbs rounding.
    if (isKnown && std::abs(m_coins - donated - coins) > 0.01) ++m_measurements.lost;
    // Taken over even after a mismatch, so that one loss isn't counted again at each later check.
    m_coins = coins;
}
