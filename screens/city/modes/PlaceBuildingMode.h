#pragma once

#include "screens/city/modes/BuildingMode.h"

#include <optional>
#include <utility>
#include <vector>

struct PlaceBuildingParams;

/// Places a new building or one from the vault.
class PlaceBuildingMode : public BuildingMode {
public:
    /// `storedID`: the building's item in the vault; -1 = a new building.
    PlaceBuildingMode(CityMap& map, buildingTypes type, int64_t storedID = -1);

    bool begin() override;
    std::string refusal() const override;
    bool confirm(OnDone onDone) override;

private:
    std::string refusalOfOrder() const override;
    bool isStored() const override { return m_storedID >= 0; }
    bool isInTown() const;
    PlaceBuildingParams request() const;
    std::optional<IPoint> findPlace(IPoint middle) const;
    logicType ground() const;
    /// Returns how many of the player's houses the building would reach: those in need, and all.
    std::pair<int, int> countServed(IPoint northWest, const std::vector<int>& housesInNeed) const;

    buildingTypes m_type;
    int64_t m_storedID;
    bool m_fitsNowhere = false;
};
