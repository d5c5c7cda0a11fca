#pragma once

#include "battle/forts/FortRepair.h"
#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// A player's forts: one for each barracks, fort and forum of his, and one that goes with each legion.
namespace battle {

bool hasFort(buildingTypes type);
/// It has planned more than where its legate stands.
bool hasFort(const Legion& legion);

CityDefenseSetups_Forts* findFort(Player& player, int64_t shardID, int32_t buildingID);
const CityDefenseSetups_Forts* findFort(const Player& player, int64_t shardID, int32_t buildingID);

/// Gives a first plan to whatever has none, and forgets those of buildings that are gone.
void makeMissingForts(Player& player, const Shard& city);
void makeMissingFort(Legion& legion);

/// Nothing is changed or mended in a fort that fights, or just has.
bool isLocked(const Building& building);
bool isUnderAttack(const Shard& city, int64_t userID);
/// Nobody moves away while somebody fights for his suburb, or against a legion that lives there.
bool isHeldByFight(const Shard& city, const Player& player, DateTime now);

// ---- Repairs. What stood in a stopped one is kept: the next one uses it up first.
/// A repair whose time has come is done; false when it still runs, or none does.
bool finishRepair(CityDefenseSetups_Forts& fort, DateTime now);
/// Damaged, and nobody is at work on it.
bool needsRepair(const Legion& legion);
/// How far it has come, from 0 to 1; below 0 where nobody is at work.
double partMended(const CityDefenseSetups_Forts* fort, DateTime now);
/// An enemy is at the walls.
void stopRepair(CityDefenseSetups_Forts& fort, DateTime now);

/// What the maps show of it.
void settleHealth(Legion& legion);
void showFort(Building building, const CityDefenseSetups_Forts& fort, int64_t gameTick, DateTime now);

}
