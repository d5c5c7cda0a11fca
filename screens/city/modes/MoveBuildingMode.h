#pragma once

#include "screens/city/modes/BuildingMode.h"

#include <optional>

class Building;
struct MoveBuildingParams;

/// A building that stands already can be carried off, from the moment on when its ring is open. Or a house outgrows its
/// plot: as what it will be it looks for a larger one, and pays nothing for its way.
class MoveBuildingMode : public BuildingMode {
public:
    enum class Why { Move, Upgrade };
    MoveBuildingMode(CityMap& map, int buildingID, Why why = Why::Move);

    bool begin() override;
    int moveCost() const override;
    bool confirm(Then then) override;
    /// The ring around a building that stands offers to move it, no more: his hands are full once he carries it.
    bool needsRoom() const override;

private:
    int costTo(IPoint at) const override;
    std::string refusalOfDeed() const override;
    std::optional<Building> building() const;
    MoveBuildingParams request() const;

    int m_buildingID;
    Why m_why;
};
