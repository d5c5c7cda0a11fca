#include "base/Clock.h"
#include "base/Log.h"
#include "base/Resources.h"
#include "client/Client.h"
#include "engine/AudioManager.h"
#include "engine/StoredCredentials.h"
#include "engine/StoredSettings.h"
#include "loc/LocalizationManager.h"
#include "model/rules/RuleTables.h"
#include "net/QtHttp.h"
#include "ui/Families.h"
#include "ui/UICanvasManager.h"

#include <QGuiApplication>
#include <QQuickView>

/// Makes the long-lived objects and joins them. Each outlives those below it.
int main(int argc, char** argv)
{
    QGuiApplication application(argc, argv);
    QGuiApplication::setApplicationDisplayName("Pomerium");

    const Resources resources(Resources::defaultFolder());
    if (const std::string failure = loadRules(); !failure.empty()) {
        logError(failure);
        return 1;
    }
    engine::StoredSettings settings;
    engine::StoredCredentials credentials;
    LocalizationManager::loadLocalizations(resources, settings);

    ClientSetup setup;
    setup.settings = &settings;
    setup.credentials = &credentials;
    setup.resources = &resources;
    setup.language = LocalizationManager::CurrentLanguageCode();
    setup.clientVersion = POMERIUM_VERSION;
    const SteadyClock clock;
    QtHttp http;
    Client client(http, clock, setup);
    engine::AudioManager audio(resources, settings);

    QQuickView window;
    window.setColor("#2b1722");
    window.resize(1600, 900);
    ui::UICanvasManager canvas(window, *window.engine(), {client, settings, credentials, audio});
    ui::registerFamilies(canvas);

    // Once a frame, before it is drawn. The window asks for the next one even when nothing moves.
    QObject::connect(&window, &QQuickWindow::afterAnimating, &window, [&] {
        client.update();
        window.update();
    });
    window.show();
    audio.PlayRandomCityClip();
    return QGuiApplication::exec();
}
