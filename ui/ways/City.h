#pragma once

#include "client/city/build/BuildEnums.h"
#include "loc/LocalizationManager.h"
#include "model/layer/IPoint.h"
#include "model/rules/BuildingTypes.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class Building;

namespace ui::ways {

/// Panels of the city's map. Buildings are identified by one of their tiles.
struct City {
    Way<IPoint> OpenPanelForBuilding;
    Way<> ClosePanelForBuilding;
    Way<IPoint> SetCurrentBuildingInfoPanelToNewBuilding;  // shows this building if the building panel is open
    Way<buildingTypes, int> OpenBuildingTypeInfo;          // building type and level; opened from the build menu
    Way<> OpenBuildMenu;

    /// Creates an item that follows this position on the map, in tiles. The caller deletes it.
    std::function<Item(double x, double y)> PinOn = [](double, double) { return Item(); };
    /// Creates an item that follows the bubble over goods to be collected.
    std::function<Item(IPoint tile)> PinOnGoods = [](IPoint) { return Item(); };
    Way<IPoint> LookAt;

    /// What the buttons in a building's ring open: a panel of its own, or a page of the building panel. Each gets a
    /// tile of the building.
    std::map<BuildingPanelFunctions, Way<IPoint>> OpenFromRing;

    /// A page that another folder of screens/ adds to the building panel: a wharf's trade, a dock's ships.
    struct PanelPage {
        BuildingPanelFunctions function;  // the ring's button that opens this page
        std::function<bool(const Building&)> isFor;
        TextFunction title;
        std::string sprite;
        // Gets the item to fill and a tile of the building. What it puts into the item is deleted when another
        // building is shown.
        Way<Item, IPoint> show;
    };
    std::vector<PanelPage> PanelPages;
    Way<BuildingPanelFunctions, IPoint> OpenPanelPage;  // opens the building panel with this page

    // Unused part of the agreed interface:
    Way<> ReEnableBuildPanel;    // shows the build menu again after a building was placed
    Way<> OpenBuildingRadialUI;  // shows the cross and the tick for the building that the player is placing
};

}
