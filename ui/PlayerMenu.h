#pragma once

#include "ui/Item.h"
#include "ui/Text.h"

namespace ui {

class UICanvasManager;

/// What can be done with a player whose name was tapped: look at him, write to him, keep his name.
void openPlayerMenu(UICanvasManager& canvas, const Item& tapped, const Text& name);

}
