#pragma once

#include "world/war/Defender.h"

// The loot from beaten barbarians. What has no room is lost.

struct Loot {
    int level = 1;  // of the hut, or the army's strength
    size_t kindsOfGoods = 2;
    int factor = 1;       // multiplies a hut's coins and prestige
    bool isArmy = false;  // armies carry fewer goods than huts hold
};

void takeCoinsAndPrestige(const Attack& attack, const Loot& loot, DoBattle_ReturnData& reply);
/// Adds random goods to the player's store in a city.
void takeGoods(const Attack& attack, Shard& city, const Loot& loot, DoBattle_ReturnData& reply);
/// Gives glory that a legion has won to its player's house, or to its city if there is no house.
void giveGlory(World& world, const Legion& victor, int amount, Report_Battle& report, DoBattle_ReturnData& reply);
