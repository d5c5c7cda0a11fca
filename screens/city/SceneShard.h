#pragma once

#include "client/scenes/RScene.h"

class CityMap;

/// The city as the scene on show.
class SceneShard : public RScene {
public:
    explicit SceneShard(CityMap& map) : m_map(map) {}

    void Initialise() override;
    void OnUnload() override;
    void UpdateFunction() override;

private:
    CityMap& m_map;
};
