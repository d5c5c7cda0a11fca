#include "ui/HeldInput.h"

#include "loc/texts/Extras.h"
#include "loc/texts/General.h"
#include "ui/BehaviourPanel.h"
#include "ui/Dialogs.h"
#include "ui/Fader.h"

#include <algorithm>

namespace ui {

bool holdsInput(const QQuickItem* item)
{
    if (!item->isVisible()) return false;
    return item->property("holdsInput").toBool() || std::ranges::any_of(item->childItems(), holdsInput);
}

void leaveSafely(BehaviourPanel& panel, const Action& leave)
{
    if (!holdsInput(&panel.fader())) return leave();
    using namespace Loc::General;
    CreateQuestionPanel(panel, {.heading = key_Confirmation(),
                                .message = Loc::Extras::key_InputWillBeLost(),
                                .answers = {{.text = key_Yes(), .action = leave, .isDangerous = true}, {key_No()}}});
}

}
