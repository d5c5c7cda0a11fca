/*
 * Ties the login panel to the start and end of a scene, on a canvas that it doesn't own.
 */
#pragma once

#include "client/scenes/RScene.h"

namespace ui {
class UICanvasManager;
}

/// The login screen as a scene.
class SceneLogin : public RScene {
public:
    explicit SceneLogin(ui::UICanvasManager& canvas) : m_canvas(canvas) {}

    void Initialise() override;
    void OnUnload() override;

private:
    ui::UICanvasManager& m_canvas;
};
