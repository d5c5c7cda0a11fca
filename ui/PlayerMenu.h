#pragma once

#include "ui/Item.h"
#include "ui/Text.h"

namespace ui {

class UICanvasManager;

/// Opens a menu at a player's name: profile, letter, copy the name.
void openPlayerMenu(UICanvasManager& canvas, const Item& tapped, const Text& name);

}
