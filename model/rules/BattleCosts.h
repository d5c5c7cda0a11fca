#pragma once

#include "model/rules/Cards.h"
#include "model/rules/MilitaryEnums.h"

#include <span>

/// The price of an attack in coins. `troopTypes` has an entry for each cohort that takes part. Each earlier defeat by
/// the same enemy raises the price, up to the third.
int GetBattleCost(int attackerRank, std::span<const TroopTypes> troopTypes, BattleCostTypes enemyType, int defeatCount);

/// Returns how many earlier defeats raise the price: at most three, and never so many that an attack with all these
/// troops costs more than the player's purse can hold (`purseCap`).
int numCountedDefeats(int attackerRank, std::span<const TroopTypes> troopTypes, BattleCostTypes enemyType,
                      int defeatCount, double purseCap);

/// Reduces the price of an attack if a card in play makes attacks cheaper.
int reduceBattleCost(int cost, AccountCardList cards);
/// Returns the coins that each cohort of this type adds to the price, before the factors for rank and enemy.
int getTroopBattleCostMultiplier(TroopTypes troopType);

/// The prestige for beating barbarians, in whole points.
int getBarbarianPrestigeLoot(int barbLevel);
int getBarbarianCoinsLoot(int barbLevel);
