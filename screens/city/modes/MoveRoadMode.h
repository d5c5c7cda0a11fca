/*
 * Declares the mode that carries one piece of road to another tile, using the ghost and order
 * handling of its base class.
 */
#pragma once

#include "model/layer/IPoint.h"
#include "screens/city/modes/PlacementMode.h"

struct ManageRoadParams;

/// Moves a single piece of road.
class MoveRoadMode : public PlacementMode {
public:
    MoveRoadMode(CityMap& map, IPoint from) : PlacementMode(map), m_from(from) {}

    bool begin() override;
    std::string whyNotPlaced() const override;
    int moveCost() const override;
    bool confirm(OnDone onDone) override;

private:
    bool fits(IPoint tile) const;
    ManageRoadParams request() const;

    // Stays the same while the piece is carried.
    IPoint m_from;
};
