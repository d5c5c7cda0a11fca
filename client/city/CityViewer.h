#pragma once

#include "model/rules/Cards.h"
#include "model/rules/Player.h"

#include <functional>
#include <vector>

/// Who looks at a city, and what its look depends on beyond its own image.
struct CityViewer {
    PlayerID player = PlayerID::Nobody;  // his number in this city
    bool isTutorialIsland = false;       // the centre stands finished there, some of it in grey
    int paxRomanaBand = 0;               // of the city's level; 0: the statue's plot is empty
    std::vector<Cards> cards{};          // that he has in play; with the epoch they change what a building holds
    int currentEpoch = 0;
    std::function<bool(int buildingID)> hasRoad = [](int) { return true; };  // to his forum
    std::function<bool(int armyID)> isAfricanArmy = [](int) { return false; };
};
