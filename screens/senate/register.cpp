#include "client/Client.h"
#include "client/Deeds.h"
#include "client/player/ClientUserData.h"
#include "client/scenes/SceneUpdater.h"
#include "model/actions/SenateAction.h"
#include "screens/senate/PnlTributeHallSimplified.h"
#include "screens/senate/SenateAccessPanel.h"
#include "screens/senate/SenateHall.h"
#include "screens/senate/SenatePanel.h"
#include "screens/senate/SenatePlayerUI.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Politics.h"
#include "ui/ways/Scenes.h"
#include "ui/ways/Senate.h"

namespace {

/// Shows the senate's hall as the current scene.
struct SceneSenate : RScene {
    SceneSenate(SenateHall& hall, ui::UICanvasManager& canvas) : hall(hall), canvas(canvas) {}
    void Initialise() override
    {
        hall.open();
        canvas.to<ui::ways::Senate>().OpenSenatePanel();
    }
    void OnUnload() override { hall.close(); }
    SenateHall& hall;
    ui::UICanvasManager& canvas;
};

}

void register_senate(ui::UICanvasManager& canvas)
{
    auto* hall = new SenateHall(canvas);  // the canvas deletes it
    SceneUpdater& scenes = canvas.client.scenes;
    scenes.provide(SceneKind::Senate, [hall, &canvas] { return std::make_unique<SceneSenate>(*hall, canvas); });

    auto& senate = canvas.to<ui::ways::Senate>();
    senate.OpenSenateAccessPanel = [&canvas] { canvas.openOnce<SenateAccessPanel>(); };
    senate.OpenSenatePanel = [&canvas] { canvas.openOnce<SenatePanel>(); };
    senate.ShowAntechamberPanel = [&canvas] {
        if (auto* panel = canvas.find<SenatePanel>()) panel->ShowAntechamberPanel();
    };
    // Without a seat (a negative ID) the panel closes.
    senate.OpenSenatePlayerUI = [&canvas](int32_t nodeID) {
        if (nodeID < 0) return canvas.fadeAway<SenatePlayerUI>();
        if (auto* panel = canvas.findOpen<SenatePlayerUI>()) return panel->UpdatePlayerToShow(nodeID);
        canvas.open<SenatePlayerUI>(nodeID);
    };

    canvas.to<ui::ways::Politics>().OpenTributeHallSimplified = [&canvas] {
        canvas.openOnce<PnlTributeHallSimplified>();
    };

    auto& sceneWays = canvas.to<ui::ways::Scenes>();
    const auto canEnter = [&client = canvas.client] {
        return CanViewSenate(client.user, client.deeds.moment()) == kAccepted;
    };
    sceneWays.OpenSenateScene = [&canvas, &scenes, &senate, canEnter] {
        canvas.modes.end();  // such as the choice of a legion's target: the senate has no map for it
        if (canEnter()) scenes.OpenSenateScene();
        else senate.OpenSenateAccessPanel();
    };
    sceneWays.ShowInSenate = [&sceneWays, hall, canEnter](int64_t userID) {
        if (canEnter()) hall->show(userID);  // the hall remembers it until the scene opens
        sceneWays.OpenSenateScene();         // if the player may not enter, this shows why
    };
}
