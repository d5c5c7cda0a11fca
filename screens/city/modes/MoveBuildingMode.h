#pragma once

#include "screens/city/modes/BuildingMode.h"

#include <optional>

class Building;
struct MoveBuildingParams;

/// Moves an existing building. The mode begins when the building's ring opens. With Purpose::Upgrade, a house
/// moves for free to a place that has room for its next level.
class MoveBuildingMode : public BuildingMode {
public:
    enum class Purpose { Move, Upgrade };
    MoveBuildingMode(CityMap& map, int buildingID, Purpose purpose = Purpose::Move);

    bool begin() override;
    int moveCost() const override;
    bool confirm(OnDone onDone) override;
    /// False while the building is at its old place: the player may only want the ring's buttons.
    bool hidesDisplays() const override;

private:
    int costTo(IPoint northWest) const override;
    std::string whyNotOrdered() const override;
    std::optional<Building> building() const;
    MoveBuildingParams request() const;

    int m_buildingID;
    Purpose m_purpose;
};
