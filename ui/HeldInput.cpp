#include "ui/HeldInput.h"

#include "loc/texts/Extras.h"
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
    warnFirst(panel, Loc::Extras::key_InputWillBeLost(), leave);
}

}
