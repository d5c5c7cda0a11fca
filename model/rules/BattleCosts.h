#pragma once

#include "model/rules/Cards.h"
#include "model/rules/MilitaryEnums.h"

#include <span>

/// Coins for an attack. Whoever was beaten by the same enemy before pays more, up to the third time.
int GetBattleCost(int attackerRank, std::span<const TroopTypes> troopTypes, BattleCostTypes enemyType, int defeatCount);

/// How many earlier defeats count: an attack with all these troops never costs more than the attacker's purse can hold.
int limitDefeats(int defeatCount, int attackerRank, std::span<const TroopTypes> troopTypes, BattleCostTypes enemyType,
                 double purseCap);

/// The price for a player with a card that makes attacks cheaper.
int reduceBattleCost(int cost, AccountCardList cards);
int getTroopBattleCostMultiplier(TroopTypes troopType);

/// What beaten barbarians leave behind: whole points, and coins.
int getBarbarianPrestigeLoot(int barbLevel);
/// Denarii and prestige of a won battle are worth so many times more in a later epoch.
int getBattleRewardFactor(int epoch);
int getBarbarianCoinsLoot(int barbLevel);
