#pragma once

#include "ui/SmallOptionsPanel.h"

namespace ui {

class UICanvasManager;

/// Returns the entries that all menus about a player have: profile and letter, as far as these panels exist.
std::vector<SmallOptionsPanel::Option> optionsAbout(UICanvasManager& canvas, int64_t userID, const std::string& name);

/// Opens a menu at a player's name: profile, letter, copy the name.
void openPlayerMenu(UICanvasManager& canvas, const Item& tapped, const Text& name);

}
