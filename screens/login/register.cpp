#include "screens/login/PnlLogin.h"
#include "ui/UICanvasManager.h"

void register_login(ui::UICanvasManager& canvas)
{
    canvas.openers.OpenLoginPanel = [&canvas] { canvas.openOnce<PnlLogin>(); };
}
