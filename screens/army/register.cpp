/*
 * Tells the canvas how to open the army panels, so that other screens can do so through the ways
 * without knowing the panel classes. The stored functions refer to the canvas, which must outlive
 * them.
 */
#include "client/Client.h"
#include "client/city/ShardHandling.h"
#include "screens/army/SubPnlBarracks.h"
#include "screens/army/TroopInfoPanel.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Army.h"
#include "ui/ways/City.h"

void register_army(ui::UICanvasManager& canvas)
{
    canvas.to<ui::ways::Army>().OpenBarracks = [&canvas](int legionID) {
        constexpr int kNoBarracks = -1;
        canvas.open<SubPnlBarracks>(kNoBarracks, legionID);
    };
    canvas.to<ui::ways::Army>().OpenTroopInfoPanel = [&canvas](eTroopType troop, int level) {
        // A list of one page hides both arrows.
        canvas.open<TroopInfoPanel>(std::vector<TroopInfoPanel::Page>{{troop, level}}, /*firstShown=*/0);
    };
    canvas.to<ui::ways::City>().OpenFromRing[BuildingPanelFunctions::barracks] = [&canvas](IPoint tile) {
        constexpr int kNoLegion = -1;
        // A tile without a building opens nothing. With kNoLegion, the panel finds the legion
        // through the building.
        if (const auto barracks = canvas.client.shards.buildingAt(tile))
            canvas.open<SubPnlBarracks>(barracks->buildingID, kNoLegion);
    };
}
