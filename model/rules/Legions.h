#pragma once

#include "model/records/Legions.h"
#include "model/rules/BattleEnums.h"

#include <span>

struct Player;

/// Negative numbers tell the health of a fort that has fallen.
inline bool IsFortHealthPercentAbove0AndThusLegionIsAlive(const Legion& legion) { return legion.fortHealthPercent > 0; }

int getTroopTotal(const Legion& legion);
/// How strong it is, in percent of itself at full strength.
int getHealthPercent(const Legion& legion);

/// One of the player's own.
Legion* findLegion(Player& player, int32_t legionID);
const Legion* findLegion(const Player& player, int32_t legionID);
/// It stands in another player's city to rob him: it marches on his land only, and around the city.
bool isAttackingCity(const Player& player, int32_t legionID);

/// Coins for filling a cohort with more of its troops, when all cohorts are filled at once: whole coins for each troop.
int GetTroopCost(eTroopType type, int count, std::span<const int32_t> research);
/// Coins for choosing a cohort's troops, counted for the cohort as a whole. The old ones are paid back when others take
/// their place, so it may be negative.
int getCohortCost(eTroopType oldType, int oldCount, eTroopType newType, std::span<const int32_t> research);

/// What the marker on a city map shows of a legion.
struct LegionStrength {
    int HPs = 0;
    int maxHPs = 0;
    int strengthBand = 0;  // cohorts
};
/// `research` holds a level for each troop type; troops beyond it don't count.
LegionStrength GetCurrentMaxHPSAndStrengthBand(const Legion& legion, std::span<const int32_t> research);

/// No battle holds it.
inline bool canDoAnything(const Legion& legion, DateTime now) { return legion.battleLockTimeout <= now; }
/// Two legions that fight each other may; one that fights somebody else can't be reached.
bool canDoAnythingAgainstLegion(const Legion& legion, DateTime now, const Legion* target);

// The game doesn't use this yet.
inline int FortHealthPercent(const Legion& legion)
{
    return legion.fortHealthPercent < 0 ? -legion.fortHealthPercent : legion.fortHealthPercent;
}
