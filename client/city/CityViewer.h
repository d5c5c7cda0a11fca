#pragma once

#include "model/rules/Player.h"

#include <functional>

/// The player who looks at a city, and everything outside the city's data that its look depends on.
struct CityViewer {
    PlayerID player = PlayerID::Nobody;  // the viewer's number in this city
    bool isNewcomersIsland = false;      // its city centre looks complete; what is closed to newcomers is grey
    int paxRomanaStatue = 0;             // number of its picture, by the city's level; 0 = the plot is empty
    int currentEpoch = 0;                // with the cards in play it changes how much a building holds
    std::function<bool(int buildingID)> hasRoad = [](int) { return true; };  // to the viewer's forum
    std::function<bool(int armyID)> isPirateArmy = [](int) { return false; };

    /// Returns whether the viewer owns what belongs to `owner`.
    bool is(PlayerID owner) const { return owner == player && owner != PlayerID::Nobody; }
};
