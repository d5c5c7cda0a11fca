#pragma once

#include "engine/map/MapScene.h"
#include "ui/BehaviourPanel.h"

#include <vector>

/// Shows on the map how far a building reaches, with a button that leads back to the building's panel.
class PnlCoverage : public ui::Panel<"city/PnlCoverage"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init(int buildingID);
    void OnCustomClose() override;

private:
    int m_buildingID = 0;
    std::vector<engine::Sprite> m_marks;
};
