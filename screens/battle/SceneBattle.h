#pragma once

#include "client/scenes/RScene.h"

namespace ui {
class UICanvasManager;
}

/// The battlefield as a scene. What there is to see and to do belongs to PnlBattleMap, and
/// to PnlFortPlanning where a fort is planned.
class SceneBattle : public RScene {
public:
    explicit SceneBattle(ui::UICanvasManager& canvas) : m_canvas(canvas) {}
    void Initialise() override;
    void OnUnload() override;

private:
    ui::UICanvasManager& m_canvas;
    bool m_hasMusic = false;  // a plan is made in peace
};
