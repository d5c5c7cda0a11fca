#pragma once

namespace ui {

class UICanvasManager;

/// Fills the canvas's openers with the panels of all families. Made by the build.
void registerFamilies(UICanvasManager& canvas);

}
