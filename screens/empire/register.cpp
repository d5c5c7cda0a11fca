#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/empire/EmpireMap.h"
#include "screens/empire/SceneEmpire.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Scenes.h"

void register_empire(ui::UICanvasManager& canvas)
{
    auto* map = new EmpireMap(canvas);  // it ends with the canvas
    SceneUpdater& scenes = canvas.client.scenes;
    scenes.provide(SceneKind::Empire, [map] { return std::make_unique<SceneEmpire>(*map); });

    ui::ways::Scenes& to = canvas.to<ui::ways::Scenes>();
    to.OpenEmpireMap = [&scenes] { scenes.OpenEmpireMap(); };
    to.OpenShardScene = [&scenes] { scenes.OpenShardScene(); };
    to.ShowOnEmpireMap = [&scenes, map](int64_t shardID) {
        map->show(shardID);
        if (!scenes.IsInEmpireScene()) scenes.OpenEmpireMap();
    };
}
