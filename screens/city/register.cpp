#include "client/Client.h"
#include "client/scenes/SceneUpdater.h"
#include "screens/city/CityMap.h"
#include "screens/city/SceneShard.h"
#include "ui/UICanvasManager.h"

void register_city(ui::UICanvasManager& canvas)
{
    auto* map = new CityMap(canvas);  // it ends with the canvas
    canvas.client.scenes.provide(SceneKind::Shard, [map] { return std::make_unique<SceneShard>(*map); });
}
