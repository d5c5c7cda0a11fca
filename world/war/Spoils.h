#pragma once

#include "world/war/Defender.h"

// What beaten barbarians leave to the victor. What finds no room is lost.

struct Spoils {
    int level = 1;  // of their hut, or how strong their army is
    size_t kinds = 2;
    int times = 1;        // the coins and prestige of a hut
    bool isArmy = false;  // it carries less than lies in a hut
};

void takeCoinsAndPrestige(const Attack& attack, const Spoils& spoils, DoBattle_ReturnData& reply);
/// Goods for his store in that city, of so many kinds.
void takeGoods(const Attack& attack, Shard& city, const Spoils& spoils, DoBattle_ReturnData& reply);
