#include "app/Startup.h"

#include "ui/Colours.h"

#include <QCryptographicHash>
#include <QDir>
#include <QEventLoop>
#include <QGuiApplication>
#include <QLocalSocket>
#include <QPainter>
#include <QRasterWindow>
#include <QWindow>

#include <unistd.h>

#include <chrono>
#include <cstdio>
#include <cstdlib>

using namespace std::chrono_literals;

namespace {

/// A plain window that needs neither the game's own files nor OpenGL, since they may be missing.
class Message : public QRasterWindow {
public:
    explicit Message(const QString& sentence) : m_sentence(sentence) { resize(620, 240); }

protected:
    void paintEvent(QPaintEvent*) override
    {
        QPainter painter(this);
        painter.fillRect(0, 0, width(), height(), ui::kParchment);
        QFont font = painter.font();
        font.setPixelSize(18);
        painter.setFont(font);
        painter.setPen(ui::kInk);
        painter.drawText(QRect(36, 30, width() - 72, height() - 110), Qt::TextWordWrap, m_sentence);
        const QRect button((width() - 130) / 2, height() - 66, 130, 44);
        painter.fillRect(button, ui::kTyrian);
        painter.setPen(ui::kIvory);
        painter.drawText(button, Qt::AlignCenter, "OK");
    }
    void mouseReleaseEvent(QMouseEvent*) override { close(); }
    void keyPressEvent(QKeyEvent*) override { close(); }

private:
    const QString m_sentence;
};

constexpr auto kLongestWait = 3s;    // for a connection to the other game
constexpr auto kLongestStart = 10s;  // of the other game

}

int failAtStart(const std::string& sentence)
{
    std::fprintf(stderr, "%s\n", sentence.c_str());
    const bool hasScreen =
        qGuiApp && (QGuiApplication::platformName() == "xcb" || QGuiApplication::platformName() == "wayland");
    if (!hasScreen || isatty(STDERR_FILENO)) return EXIT_FAILURE;
    Message message(QString::fromStdString(sentence));
    message.setTitle("Pomerium");
    message.show();
    QEventLoop loop;
    while (message.isVisible()) loop.processEvents(QEventLoop::WaitForMoreEvents);
    return EXIT_FAILURE;
}

/// The name contains a hash of the path, because a socket's name can't be long.
SingleInstance::SingleInstance(const QString& folder)
    : m_name(
          "pomerium-" +
          QCryptographicHash::hash(QDir(folder).absolutePath().toUtf8(), QCryptographicHash::Sha256).toHex().left(24))
{
}

bool SingleInstance::acquire()
{
    QLocalSocket runningGame;
    runningGame.connectToServer(m_name);
    // A game that is just starting answers when its window is open; one that is closing doesn't answer.
    if (runningGame.waitForConnected(kLongestWait / 1ms) && runningGame.waitForReadyRead(kLongestStart / 1ms))
        return false;
    QLocalServer::removeServer(m_name);  // left over if the game was killed
    m_server.setSocketOptions(QLocalServer::UserAccessOption);
    m_server.listen(m_name);
    return true;
}

void SingleInstance::showOnRestart(QWindow& window)
{
    const auto answer = [this, &window] {
        while (QLocalSocket* connection = m_server.nextPendingConnection()) {
            QObject::connect(connection, &QLocalSocket::disconnected, connection, &QObject::deleteLater);
            connection->write("here");           // any text would do; the other start only waits for an answer
            connection->disconnectFromServer();  // after the text has been sent
        }
        if (window.visibility() == QWindow::Minimized) window.showNormal();
        window.raise();
        window.requestActivate();
    };
    QObject::connect(&m_server, &QLocalServer::newConnection, &window, answer);
    if (m_server.hasPendingConnections()) answer();
}
