#pragma once

#include "loc/TroopStatTexts.h"

#include <string>
#include <vector>

/// Properties of a troop type at a level, as texts.
struct TroopInfo {
    struct Stat {
        TroopStatTypes type{};
        std::string label;
        std::string value;
    };
    eEntType category{};  // a legate counts as infantry
    int maxLevel = 0;
    std::vector<Stat> stats;
};
TroopInfo troopInfo(eTroopType troop, int level);
