#pragma once

#include "screens/city/modes/BuildingMode.h"

#include <optional>

class Building;
struct MoveBuildingParams;

/// Moves an existing building; begins when its ring opens. With Purpose::Upgrade a house looks for a larger plot
/// instead, in the size of its next level, and the move is free.
class MoveBuildingMode : public BuildingMode {
public:
    enum class Purpose { Move, Upgrade };
    MoveBuildingMode(CityMap& map, int buildingID, Purpose purpose = Purpose::Move);

    bool begin() override;
    int moveCost() const override;
    bool confirm(OnDone onDone) override;
    /// False until the building has been moved, as the ring only offers to do so.
    bool needsWholeMap() const override;

private:
    int costTo(IPoint northWest) const override;
    std::string refusalOfOrder() const override;
    std::optional<Building> building() const;
    MoveBuildingParams request() const;

    int m_buildingID;
    Purpose m_purpose;
};
