/*
 * Runs QtHttp against real servers on this machine to check what can't be seen with a fake
 * connection: timeouts, gateways and encryption. The servers live in the test's own thread, so
 * their slots run while answerTo() waits for the client. Each test creates its own
 * QCoreApplication first, because Qt's sockets need its event loop.
 */
#include "base/Log.h"
#include "net/tests/AnswerTo.h"

#include <QCoreApplication>
#include <QProcess>
#include <QSslCertificate>
#include <QSslKey>
#include <QSslServer>
#include <QSslSocket>
#include <QTemporaryDir>

#include <gmock/gmock.h>

namespace {

/// A server with a self-signed certificate.
struct Impostor {
    QTemporaryDir folder;
    QSslServer server;
    QByteArray received;

    // Returns false if openssl can't be started or leaves no key, or if no port can be opened. The
    // system chooses the port.
    bool listen()
    {
        const QString key = folder.filePath("key");
        const QString certificate = folder.filePath("certificate");
        QProcess maker;
        // The certificate names localhost correctly, so its unknown issuer is the one thing left
        // for the client to object to. `-nodes` leaves the key without a passphrase, which QSslKey
        // would otherwise need.
        maker.start("openssl", {"req", "-x509", "-newkey", "rsa:2048", "-nodes", "-subj", "/CN=localhost", "-addext",
                                "subjectAltName=DNS:localhost", "-keyout", key, "-out", certificate});
        QFile keyFile(key);
        if (!maker.waitForFinished() || !keyFile.open(QFile::ReadOnly)) return false;
        QSslConfiguration configuration;
        configuration.setLocalCertificate(QSslCertificate::fromPath(certificate).value(0));
        configuration.setPrivateKey(QSslKey(&keyFile, QSsl::Rsa));
        server.setSslConfiguration(configuration);
        // newConnection would come too early, before the encrypted connection has been negotiated
        // and can be fetched from the queue.
        QObject::connect(&server, &QTcpServer::pendingConnectionAvailable, &server, [this] {
            QTcpSocket* connection = server.nextPendingConnection();
            QObject::connect(connection, &QTcpSocket::readyRead, connection, [this, connection] {
                received += connection->readAll();
                connection->write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{}");
            });
        });
        return server.listen(QHostAddress::LocalHost);
    }
};

/// After a change of network all connections are dead, and each of them has an unanswered request.
TEST(QtHttp, recoversFromDeadConnections)
{
    // QCoreApplication keeps a reference to this variable, which therefore has to outlive it.
    int argc = 0;
    QCoreApplication application(argc, nullptr);
    QTcpServer server;
    bool isDead = true;
    QObject::connect(&server, &QTcpServer::newConnection, &server, [&] {
        QTcpSocket* connection = server.nextPendingConnection();
        // `wasDead` is copied when the connection opens. Old connections thus stay dead after
        // `isDead` changes, and only a new one can bring a complete answer. A dead one promises
        // nine bytes and sends one.
        QObject::connect(connection, &QTcpSocket::readyRead, connection, [&, connection, wasDead = isDead] {
            const char* const unfinishedAnswer = "HTTP/1.1 200 OK\r\nContent-Length: 9\r\n\r\n{";
            connection->write(wasDead ? unfinishedAnswer : "HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{}");
        });
    });
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    const std::string url = "http://127.0.0.1:" + std::to_string(server.serverPort()) + "/";

    QtHttp http;
    int numAnswers = 0;
    constexpr int kNumConnections = 6;  // Qt opens no more to one server
    // These requests occupy every connection that Qt allows to this server, so the next one can't
    // get an answer and ends after 500 ms. The one after it has to succeed although these six are
    // still waiting.
    for (int i = 0; i < kNumConnections; ++i)
        http.send({"POST", url, {}, "{}", 1min}, [&](const HttpAnswer&) { ++numAnswers; });
    const HttpAnswer lostAnswer = answerTo(http, {"POST", url, {}, "{}", 500ms});
    EXPECT_EQ(lostAnswer.status, 0);
    isDead = false;
    EXPECT_EQ(answerTo(http, {"POST", url, {}, "{}"}).status, 200);
    EXPECT_EQ(numAnswers, 0) << "the first requests wait for a minute";
}

/// Otherwise a restart of the world would end sessions, and a registration whose answer was lost would cost the city.
TEST(QtHttp, countsAWorldBehindASilentGatewayAsNotAnswering)
{
    int argc = 0;
    QCoreApplication application(argc, nullptr);
    QTcpServer server;
    QByteArray status;
    QObject::connect(&server, &QTcpServer::newConnection, &server, [&] {
        QTcpSocket* connection = server.nextPendingConnection();
        QObject::connect(connection, &QTcpSocket::readyRead, connection, [&, connection] {
            connection->write("HTTP/1.1 " + status + "\r\nContent-Length: 2\r\n\r\n{}");
        });
    });
    ASSERT_TRUE(server.listen(QHostAddress::LocalHost));
    QtHttp http;
    // A gateway sends 502 or 504 if it gets no proper answer from the server behind it. QtHttp
    // reports both as status 0 and sets `isWorldSilent`, but passes on a 503 unchanged.
    const struct {
        const char* status;
        int expected;
    } cases[] = {{"502 Bad Gateway", 0}, {"504 Gateway Timeout", 0}, {"503 Service Unavailable", 503}};
    for (const auto& sample : cases) {
        status = sample.status;
        const std::string url = "http://127.0.0.1:" + std::to_string(server.serverPort()) + "/";
        const HttpAnswer answer = answerTo(http, {"POST", url, {}, "{}"});
        EXPECT_EQ(answer.status, sample.expected) << sample.status;
        EXPECT_EQ(answer.isWorldSilent, sample.expected == 0) << sample.status;
    }
}

TEST(QtHttp, refusesInsecureServers)
{
    int argc = 0;
    QCoreApplication application(argc, nullptr);
    Impostor impostor;
    ASSERT_TRUE(impostor.listen()) << "openssl is missing";

    QtHttp http;
    const auto post = [&](const std::string& url) {
        return answerTo(http, {"POST", url, {{"Authorization", "Bearer token"}}, "{}"});
    };
    std::string log;
    // The sink refers to the local `log`, so it is removed as soon as the request has ended.
    setLogSink([&log](LogLevel, std::string_view text) { log += text; });
    const HttpAnswer answer = post("https://localhost:" + std::to_string(impostor.server.serverPort()) + "/");
    setLogSink({});
    EXPECT_THAT(log, testing::HasSubstr("certificate")) << "the operator has to learn what is wrong";
    EXPECT_EQ(answer.status, 0);
    EXPECT_FALSE(answer.failure.empty());
    // The token in the header must not have left the client: the connection has to fail before the
    // request is written.
    EXPECT_TRUE(impostor.received.isEmpty()) << impostor.received.toStdString();

    // Unencrypted requests are only sent to this machine, and similar names don't count.
    for (const char* url : {"http://example.org/", "http://localhost.example.org/", "http://127.0.0.1.example.org/",
                            "http://10.0.0.1/", "ftp://localhost/", "file:///etc/passwd"})
        EXPECT_THAT(post(url).failure, testing::StartsWith("unencrypted address")) << url;
}

}
