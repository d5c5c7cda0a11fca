#include "screens/login/PnlLogin.h"
#include "ui/Samples.h"
#include "ui/UICanvasManager.h"

void samples_login(ui::Samples& samples)
{
    samples.add("PnlLogin", [](ui::UICanvasManager& canvas) { canvas.open<PnlLogin>(); });
}
