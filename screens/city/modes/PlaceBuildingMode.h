#pragma once

#include "screens/city/modes/BuildingMode.h"

#include <compare>
#include <optional>
#include <vector>

struct PlaceBuildingParams;

/// How many of the player's houses a building would reach. Compared to find the best place for it.
struct HousesServed {
    int inNeed = 0;  // houses that lack the service
    int all = 0;
    auto operator<=>(const HousesServed&) const = default;
};

/// Places a new building or one from the vault.
class PlaceBuildingMode : public BuildingMode {
public:
    /// `storedID`: the building's item in the vault; -1 = a new building.
    PlaceBuildingMode(CityMap& map, buildingTypes type, int64_t storedID = -1);

    bool begin() override;
    std::string whyNotPlaced() const override;
    bool confirm(OnDone onDone) override;

private:
    std::string whyNotOrdered() const override;
    bool isStored() const override { return m_storedID >= 0; }
    logicType neededResource() const override;
    bool isInTown() const;
    PlaceBuildingParams request() const;
    std::optional<IPoint> findPlace(IPoint middle) const;
    HousesServed countServed(IPoint northWest, const std::vector<int>& housesInNeed) const;

    buildingTypes m_type;
    int64_t m_storedID;
    bool m_fitsNowhere = false;
};
