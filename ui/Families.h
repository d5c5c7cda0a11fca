#pragma once

namespace ui {

class UICanvasManager;

/// Fills the canvas's ways with the panels of all families. Made by the build.
void registerFamilies(UICanvasManager& canvas);

}
