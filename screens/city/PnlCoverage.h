#pragma once

#include "engine/map/MapScene.h"
#include "ui/BehaviourPanel.h"

#include <vector>

class CityMapView;
struct ServiceRange;

/// Shows on the map how far a building reaches, with a button that leads back to the building's panel.
class PnlCoverage : public ui::Panel<"city/PnlCoverage"> {
public:
    using Panel::Panel;
    static constexpr SceneSet kScenes{SceneKind::Shard};
    void Init(int buildingID);
    void OnCustomClose() override;

private:
    void markRange(CityMapView& map, const ServiceRange& range);
    int m_buildingID = 0;
    std::vector<engine::Sprite> m_marks;
};
