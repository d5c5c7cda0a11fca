#pragma once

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
/// Adds to a question what the player gives up if the legion leaves its place.
std::string questionBeforeLeaving(const Legion& legion, const std::string& question);
/// Orders a legion back to its barracks, and closes the panel in which the order was given.
void BringLegionHome(BehaviourPanel& panel, int32_t legionID, bool asksFirst);

}
