#pragma once

#include "client/scenes/RScene.h"

namespace ui {
class UICanvasManager;
}

/// The senate's hall as the scene on show.
class SceneSenate : public RScene {
public:
    explicit SceneSenate(ui::UICanvasManager& canvas) : m_canvas(canvas) {}

    void Initialise() override;
    void OnUnload() override;

private:
    ui::UICanvasManager& m_canvas;
};
