#include "screens/login/SceneLogin.h"

#include "screens/login/PnlLogin.h"
#include "ui/UICanvasManager.h"

void SceneLogin::Initialise()
{
    m_canvas.ClosePanelsThatShouldntBeOpenInTheLoginScreen();
    m_canvas.openOnce<PnlLogin>();
}

void SceneLogin::OnUnload()
{
    if (auto* panel = m_canvas.find<PnlLogin>()) panel->FadeAwayAndDestroyPanel();
}
