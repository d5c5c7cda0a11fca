#include "screens/profile/BehaviourPnlResearch.h"
#include "screens/profile/PnlPlayerInfoAndRankUp.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

void register_profile(ui::UICanvasManager& canvas)
{
    auto& ways = canvas.to<ui::ways::Profile>();
    ways.OpenResearchPanel = [&canvas] { canvas.openOnce<BehaviourPnlResearch>(); };
    ways.OpenResearchPanelInCategory = [&canvas](Researches research) {
        canvas.openOnce<BehaviourPnlResearch>().showResearch(research);
    };
    ways.OpenMyPlayerInfoPanel = [&canvas](const ui::Action& back) { canvas.openOnce<PnlPlayerInfoAndRankUp>(back); };
}
