#pragma once

#include "client/scenes/RScene.h"

namespace ui {
class UICanvasManager;
}

/// The battlefield as a scene. What there is to see and to do belongs to PnlBattleMap.
class SceneBattle : public RScene {
public:
    explicit SceneBattle(ui::UICanvasManager& canvas) : m_canvas(canvas) {}
    void Initialise() override;
    void OnUnload() override;

private:
    ui::UICanvasManager& m_canvas;
};
