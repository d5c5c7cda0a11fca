#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/login/BehaviourPnlPatchNotes.h"
#include "screens/login/LoginServices.h"
#include "screens/login/PnlGDPR.h"
#include "screens/login/PnlLogin.h"
#include "screens/login/PnlRegister.h"
#include "screens/login/PnlSettings.h"
#include "screens/login/UpdateOperator.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"
#include "ui/ways/Login.h"

#include <QTimer>

namespace {

/// The scene of the login panel.
struct SceneLogin : RScene {
    explicit SceneLogin(ui::UICanvasManager& canvas) : canvas(canvas) {}
    void Initialise() override
    {
        LoginServices::of(canvas).version.ResetLastOutOfDateCheck();
        // openOnce() would return a login panel that is still fading out.
        if (auto* previous = canvas.find<PnlLogin>(); previous && previous->isFadingOut()) previous->DestroyPanel();
        canvas.openOnce<PnlLogin>();
        if (auto* cover = canvas.find<ui::BehaviourLoadingScreen>()) cover->Show(false);
    }
    void OnUnload() override
    {
        auto* panel = canvas.find<PnlLogin>();
        if (!panel) return;
        panel->FadeOutPanel();
        // Delayed, so that the next scene opens its panels first and the messages after a login lie above them.
        // The player may only have gone from the list of worlds to the login form.
        if (canvas.client.session.isLoggedIn() && canvas.client.user.userID > 0)
            QTimer::singleShot(0, &LoginServices::of(canvas), &LoginServices::QueueAfterLoginPanels);
    }
    ui::UICanvasManager& canvas;
};

}

void register_login(ui::UICanvasManager& canvas)
{
    auto* services = new LoginServices(canvas);  // the canvas deletes it
    canvas.client.scenes.provide(SceneKind::Login, [&canvas] { return std::make_unique<SceneLogin>(canvas); });
    auto& ways = canvas.to<ui::ways::Login>();
    ways.OpenSettingsPanel = [&canvas] { canvas.openOnce<PnlSettings>(); };
    ways.SwitchWorlds = [services] { services->KickToLoginSceneToSwitchWorlds(); };
    ways.LoginAgain = [&canvas, services](const std::string& name, const std::string& password) {
        services->KickToLoginScene();
        if (auto* login = canvas.find<PnlLogin>()) login->LoginAs(name, password);
    };
    ways.CheckForUpdates = [&canvas, services](const ui::Action& openGame) {
        if (releaseServer().empty() || services->version.skipsComparison) openGame();
        else canvas.open<UpdateOperator>(openGame);
    };
    ways.OpenGDPRPanel = [&canvas] { canvas.openOnce<PnlGDPR>(); };
    ways.OpenRegisterPanel = [&canvas] { canvas.openOnce<PnlRegister>(); };
    ways.OpenPatchNotes = [&canvas, services] {
        if (const auto log = services->changeLog.latest()) canvas.openAnew<BehaviourPnlPatchNotes>(*log);
    };
}
