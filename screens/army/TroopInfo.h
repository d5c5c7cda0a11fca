#pragma once

#include "loc/TroopStatTexts.h"

#include <string>
#include <vector>

/// A kind of troops as the player would field it, worked out without a window.
struct TroopInfo {
    struct Stat {
        TroopStatTypes type{};
        std::string label;
        std::string value;
    };
    eEntType category{};  // a legate fights as infantry
    int mostLevels = 0;
    std::vector<Stat> stats;
};
TroopInfo troopInfo(eTroopType troop, int level);
