#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/battle/SceneBattle.h"
#include "ui/UICanvasManager.h"

void register_battle(ui::UICanvasManager& canvas)
{
    canvas.client.scenes.provide(SceneKind::Battle, [&canvas] { return std::make_unique<SceneBattle>(canvas); });
}
