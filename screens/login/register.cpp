#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/login/BehaviourPnlPatchNotes.h"
#include "screens/login/FrontDoor.h"
#include "screens/login/PnlGDPR.h"
#include "screens/login/PnlLogin.h"
#include "screens/login/PnlRegister.h"
#include "screens/login/PnlSettings.h"
#include "screens/login/SceneLogin.h"
#include "screens/login/UpdateOperator.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Login.h"

void register_login(ui::UICanvasManager& canvas)
{
    auto* door = new FrontDoor(canvas);  // it ends with the canvas
    door->setObjectName("frontDoor");
    canvas.client.scenes.provide(SceneKind::Login, [&canvas] { return std::make_unique<SceneLogin>(canvas); });
    canvas.to<ui::ways::Login>().OpenSettingsPanel = [&canvas] { canvas.openOnce<PnlSettings>(); };
    canvas.to<ui::ways::Login>().SwitchWorlds = [door] { door->KickToLoginSceneToSwitchWorlds(); };
    canvas.to<ui::ways::Login>().KickToLoginScene = [door] { door->KickToLoginScene(); };
    canvas.to<ui::ways::Login>().LoginAgain = [&canvas, door](const std::string& name, const std::string& password) {
        door->KickToLoginScene();
        auto* login = canvas.find<PnlLogin>();
        if (login) login->LoginAs(name, password);
    };
    canvas.to<ui::ways::Login>().CheckForUpdates = [&canvas, door](const ui::Action& openGame) {
        if (releaseServer().empty() || door->version.skipsComparison) openGame();
        else canvas.open<UpdateOperator>(openGame);
    };
    canvas.to<ui::ways::Login>().OpenGDPRPanel = [&canvas] { canvas.openOnce<PnlGDPR>(); };
    canvas.to<ui::ways::Login>().OpenRegisterPanel = [&canvas] { canvas.openOnce<PnlRegister>(); };
    canvas.to<ui::ways::Login>().OpenPatchNotes = [&canvas, door] {
        if (const auto& log = door->changeLog.latest()) canvas.openOnce<BehaviourPnlPatchNotes>(*log);
    };
}
