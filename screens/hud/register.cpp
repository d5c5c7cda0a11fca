/*
 * Connects the map display to the canvas, so that callers reach it through ui::ways::Hud without
 * knowing the panel. Only Show opens it; while it is closed, it covers nothing, has an empty room
 * and forgets no place.
 */
#include "screens/hud/PnlShardMap.h"
#include "ui/UICanvasManager.h"

void register_hud(ui::UICanvasManager& canvas)
{
    auto& hud = canvas.to<ui::ways::Hud>();
    hud.Show = [&canvas](const ui::ShownMap& map) { canvas.openOnce<PnlShardMap>().showForMap(map); };
    hud.covers = [&canvas](const QRectF& area) {
        const auto* panel = canvas.find<PnlShardMap>();
        return panel && panel->covers(area);
    };
    hud.roomForMiddleOf = [&canvas](const QRectF& ring) {
        const auto* panel = canvas.find<PnlShardMap>();
        return panel ? panel->roomForMiddleOf(ring) : QRectF();
    };
    hud.ForgetNewsOfPlace = [&canvas](int64_t shardID) {
        if (auto* panel = canvas.find<PnlShardMap>()) panel->forgetPlace(shardID);
    };
}
