#pragma once

#include "battle/BattleVocabulary.h"
#include "model/records/Armies.h"

#include <array>
#include <span>

/// The barbarians' armies, huts and stone circles, each with its terrain. They are selected by a map ID; client and
/// server read them from the same file.
namespace battle::SBattleMapDefinitions {

/// A troop or building: type, x, y, level.
using Placed = std::array<uint8_t, 4>;

/// `level` is counted from 0. `random` is any number, which selects one of four variants.
int getMapSetupID(int level, MapSetupTypes type, int random, eRace raceType);
/// Returns the `level` of getMapSetupID().
int getLevelFromMapID(int mapID);
eRace getRaceFromMapID(int mapID);
/// Returns `enemyType4` for pirates and `enemyType0` for all others.
EmpireEnemyTypes GetEmpireEnemyTypeFromMapID(int mapID);
/// The ID of a barbarian army is a map ID.
bool isPirateArmy(int armyID);

/// Return nothing for an ID without a setup, and an empty list for a setup without troops or buildings.
std::optional<std::span<const Placed>> getUnitDefinitions(int mapID);
std::optional<std::span<const Placed>> getBuildingDefinitions(int mapID);
/// Rocks and trees, as triples of x, y and eObstacle. Empty for an ID without a setup.
std::span<const uint8_t> getRockDefinitions(int mapID);

/// A rock or tree, which covers a square of `size` cells along an edge.
struct Obstacle {
    int x;
    int y;
    int size;
    bool isTree;
};
/// Reads the triples of getRockDefinitions(), which end with 255.
std::vector<Obstacle> readObstacles(std::span<const uint8_t> rocks);

/// Returns the undamaged army of a map ID.
std::optional<ShardArmy_Army> createShardArmy(int mapID);
/// Returns one of the armies of an invasion on the empire map; all of them are equal.
std::optional<ShardArmy_Army> createInvadingArmy(int strength, int invasionID);

/// For example "GermanicArmy001A". Empty for an ID without a setup.
std::string getMapSetupName(int mapID);

}
