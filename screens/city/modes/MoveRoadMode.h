#pragma once

#include "model/layer/IPoint.h"
#include "screens/city/modes/HandMode.h"

struct ManageRoadParams;

/// Moves a single piece of road.
class MoveRoadMode : public HandMode {
public:
    MoveRoadMode(CityMap& map, IPoint from) : HandMode(map), m_from(from) {}

    bool begin() override;
    std::string refusal() const override;
    int moveCost() const override;
    bool confirm(OnDone onDone) override;

private:
    bool fits(IPoint tile) const;
    ManageRoadParams request() const;

    IPoint m_from;
};
