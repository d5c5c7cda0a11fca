#include "net/QtHttp.h"

#include <QCoreApplication>
#include <QElapsedTimer>
#include <QProcess>
#include <QSslCertificate>
#include <QSslKey>
#include <QSslServer>
#include <QSslSocket>
#include <QTemporaryDir>

#include <gtest/gtest.h>

namespace {

/// A server behind a certificate that it made itself.
struct Impostor {
    QTemporaryDir folder;
    QSslServer server;
    QByteArray heard;

    bool listen()
    {
        const QString key = folder.filePath("key"), certificate = folder.filePath("certificate");
        QProcess maker;
        maker.start("openssl", {"req", "-x509", "-newkey", "rsa:2048", "-nodes", "-subj", "/CN=localhost", "-addext",
                                "subjectAltName=DNS:localhost", "-keyout", key, "-out", certificate});
        QFile keyFile(key);
        if (!maker.waitForFinished() || !keyFile.open(QFile::ReadOnly)) return false;
        QSslConfiguration configuration;
        configuration.setLocalCertificate(QSslCertificate::fromPath(certificate).value(0));
        configuration.setPrivateKey(QSslKey(&keyFile, QSsl::Rsa));
        server.setSslConfiguration(configuration);
        QObject::connect(&server, &QTcpServer::pendingConnectionAvailable, &server, [this] {
            QTcpSocket* visitor = server.nextPendingConnection();
            QObject::connect(visitor, &QTcpSocket::readyRead, visitor, [this, visitor] {
                heard += visitor->readAll();
                visitor->write("HTTP/1.1 200 OK\r\nContent-Length: 2\r\n\r\n{}");
            });
        });
        return server.listen(QHostAddress::LocalHost);
    }
};

TEST(QtHttp, tellsNothingToAServerThatNobodyVouchesFor)
{
    int argc = 0;
    QCoreApplication application(argc, nullptr);
    Impostor impostor;
    ASSERT_TRUE(impostor.listen()) << "openssl is missing";

    QtHttp http;
    const auto ask = [&](const std::string& url) {
        std::optional<HttpAnswer> answer;
        http.send({"POST", url, {{"Authorization", "Bearer token"}}, "{}"},
                  [&](HttpAnswer its) { answer = std::move(its); });
        QElapsedTimer timer;
        for (timer.start(); !answer && timer.elapsed() < 10'000;) application.processEvents(QEventLoop::AllEvents, 5);
        return answer.value_or(HttpAnswer{-1, {}, "no answer"});
    };
    const HttpAnswer answer = ask("https://localhost:" + std::to_string(impostor.server.serverPort()) + "/");
    EXPECT_EQ(answer.status, 0);
    EXPECT_FALSE(answer.failure.empty());
    EXPECT_TRUE(impostor.heard.isEmpty()) << impostor.heard.toStdString();

    // Unencrypted, only this machine is spoken to, whatever a name looks like.
    for (const char* url : {"http://example.org/", "http://localhost.example.org/", "http://127.0.0.1.example.org/",
                            "http://10.0.0.1/", "ftp://localhost/", "file:///etc/passwd"})
        EXPECT_TRUE(ask(url).failure.starts_with("unencrypted address")) << url;
}

}
