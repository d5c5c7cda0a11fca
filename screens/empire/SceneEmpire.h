/*
 * Ties the empire map to a scene's life cycle; it holds only references, so the map and the canvas
 * must outlive it.
 */
#pragma once

#include "client/scenes/RScene.h"

class EmpireMap;

namespace ui {
class UICanvasManager;
}

/// The empire map as the scene on show.
class SceneEmpire : public RScene {
public:
    SceneEmpire(EmpireMap& map, ui::UICanvasManager& canvas) : m_map(map), m_canvas(canvas) {}

    void Initialise() override;
    void OnUnload() override;
    void UpdateFunction() override;

private:
    EmpireMap& m_map;
    ui::UICanvasManager& m_canvas;
};
