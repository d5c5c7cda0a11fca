#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "engine/AudioManager.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/fort/PnlFortPlanning.h"
#include "ui/UICanvasManager.h"

namespace {

/// The scene of a battle, which PnlBattleMap shows, or of a fort's plan, which PnlFortPlanning shows.
struct SceneBattle : RScene {
    explicit SceneBattle(ui::UICanvasManager& canvas) : canvas(canvas) {}
    void Initialise() override
    {
        if (canvas.client.scenes.battle().isPlan()) {
            canvas.open<PnlFortPlanning>();
            return;
        }
        canvas.open<PnlBattleMap>();
        hasMusic = true;
        canvas.audio.PlayBattleMusic();
    }
    void OnUnload() override
    {
        if (hasMusic) canvas.audio.PlayRandomCityClip();
    }
    ui::UICanvasManager& canvas;
    bool hasMusic = false;  // not for plans
};

}

void register_battle(ui::UICanvasManager& canvas)
{
    canvas.client.scenes.provide(SceneKind::Battle, [&canvas] { return std::make_unique<SceneBattle>(canvas); });
}
