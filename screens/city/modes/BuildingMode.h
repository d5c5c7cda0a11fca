#pragma once

#include "model/layer/LayerData.h"
#include "screens/city/map/PlacementBuildingSprite.h"
#include "screens/city/modes/PlacementMode.h"

#include <memory>

/// The player carries a building. The ground below shows whether it fits and what it would reach.
class BuildingMode : public PlacementMode {
public:
    using PlacementMode::PlacementMode;

    std::string whyNotPlaced() const override;
    std::string ringText(const std::string& refusal) const override;

protected:
    /// `movedID`: the existing building that is moved, 0 = a new one.
    void carry(const PlacementBuildingSprite::Look& look, IPoint northWest, int movedID = 0);
    bool fits(buildingTypes type, IPoint northWest, int movedID) const;
    /// Returns whether the building needs a road to the player's forum and would have none here.
    bool lacksRoad(buildingTypes type, IPoint northWest) const;
    virtual int costTo(IPoint) const { return 0; }   // command points for moving the building to a tile
    virtual bool isStored() const { return false; }  // it comes from the vault
    /// Returns the resource that the building must stand on, if any. Only new buildings need one.
    virtual logicType neededResource() const { return logicType::Empty; }
    /// Returns why the order would be refused although the building fits here, such as for lack of goods.
    virtual std::string whyNotOrdered() const = 0;

private:
    PlacementBuildingSprite::Verdict check(buildingTypes type, IPoint northWest, int movedID) const;

    int m_movedID = 0;
    std::unique_ptr<LayerData> m_layers = std::make_unique<LayerData>();  // for path searches
};
