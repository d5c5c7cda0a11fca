/*
 * Connects the epoch panels with the rest of the game. The functions assigned to ui::ways::Epochs
 * open them, so callers need not know the panel classes, and a factory supplies the scene around
 * the epochs screen. The watch for occasions starts last, after these functions are in place. The
 * lambdas hold the canvas by reference, so it must outlive them.
 */
#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/epochs/EpochTutorialPanel.h"
#include "screens/epochs/Occasions.h"
#include "screens/epochs/PnlEpochInfo.h"
#include "screens/epochs/PnlEpochRewards.h"
#include "screens/epochs/PnlEpochsScreen.h"
#include "screens/epochs/PreEndOfWorldPanel.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Epochs.h"
#include "ui/ways/Hud.h"

namespace {

/// The scene of PnlEpochsScreen, with the display around it.
struct SceneEpochsScreen : RScene {
    explicit SceneEpochsScreen(ui::UICanvasManager& canvas) : canvas(canvas) {}
    void Initialise() override
    {
        canvas.to<ui::ways::Hud>().Show({.scene = SceneKind::Epochs});
        canvas.openOnce<PnlEpochsScreen>();
    }
    ui::UICanvasManager& canvas;
};

}

void register_epochs(ui::UICanvasManager& canvas)
{
    auto& ways = canvas.to<ui::ways::Epochs>();
    canvas.client.scenes.provide(SceneKind::Epochs, [&canvas] { return std::make_unique<SceneEpochsScreen>(canvas); });
    ways.OpenEpochTutorialPanel = [&canvas] { canvas.openOnce<EpochTutorialPanel>(); };
    ways.OpenEpochInfoPanel = [&canvas] { canvas.openOnce<PnlEpochInfo>(); };
    // Raised, since a report may have opened by itself and would cover the rewards.
    ways.OpenEpochRewardsPanel = [&canvas] { canvas.raise(canvas.openOnce<PnlEpochRewards>()); };
    ways.OpenLastEpochBeforeWorldEndPanel = [&canvas] { canvas.openOnce<PreEndOfWorldPanel>(); };
    // `failed` keeps its empty default here, so this caller isn't told if the result fails to
    // arrive.
    ways.OpenWorldEndPanel = [&canvas](bool hasExit) { showWorldEnd(canvas, hasExit); };
    ways.OpenRewardsPanelForEndOfWorld = [&canvas] { showEndOfWorldRewards(canvas); };
    watchOccasions(canvas);
}
