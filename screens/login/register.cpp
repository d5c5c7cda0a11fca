#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/login/SceneLogin.h"
#include "ui/UICanvasManager.h"

void register_login(ui::UICanvasManager& canvas)
{
    canvas.client.scenes.provide(SceneKind::Login, [&canvas] { return std::make_unique<SceneLogin>(canvas); });
}
