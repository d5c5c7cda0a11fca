#pragma once

#include <cstdint>
#include <string>

struct Legion;

namespace ui {

class BehaviourPanel;
class UICanvasManager;

/// Shows where one of the player's legions is: in a city, or on the empire map. False when nothing can be shown.
bool GoToLegion(UICanvasManager& canvas, int32_t legionID);

/// What keeps one within the city where it stands; empty: it may leave for the empire map.
std::string whyNotOut(UICanvasManager& canvas, const Legion& legion);
/// What keeps one from its barracks; empty: it may be called home.
std::string whyNotHome(UICanvasManager& canvas, const Legion& legion);
/// The question before it leaves where it is, and what ends with that.
std::string askToLead(const Legion& legion, const std::string& question);
/// Calls one of them back to its barracks, and closes the panel in which he has ordered it.
void BringLegionHome(BehaviourPanel& panel, int32_t legionID, bool asksFirst);

}
