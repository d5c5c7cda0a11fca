#pragma once

namespace ui {

class UICanvasManager;

/// Closes the panels that cover the map: the player wants to see a place there.
void uncoverMap(const UICanvasManager& canvas);

}
