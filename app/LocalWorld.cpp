#include "app/LocalWorld.h"

#include "base/Credentials.h"
#include "base/LocalWorldLines.h"
#include "base/Log.h"
#include "base/Settings.h"

#include <QCoreApplication>
#include <QDesktopServices>
#include <QFile>
#include <QStandardPaths>
#include <QTimer>
#include <QUrl>

#include <sys/prctl.h>

#include <chrono>
#include <csignal>
#include <cstdio>

using namespace std::chrono_literals;

namespace {

constexpr int kLongestStart = 30'000;  // milliseconds: the first time it builds cities

}

LocalWorld::LocalWorld(const QString& folder, int speed) : m_folder(folder), m_speed(speed)
{
    m_hadLogin = QFile::exists(folder + "/login.txt");
    m_process.setProcessChannelMode(QProcess::SeparateChannels);
    m_process.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGTERM); });  // also when the game is killed
    start(0);

    while (m_address.isEmpty() && m_process.waitForReadyRead(kLongestStart)) readLines();
    if (!m_address.isEmpty()) {
        QObject::connect(&m_process, &QProcess::readyReadStandardOutput, &m_process, [this] { readLines(); });
        QObject::connect(&m_process, &QProcess::readyReadStandardError, &m_process, [this] { listen(); });
        listen();
        // The client asks again at the same address, and the player goes on where the world was saved.
        QObject::connect(&m_process, &QProcess::finished, &m_process, [this] {
            logError("The world on this machine has ended and starts again.");
            QTimer::singleShot(1s, &m_process, [this] { start(QUrl(m_address).port()); });
        });
        return;
    }
    m_process.waitForFinished(1'000);
    m_failure = QString::fromUtf8(m_process.readAllStandardError()).trimmed().section('\n', -1);
    if (m_failure.isEmpty()) m_failure = "The world on this machine doesn't start: " + m_process.errorString() + ".";
}

/// On any free port when it is 0.
void LocalWorld::start(int port)
{
    m_process.start(
        QCoreApplication::applicationDirPath() + "/pomerium-world",
        {"--port", QString::number(port), "--data", m_folder, "--speed", QString::number(m_speed), "--island"});
}

/// What it couldn't read, for instance: else nobody would hear of it.
void LocalWorld::listen()
{
    m_process.setReadChannel(QProcess::StandardError);
    while (m_process.canReadLine()) std::fprintf(stderr, "%s", m_process.readLine().constData());
    m_process.setReadChannel(QProcess::StandardOutput);
}

/// Learns the world's address, and opens the e-mail that it writes: nobody else would bring it.
void LocalWorld::readLines()
{
    const QString address = kAddressLine, letter = kLetterLine;
    while (m_process.canReadLine()) {
        const QString line = QString::fromUtf8(m_process.readLine()).trimmed();
        if (line.startsWith(address)) m_address = line.mid(address.size());
        if (line.startsWith(letter)) QDesktopServices::openUrl(QUrl::fromLocalFile(line.mid(letter.size())));
    }
}

LocalWorld::~LocalWorld()
{
    m_process.disconnect();
    m_process.terminate();
    if (!m_process.waitForFinished(3'000)) m_process.kill();
    m_process.waitForFinished(1'000);
}

void LocalWorld::rememberLogin(Settings& settings, Credentials& credentials) const
{
    QFile file(m_folder + "/login.txt");
    const std::string last = settings.text("UserName");
    if (!file.open(QFile::ReadOnly)) {
        // The first player is a guest now, and takes a name when he likes.
        if (m_hadLogin && last == "Player") {
            settings.write("UserName", "");
            credentials.remove("Password");
        }
        return;
    }
    const std::string name = file.readLine().trimmed().toStdString(),
                      password = file.readLine().trimmed().toStdString();
    settings.write("OwnUserName", name);
    credentials.write("OwnPassword", password);
    if (!last.empty() && last != name) return;
    settings.write("UserName", name);
    settings.write("ShouldSaveLoginPassword", "1");  // he never chose it, so he couldn't type it the next time
    credentials.write("Password", password);
}

QString LocalWorld::defaultFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/pomerium/world";
}
