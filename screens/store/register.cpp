#include "screens/store/pnlReward.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Store.h"

void register_store(ui::UICanvasManager& canvas)
{
    auto& ways = canvas.to<ui::ways::Store>();
    ways.OpenRewardPanel = [&canvas](const ui::Reward& reward) { pnlReward::show(canvas, reward); };
}
