#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "screens/army/SubPnlBarracks.h"
#include "screens/army/TroopInfoPanel.h"
#include "ui/UICanvasManager.h"

void register_army(ui::UICanvasManager& canvas)
{
    canvas.openers.OpenBarracks = [&canvas](int buildingID, int legionID) {
        canvas.open<SubPnlBarracks>(buildingID, legionID);
    };
    canvas.openers.OpenTroopInfoPanel = [&canvas](int troop, int level) {
        canvas.open<TroopInfoPanel>(std::vector<TroopInfoPanel::Page>{{eTroopType(troop), level}}, 0);
    };
    canvas.openers.BuildingPages[BuildingPanelFunctions::barracks] = [&canvas](int x, int y) {
        if (const Shard* shard = canvas.client.shards.playingShard())
            canvas.openers.OpenBarracks(shard->tile(x, y).building(), -1);
    };
}
