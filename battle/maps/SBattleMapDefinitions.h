#pragma once

#include "battle/BattleVocabulary.h"
#include "model/records/Armies.h"

#include <array>
#include <span>

/// The armies, camps and stone circles that the empire map holds, each with its ground. A map id selects one; client
/// and server read the same file.
namespace battle::SBattleMapDefinitions {

/// A troop or building: type, x, y, level.
using Placed = std::array<uint8_t, 4>;

int getMapSetupID(int level, MapSetupTypes type, int random, eRace raceType);
eRace getRaceFromMapID(int mapID);
EmpireEnemyTypes GetEmpireEnemyTypeFromMapID(int mapID);

/// None for an id without a setup; a setup may have no units left.
std::optional<std::span<const Placed>> getUnitDefinitions(int mapID);
std::optional<std::span<const Placed>> getBuildingDefinitions(int mapID);
/// Triples of x, y and eObstacle; empty without a setup.
std::span<const uint8_t> getRockDefinitions(int mapID);

/// The unhurt army of a map id.
std::optional<ShardArmy_Army> createShardArmy(int mapID);

/// "GermanicArmy001A"; empty for an id without a setup.
std::string getMapSetupName(int mapID);

}
