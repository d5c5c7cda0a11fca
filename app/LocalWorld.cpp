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

constexpr auto kLongestStart = 30s;  // the first start creates the cities
constexpr int kAnyPort = 0;          // the system chooses a free one

}

LocalWorld::LocalWorld(const QString& folder, int speed) : m_folder(folder), m_speed(speed)
{
    m_hadLogin = QFile::exists(folder + '/' + kLoginFile);
    m_process.setProcessChannelMode(QProcess::SeparateChannels);
    // So that the world ends even if the game is killed.
    m_process.setChildProcessModifier([] { prctl(PR_SET_PDEATHSIG, SIGTERM); });
    start(kAnyPort);

    while (m_address.isEmpty() && m_process.waitForReadyRead(kLongestStart / 1ms)) readLines();
    if (!m_address.isEmpty()) {
        QObject::connect(&m_process, &QProcess::readyReadStandardOutput, &m_process, [this] { readLines(); });
        QObject::connect(&m_process, &QProcess::readyReadStandardError, &m_process, [this] { copyWarnings(); });
        copyWarnings();
        // After a crash the world starts again at the same address, and the client repeats its calls.
        QObject::connect(&m_process, &QProcess::finished, &m_process, [this] {
            logError("The world on this machine has ended and starts again.");
            QTimer::singleShot(1s, &m_process, [this] { start(QUrl(m_address).port()); });
        });
        return;
    }
    m_process.waitForFinished(1s / 1ms);  // so that all its messages have arrived; the last one gives the reason
    m_failure = QString::fromUtf8(m_process.readAllStandardError()).trimmed().section('\n', -1);
    if (m_failure.isEmpty()) m_failure = "The world on this machine doesn't start: " + m_process.errorString() + ".";
}

void LocalWorld::start(int port)
{
    // --island opens the newcomers' island, too.
    m_process.start(
        QCoreApplication::applicationDirPath() + "/pomerium-world",
        {"--port", QString::number(port), "--data", m_folder, "--speed", QString::number(m_speed), "--island"});
}

/// Copies the world's warnings to the game's terminal.
void LocalWorld::copyWarnings()
{
    m_process.setReadChannel(QProcess::StandardError);
    while (m_process.canReadLine()) std::fprintf(stderr, "%s", m_process.readLine().constData());
    m_process.setReadChannel(QProcess::StandardOutput);
}

/// Reads the world's address, and opens the e-mails that it writes as pages, since it can't send them.
void LocalWorld::readLines()
{
    const QString address = kAddressLine;
    const QString letter = kLetterLine;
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
    if (!m_process.waitForFinished(3s / 1ms)) m_process.kill();
    m_process.waitForFinished(1s / 1ms);
}

void LocalWorld::rememberLogin(Settings& settings, Credentials& credentials) const
{
    QFile file(m_folder + '/' + kLoginFile);
    const std::string formerName = settings.text(kUserName);
    if (!file.open(QFile::ReadOnly)) {
        // Earlier versions gave the first player an account with a password. When the world starts, it turns this
        // account into a guest's and removes the file. The stored name and password are then useless.
        if (m_hadLogin && formerName == kGivenName) {
            settings.write(kUserName, "");
            credentials.remove(kPasswordName);
        }
        return;
    }
    const std::string name = file.readLine().trimmed().toStdString();
    const std::string password = file.readLine().trimmed().toStdString();
    // The login form fills in this password whenever the name is entered again, since the player has never seen it.
    settings.write(kOwnUserName, name);
    credentials.write(kOwnPasswordName, password);
    if (!formerName.empty() && formerName != name) return;
    settings.write(kUserName, name);
    settings.writeFlag(kStoresPassword, true);  // the player can't type a password that was never shown
    credentials.write(kPasswordName, password);
}

QString LocalWorld::defaultFolder()
{
    return QStandardPaths::writableLocation(QStandardPaths::GenericDataLocation) + "/pomerium/world";
}
