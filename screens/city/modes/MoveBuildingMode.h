#pragma once

#include "screens/city/modes/BuildingMode.h"

#include <optional>

class Building;
struct MoveBuildingParams;

/// Moves an existing building; begins when its ring opens. With Why::Upgrade a house looks for a larger plot instead,
/// in the size of its next level, and the move is free.
class MoveBuildingMode : public BuildingMode {
public:
    enum class Why { Move, Upgrade };
    MoveBuildingMode(CityMap& map, int buildingID, Why why = Why::Move);

    bool begin() override;
    int moveCost() const override;
    bool confirm(Then then) override;
    /// False until the building has been moved, as the ring only offers to do so.
    bool isMapKeptFree() const override;

private:
    int costTo(IPoint at) const override;
    std::string refusalOfDeed() const override;
    std::optional<Building> building() const;
    MoveBuildingParams request() const;

    int m_buildingID;
    Why m_why;
};
