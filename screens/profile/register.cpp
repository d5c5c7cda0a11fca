#include "screens/profile/BehaviourPnlResearch.h"
#include "ui/UICanvasManager.h"
#include "ui/ways/Profile.h"

void register_profile(ui::UICanvasManager& canvas)
{
    canvas.to<ui::ways::Profile>().OpenResearchPanel = [&canvas] { canvas.openOnce<BehaviourPnlResearch>(); };
}
