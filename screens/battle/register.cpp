#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "engine/AudioManager.h"
#include "screens/battle/PnlBattleMap.h"
#include "screens/battle/fort/PnlFortPlanning.h"
#include "ui/UICanvasManager.h"

/// The battlefield as a scene. What there is to see and to do belongs to PnlBattleMap, and to PnlFortPlanning where a
/// fort is planned.
struct SceneBattle : RScene {
    explicit SceneBattle(ui::UICanvasManager& canvas) : canvas(canvas) {}
    void Initialise() override
    {
        using enum BattleOpening::Purpose;
        const auto purpose = canvas.client.scenes.battle().purpose;
        if (purpose == PlanLegion || purpose == PlanBuilding) return void(canvas.open<PnlFortPlanning>());
        canvas.open<PnlBattleMap>();
        hasMusic = true;
        canvas.audio.PlayBattleMusic();
    }
    void OnUnload() override
    {
        if (hasMusic) canvas.audio.PlayRandomCityClip();
    }
    ui::UICanvasManager& canvas;
    bool hasMusic = false;  // a plan is made in peace
};

void register_battle(ui::UICanvasManager& canvas)
{
    canvas.client.scenes.provide(SceneKind::Battle, [&canvas] { return std::make_unique<SceneBattle>(canvas); });
}
