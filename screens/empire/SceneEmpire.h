#pragma once

#include "client/scenes/RScene.h"

class EmpireMap;

/// The empire map as the scene on show.
class SceneEmpire : public RScene {
public:
    explicit SceneEmpire(EmpireMap& map) : m_map(map) {}

    void Initialise() override;
    void OnUnload() override;
    void UpdateFunction() override;

private:
    EmpireMap& m_map;
};
