#pragma once

#include <cstdint>

namespace ui {

class UICanvasManager;

/// Shows where one of the player's legions is: in a city, or on the empire map. False when nothing can be shown.
bool GoToLegion(UICanvasManager& canvas, int32_t legionID);

}
