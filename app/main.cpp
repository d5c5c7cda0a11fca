#include "app/LocalWorld.h"
#include "app/Memory.h"
#include "app/Servers.h"
#include "app/Startup.h"
#include "base/Clock.h"
#include "base/LocalWorldLines.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "base/Texts.h"
#include "base/Version.h"
#include "client/Client.h"
#include "client/account/StoredSettingsManager.h"
#include "client/scenes/SceneUpdater.h"
#include "engine/AudioManager.h"
#include "engine/CredentialsWithGuestKey.h"
#include "engine/GameServicesManager.h"
#include "engine/StoredCredentials.h"
#include "engine/StoredSettings.h"
#include "engine/WindowManager.h"
#include "engine/map/MapCanvas.h"
#include "loc/LocalizationManager.h"
#include "loc/texts/General.h"
#include "loc/texts/Refusals.h"
#include "model/rules/RuleTables.h"
#include "net/QtHttp.h"
#include "ui/Colours.h"
#include "ui/Dialogs.h"
#include "ui/Families.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/panels/BehaviourPerformanceLogPanel.h"
#include "ui/ways/Login.h"

#include <QCommandLineParser>
#include <QCryptographicHash>
#include <QDir>
#include <QGuiApplication>
#include <QLocale>
#include <QQuickView>
#include <QStorageInfo>
#include <QTimer>

#include <chrono>
#include <clocale>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <memory>
#include <optional>
#include <utility>

namespace {

/// Returns the first of the desktop's languages that the game has.
std::string languageOfDesktop()
{
    for (const QString& language : QLocale::system().uiLanguages()) {
        const std::string code = language.section('-', 0, 0).toStdString();
        if (LocRecord::getOffsetForLang(code) >= 0) return code;
    }
    return "en";
}

/// Returns an ID that distinguishes this machine from others. It is a hash, since servers needn't know the system's own
/// ID.
std::string deviceIdent()
{
    const QByteArray machine = QSysInfo::machineUniqueId();
    if (machine.isEmpty()) return {};
    return QCryptographicHash::hash("pomerium " + machine, QCryptographicHash::Sha256).toHex().left(32).toStdString();
}

/// Starts Qt. If there is no screen, the player gets a short message instead of Qt's.
std::unique_ptr<QGuiApplication> startQt(int& argc, char** argv)
{
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString&) {
        if (type == QtFatalMsg) std::_Exit(failAtStart("There is no screen to open the game on."));
    });
    auto application = std::make_unique<QGuiApplication>(argc, argv);
    qInstallMessageHandler([](QtMsgType type, const QMessageLogContext& context, const QString& text) {
        // Qt 6.8 prints this warning for every picture in a text that loads immediately.
        if (text.startsWith("QQuickPixmap: connectFinished()")) return;
        std::fprintf(stderr, "%s\n", qPrintable(qFormatLogMessage(type, context, text)));
    });
    std::setlocale(LC_NUMERIC, "C");  // Qt has set the system's locale, but settings and tables need a decimal point
    QGuiApplication::setApplicationDisplayName("Pomerium");
    QGuiApplication::setApplicationVersion(kVersion);
    return application;
}

void declareOptions(QCommandLineParser& options)
{
    options.setApplicationDescription("Build a Roman city, trade, raise legions and sit in the senate.");
    options.addHelpOption();
    options.addVersionOption();
    options.addOptions(
        {{"server",
          "Play on this server instead of in a world on this machine: its address, or a JSON file that lists several "
          "(see app/Servers.h).",
          "URL"},
         {"data", "The folder of the world on this machine. Settings and logins are stored there, too.", "DIR",
          LocalWorld::defaultFolder()},
         {"speed", "How many times faster time runs in that world.", "N", "1"},
         {"reset-settings", "Reset all settings. Logins are kept."},
         {"performance", "Show how fast this machine draws."},
         {"forget-logins", "Delete the stored user names and passwords."}});
    // For tests of clients before their release. The login screen reads the option itself.
    QCommandLineOption anyVersion(kAnyVersionOption, {}, "1");
    anyVersion.setFlags(QCommandLineOption::HiddenFromHelp);
    options.addOption(anyVersion);
    options.setSingleDashWordOptionMode(QCommandLineParser::ParseAsLongOptions);
}

/// Returns what is wrong with the options; empty if nothing is.
std::string findFault(const QCommandLineParser& options)
{
    const int speed = numberIn<int>(options.value("speed").toStdString()).value_or(0);
    if (speed < 1 || speed > kHighestSpeed)
        return "--speed takes a number from 1 to " + std::to_string(kHighestSpeed) + ".";
    const QStringList others = options.positionalArguments();
    return others.isEmpty() ? ""
                            : "\"" + others.front().toStdString() +
                                  "\" isn't an option. The address of a server belongs behind --server.";
}

/// Handles --help and --version, which need no screen. Returns if neither is set.
void printHelpOrVersion(QCommandLineParser& options, int argc, char** argv)
{
    options.parse(QStringList(argv, argv + argc));
    if (!options.isSet("help") && !options.isSet("help-all") && !options.isSet("version")) return;
    const QCoreApplication console(argc, argv);
    QCoreApplication::setApplicationVersion(kVersion);
    options.process(console);  // ends the program
}

/// Deletes the names and passwords for all servers.
void forgetLogins(engine::StoredSettings& settings, Credentials& keyring)
{
    for (const std::string& server : settings.servers()) {
        engine::CredentialsWithGuestKey(keyring, server).remove(kPasswordName);
        settings.setServer(server);
        settings.remove(kUserName);
    }
    settings.remove(kUserName);  // earlier versions stored one login for all servers
    for (const char* secret : {kPasswordName, kOwnPasswordName}) keyring.remove(secret);
}

void watchDrawing(QQuickWindow& window, std::chrono::steady_clock::time_point start)
{
    QObject::connect(&window, &QQuickWindow::sceneGraphError, [](QQuickWindow::SceneGraphError, const QString&) {
        std::_Exit(failAtStart("This machine can't draw the game: it needs OpenGL."));
    });
    QObject::connect(
        &window, &QQuickWindow::frameSwapped, &window,
        [start] {
            const double seconds = (std::chrono::steady_clock::now() - start) / 1.0s;
            // ./dev bench reads this line.
            logInfo("The first picture after " + std::to_string(seconds).substr(0, 4) + " s");
        },
        Qt::ConnectionType(Qt::DirectConnection | Qt::SingleShotConnection));
}

/// Repeats the work until the owner is deleted.
void every(std::chrono::milliseconds interval, QObject& owner, auto work)
{
    auto* timer = new QTimer(&owner);
    timer->callOnTimeout(&owner, std::move(work));
    timer->start(interval);
}

/// Starts the timers that update the client and free memory. Drawn frames can't be used for that, since Qt doesn't draw
/// a window in which nothing moves.
void startTimers(Client& client, ui::UICanvasManager& canvas, QQuickView& window,
                 engine::CredentialsWithGuestKey& credentials)
{
    const auto release = [&window] { releaseMemory(window); };
    every(engine::kFrame, window, [&client, &window, release, scene = SceneKind::None]() mutable {
        client.update();
        if (!setIfDifferent(scene, client.scenes.CurrentScene())) return;
        // Frees the memory of the previous scene. Its map may be kept for a minute, so this is repeated after that.
        for (const auto delay : {2s, 65s}) QTimer::singleShot(delay, &window, release);
    });
    every(1min, window, release);
    every(10s, window, [&credentials] { credentials.writeUnwrittenKey(); });
    // Frees the memory of closed panels after a pause, not while the player opens others.
    auto* releaseTimer = new QTimer(&window);
    releaseTimer->setSingleShot(true);
    releaseTimer->setInterval(3s);
    releaseTimer->callOnTimeout(&window, release);
    QObject::connect(&canvas, &ui::UICanvasManager::panelsChanged, releaseTimer, qOverload<>(&QTimer::start));
}

/// A world on this machine stops while its disk is full. Tells the player so, once in each scene.
void watchDisk(const QString& folder, const Client& client, ui::UICanvasManager& canvas)
{
    every(5s, canvas, [folder, &client, &canvas, shownIn = SceneKind::None]() mutable {
        constexpr qint64 kMinFreeBytes = 100'000;
        const bool isFull = QStorageInfo(folder).bytesAvailable() < kMinFreeBytes;
        const SceneKind scene = client.scenes.CurrentScene();
        if (!isFull || scene == SceneKind::None) {
            shownIn = SceneKind::None;
            return;
        }
        if (setIfDifferent(shownIn, scene))
            ui::CreateInformationPanel(canvas, Loc::General::key_Error(), Loc::Refusals::key_NO_WORLD_DB_ACCESS());
    });
}

/// Creates the long-lived objects and connects them. Later ones depend on earlier ones.
int play(int argc, char** argv)
{
    const auto start = std::chrono::steady_clock::now();
    limitMemory();
    QCommandLineParser options;
    declareOptions(options);
    printHelpOrVersion(options, argc, argv);
    const std::unique_ptr<QGuiApplication> application = startQt(argc, argv);
    options.process(*application);
    if (const std::string fault = findFault(options); !fault.empty()) return failAtStart(fault);

    const Resources& resources = Resources::ofProgram();
    if (!resources.exist())
        return failAtStart("The game's files are missing; they belong in " + Resources::defaultFolder().string() + ".");
    if (const std::string fault = loadRules(); !fault.empty()) return failAtStart(fault);
    // Games with data folders of their own also have settings and logins of their own.
    const QString ownFolder = options.isSet("data") ? QDir(options.value("data")).absolutePath() : QString();
    engine::StoredSettings settings(ownFolder.isEmpty() ? engine::StoredSettings::defaultFile()
                                                        : ownFolder + "/settings.conf");
    engine::StoredCredentials keyring(ownFolder);
    // First, as the servers are only known from the settings
    if (options.isSet("forget-logins")) forgetLogins(settings, keyring);
    if (options.isSet("reset-settings")) ClearStoredSettingsExceptUsernamePassword(settings);
    if (LocalizationManager::GetLanguageCodeFromSettings(settings).empty())
        LocalizationManager::SetLanguageToX(settings, languageOfDesktop());
    LocalizationManager::loadLocalizations(resources, settings);

    ClientSetup setup{
        .settings = &settings, .resources = &resources, .deviceIdent = deviceIdent(), .clientVersion = kVersion};

    // Created before the world and so destroyed after it: no other game opens before this world has ended.
    SingleInstance instance(options.value("data"));
    std::optional<LocalWorld> world;
    std::optional<engine::CredentialsWithGuestKey> credentials;
    if (options.isSet("server")) {
        if (const std::string fault = findServers(options.value("server"), setup); !fault.empty())
            return failAtStart(fault);
        credentials.emplace(keyring, setup.zelcorProfilePublicAddress);
        settings.setServer(credentials->server());
    } else {
        if (!instance.acquire()) return 0;  // the game is open already, and shows its window
        world.emplace(options.value("data"), options.value("speed").toInt());
        if (!world->failure().isEmpty()) {
            instance.release();  // the player can start the game again while the message is open
            return failAtStart(world->failure().toStdString());
        }
        credentials.emplace(keyring, std::filesystem::path(options.value("data").toStdString()) / kGuestFile);
        settings.setServer(credentials->server());
        world->rememberLogin(settings, *credentials);
        setup.generalProfilePublicAddress = world->address();
        setup.zelcorProfilePublicAddress = world->address();
    }
    setup.credentials = &*credentials;

    const SteadyClock clock(options.value("speed").toInt());
    QtHttp http;
    Client client(http, clock, setup);
    engine::AudioManager audio(resources, settings);

    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);  // the maps are drawn with OpenGL
    QQuickView window;
    window.setColor(ui::kDusk);
    watchDrawing(window, start);
    engine::WindowManager windowManager(window, settings);
    ui::UICanvasManager canvas(window, *window.engine(), {client, settings, *credentials, audio, &windowManager});
    ui::registerFamilies(canvas);
    startTimers(client, canvas, window, *credentials);

    client.scenes.showLoadingScreen = [&canvas](bool isShown, const auto& then) {
        canvas.openOnce<ui::BehaviourLoadingScreen>().Show(isShown, then);
    };
    if (options.isSet("performance")) canvas.open<ui::BehaviourPerformanceLogPanel>();
    canvas.to<ui::ways::Login>().CheckForUpdates([&client] { client.scenes.OpenLoginScene(); });
    windowManager.show();
    if (world) {
        instance.showOnRestart(window);
        watchDisk(options.value("data"), client, canvas);
    }
    engine::GameServicesManager gameServices;
    gameServices.SignInToGameService();
    // Opening the audio device takes a while, so the first picture comes first.
    QTimer::singleShot(800ms, &audio, &engine::AudioManager::PlayRandomCityClip);
    return QGuiApplication::exec();
}

}

int main(int argc, char** argv)
{
    const int result = play(argc, argv);
    // If the sound server has restarted, Qt 6.4's static objects would keep the program from ending.
    std::fflush(nullptr);
    std::_Exit(result);
}
