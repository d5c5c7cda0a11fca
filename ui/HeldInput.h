#pragma once

#include "ui/Controls.h"

namespace ui {

class BehaviourPanel;

/// Returns whether the player has typed or changed something in this item that would be lost with it: whether a visible
/// part has `holdsInput: true`.
bool holdsInput(const QQuickItem* item);

/// Closes a panel or one of its views by `leave`. Asks first if the player's input would be lost.
void leaveSafely(BehaviourPanel& panel, const Action& leave);

}
