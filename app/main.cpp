#include "app/GuestKey.h"
#include "app/LocalWorld.h"
#include "app/Servers.h"
#include "base/Clock.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "engine/AudioManager.h"
#include "engine/GameServicesManager.h"
#include "engine/StoredCredentials.h"
#include "engine/StoredSettings.h"
#include "engine/WindowManager.h"
#include "loc/LocalizationManager.h"
#include "model/rules/RuleTables.h"
#include "net/QtHttp.h"
#include "ui/Families.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/ways/Login.h"

#include <QCommandLineParser>
#include <QCryptographicHash>
#include <QDir>
#include <QGuiApplication>
#include <QLocale>
#include <QQuickView>
#include <QTimer>

#include <clocale>
#include <chrono>
#include <cstdio>
#include <cstdlib>
#include <filesystem>
#include <optional>

#ifdef __GLIBC__
#include <malloc.h>
#endif

namespace {

int fail(const std::string& sentence)
{
    std::fprintf(stderr, "%s\n", sentence.c_str());
    return 1;
}

/// The first of its languages that the game speaks.
std::string languageOfDesktop()
{
    for (const QString& language : QLocale::system().uiLanguages()) {
        const std::string code = language.section('-', 0, 0).toStdString();
        if (LocRecord::getOffsetForLang(code) >= 0) return code;
    }
    return "en";
}

}

/// What panels, battles and maps give back goes back to the machine. Left alone, the allocator keeps it in a store for
/// each thread, and the game grows with every panel that opens.
static void keepMemorySmall()
{
#ifdef __GLIBC__
    constexpr int smallPiece = 256 * 1024;
    mallopt(M_ARENA_MAX, 2);
    mallopt(M_TRIM_THRESHOLD, smallPiece);
    mallopt(M_MMAP_THRESHOLD, smallPiece);
#endif
    // Qt joins small pictures on a texture as large as the screen, of which the game's fill a quarter.
    for (const char* side : {"QSG_ATLAS_WIDTH", "QSG_ATLAS_HEIGHT"})
        if (!qEnvironmentVariableIsSet(side)) qputenv(side, "1024");
}

static void giveMemoryBack()
{
#ifdef __GLIBC__
    malloc_trim(0);
#endif
}

/// The machine's own number is nobody's business: servers get one that only tells it from others.
static std::string deviceIdent()
{
    const QByteArray machine = QSysInfo::machineUniqueId();
    if (machine.isEmpty()) return {};
    return QCryptographicHash::hash("pomerium " + machine, QCryptographicHash::Sha256).toHex().left(32).toStdString();
}

/// Makes the long-lived objects and joins them. Each outlives those below it.
int main(int argc, char** argv)
{
    const auto start = std::chrono::steady_clock::now();
    keepMemorySmall();
    // Qt would end the program with a page of its own thoughts.
    const QtMessageHandler asEver =
        qInstallMessageHandler([](QtMsgType type, const QMessageLogContext&, const QString&) {
            if (type == QtFatalMsg) std::_Exit(fail("There is no screen to open the game on."));
        });
    QGuiApplication application(argc, argv);
    qInstallMessageHandler(asEver);
    std::setlocale(LC_NUMERIC, "C");  // Qt has taken the machine's; settings and tables write a point
    QGuiApplication::setApplicationDisplayName("Pomerium");
    QGuiApplication::setApplicationVersion(POMERIUM_VERSION);

    QCommandLineParser options;
    options.setApplicationDescription("Build a Roman city, trade, raise legions and sit in the senate.");
    options.addHelpOption();
    options.addVersionOption();
    options.addOptions(
        {{"server", "Play there instead of in a world on this machine: an address, or a file that names several.",
          "URL"},
         {"data", "Where the world on this machine lives; settings and logins then belong to it.", "DIR",
          LocalWorld::defaultFolder()},
         {"speed", "How many times faster time runs there.", "N", "1"}});
    // For trying out a client that the download server doesn't announce yet; the login screen reads it.
    QCommandLineOption anyVersion("hdrySzgpffWoHhp", {}, "1");
    anyVersion.setFlags(QCommandLineOption::HiddenFromHelp);
    options.addOption(anyVersion);
    options.setSingleDashWordOptionMode(QCommandLineParser::ParseAsLongOptions);
    options.process(application);

    const Resources resources(Resources::defaultFolder());
    if (!resources.exist())
        return fail("The game's files are missing; they belong in " + Resources::defaultFolder().string() + ".");
    if (const std::string fault = loadRules(); !fault.empty()) return fail(fault);
    // Games that play in folders of their own at the same time don't change each other's language or login.
    const QString ownFolder = options.isSet("data") ? QDir(options.value("data")).absolutePath() : QString();
    engine::StoredSettings settings(ownFolder.isEmpty() ? engine::StoredSettings::defaultFile()
                                                        : ownFolder + "/settings.conf");
    engine::StoredCredentials credentials(ownFolder);
    if (LocalizationManager::GetLanguageCodeFromSettings(settings).empty())
        LocalizationManager::SetLanguageToX(settings, languageOfDesktop());
    LocalizationManager::loadLocalizations(resources, settings);

    ClientSetup setup;
    setup.settings = &settings;
    setup.resources = &resources;
    setup.clientVersion = POMERIUM_VERSION;
    setup.deviceIdent = deviceIdent();

    std::optional<LocalWorld> world;
    std::optional<GuestKey> guestKey;
    if (options.isSet("server")) {
        if (const std::string fault = findServers(options.value("server"), setup); !fault.empty()) return fail(fault);
        guestKey.emplace(credentials, setup.zelcorProfilePublicAddress);
    } else {
        world.emplace(options.value("data"), options.value("speed").toInt());
        if (!world->failure().isEmpty()) return fail(world->failure().toStdString());
        world->rememberLogin(settings, credentials);
        setup.generalProfilePublicAddress = setup.zelcorProfilePublicAddress = world->address();
        guestKey.emplace(credentials, std::filesystem::path(options.value("data").toStdString()) / "guest.txt");
    }
    setup.credentials = &*guestKey;

    const SteadyClock clock(std::max(1, options.value("speed").toInt()));
    QtHttp http;
    Client client(http, clock, setup);
    engine::AudioManager audio(resources, settings);

    QQuickWindow::setGraphicsApi(QSGRendererInterface::OpenGL);  // which the maps speak
    QQuickView window;
    window.setColor("#2b1722");
    QObject::connect(&window, &QQuickWindow::sceneGraphError, [](QQuickWindow::SceneGraphError, const QString&) {
        std::_Exit(fail("This machine can't draw the game: it needs OpenGL."));
    });
    QObject::connect(
        &window, &QQuickWindow::frameSwapped, &application,
        [start] {
            const std::chrono::duration<double> time = std::chrono::steady_clock::now() - start;
            logInfo("The first picture after " + std::to_string(time.count()).substr(0, 4) + " s");  // for ./dev bench
        },
        Qt::ConnectionType(Qt::DirectConnection | Qt::SingleShotConnection));
    engine::WindowManager windowManager(window, settings);
    ui::UICanvasManager canvas(window, *window.engine(), {client, settings, *guestKey, audio, &windowManager});
    ui::registerFamilies(canvas);

    const auto giveBack = [&window] {
        window.releaseResources();  // a copy of what was uploaded is kept, in case it comes again
        giveMemoryBack();
    };
    // The game's heart beats on its own: a window in which nothing moves is not drawn again.
    QTimer heart;
    QObject::connect(
        &heart, &QTimer::timeout, &window, [&client, &window, giveBack, shown = SceneKind::None]() mutable {
            client.update();
            if (std::exchange(shown, client.scenes.CurrentScene()) == client.scenes.CurrentScene()) return;
            for (const int milliseconds : {2'000, 65'000})  // of the scene before; its map may wait for a minute
                QTimer::singleShot(milliseconds, &window, giveBack);
        });
    heart.start(16);
    QTimer minutes;
    QObject::connect(&minutes, &QTimer::timeout, &window, giveBack);
    minutes.start(60'000);

    client.scenes.showLoadingScreen = [&canvas](bool isShown, const SceneUpdater::Action& then) {
        canvas.openOnce<ui::BehaviourLoadingScreen>().Show(isShown, then);
    };
    client.returnToLogin = [&client] { client.scenes.OpenLoginScene(true); };
    canvas.to<ui::ways::Login>().CheckForUpdates([&client] { client.scenes.OpenLoginScene(); });
    windowManager.show();
    engine::GameServicesManager gameServices;
    gameServices.SignInToGameService();
    // Opening the loudspeaker takes a while: first the player sees something.
    QTimer::singleShot(800, &audio, &engine::AudioManager::PlayRandomCityClip);
    return QGuiApplication::exec();
}
