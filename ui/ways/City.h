#pragma once

#include "client/city/build/BuildEnums.h"
#include "ui/Item.h"
#include "ui/ways/Way.h"

#include <functional>
#include <map>
#include <string>
#include <vector>

class Building;

namespace ui::ways {

/// The city's map: its buildings go by their tile, x and y.
struct City {
    Way<int, int> OpenPanelForBuilding;
    Way<> ClosePanelForBuilding;
    Way<int, int> SetCurrentBuildingInfoPanelToNewBuilding;  // only while the building panel is open
    Way<int, int> OpenBuildingTypeInfo;                      // what the build menu offers: type, level
    Way<> OpenBuildMenu;
    Way<> ReEnableBuildPanel;
    Way<> OpenBuildingRadialUI;

    /// A place on the map, in tiles: something may be put there, and follows the map. Whoever asks deletes it.
    std::function<Item(double x, double y)> PinOn = [](double, double) { return Item(); };
    /// The same on the sign of what waits there to be collected.
    std::function<Item(int x, int y)> PinOnGoods = [](int, int) { return Item(); };
    Way<int, int> LookAt;
    Way<int> SelectArmy;  // by its entity: it is looked at, and its ring opens

    /// What a building's ring leads to, by what the button does. The ring has no button for what is missing here.
    std::map<BuildingPanelFunctions, Way<int, int>> BuildingPages;

    /// What another family shows within the building panel, behind tabs of its own: a wharf's trade, a dock's ships.
    struct PanelPage {
        BuildingPanelFunctions function;  // of the ring's button that leads there
        std::function<bool(const Building&)> isFor;
        std::string title;
        std::string sprite;
        Way<Item, int, int> show;  // it fills the place; tile x, y. Parts of the place end when another building comes
    };
    std::vector<PanelPage> PanelPages;
    Way<BuildingPanelFunctions, int, int> OpenPanelPage;  // the building panel with that page in front
};

}
