/*
 * Opens the login panel when the scene starts and lets it fade when the scene ends. The panel
 * outlives the scene, so a quick return can meet the old one.
 */
#include "screens/login/SceneLogin.h"

#include "client/Client.h"
#include "client/account/AccountSession.h"
#include "screens/login/FrontDoor.h"
#include "screens/login/PnlLogin.h"
#include "ui/UICanvasManager.h"
#include "ui/panels/BehaviourLoadingScreen.h"

void SceneLogin::Initialise()
{
    FrontDoor::of(m_canvas).version.ResetLastOutOfDateCheck();
    // A fading panel must go first, or openOnce() could settle for it.
    if (auto* last = m_canvas.find<PnlLogin>(); last && last->isFadingOut()) last->DestroyPanel();
    m_canvas.openOnce<PnlLogin>();
    if (auto* cover = m_canvas.find<ui::BehaviourLoadingScreen>()) cover->Show(false);
}

void SceneLogin::OnUnload()
{
    auto* panel = m_canvas.find<PnlLogin>();
    if (!panel) return;
    panel->FadeOutPanel();
    if (m_canvas.client.session.isLoggedIn()) FrontDoor::of(m_canvas).QueueAfterLoginPanels();
}
