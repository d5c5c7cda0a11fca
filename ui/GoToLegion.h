#pragma once

#include "ui/Item.h"

#include <cstdint>
#include <string>

struct Legion;

namespace ui {

class BehaviourPanel;
class UICanvasManager;

/// Shows one of the player's legions in its city or on the empire map. Returns false if that isn't possible.
bool GoToLegion(UICanvasManager& canvas, int32_t legionID);

/// Explains why the legion can't leave its present city and go to the empire map. Empty if it can.
std::string whyNotToEmpireMap(UICanvasManager& canvas, const Legion& legion);
/// Explains why the legion can't return to its barracks. Empty if it can.
std::string whyNotToBarracks(UICanvasManager& canvas, const Legion& legion);
/// Calls `leave`. If the legion is abroad, asks first, and warns if this ends its attack or its visit to a sacred
/// space. `answer` is the button that runs `leave`.
void askBeforeLeaving(BehaviourPanel& panel, const Legion& legion, const std::string& question,
                      const std::string& answer, Action leave);
/// Orders a legion back to its barracks, and closes the panel in which the order was given.
void BringLegionHome(BehaviourPanel& panel, int32_t legionID);

}
