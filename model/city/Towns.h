#pragma once

#include "model/city/PanelValues.h"
#include "model/rules/Player.h"

// A town lies on the empire map and belongs to a city. The residents of that city can build on the town's fields.
// Everything produced is stored in the colony, from which collectors fetch it.

/// The city whose stores pay for deeds on this map: the city itself, or the owner of a town.
int64_t payingCityOf(const Shard& shard);
/// Returns whether the player lives in the city that owns the town. False in places of other kinds.
bool canBuildInTown(const Shard& town, const Player& player);

/// Returns whether the circle decides who rules the place: the greater one of a stronghold, and every one of a town.
bool isMainStoneCircle(const Building& circle, int64_t shardID);

/// What a producer makes without cards: thousandths of a unit in a number of cycles.
struct Output {
    int thousandths = 0;
    int cycles = 1;
};
Output outputOf(buildingTypes type, int rank, int64_t shardID, int currentEpoch);
/// The card that affects all producers of a town, if there is one.
std::vector<Cards> townCards(const Shard& town);
std::optional<const Building> findColony(const Shard& town);
/// The production per hour of all producers of the town, and the capacity of the colony. `rankAbove` is added to the
/// colony's rank to preview an upgrade.
buildingResourceValues getColonyValues(const Shard& town, const Building& colony, int rankAbove, int currentEpoch);

/// Simulates one cycle.
void produceInTown(Shard& town, int currentEpoch);
/// Adds thousandths of a unit to the colony, as far as it has room for them.
void addToColony(const Shard& town, Building colony, double thousandths);
int countTownProducers(const Shard& town);
/// The whole cargoes that are available.
int countColonyCargoes(const Shard& town);
/// Takes up to `cargoes` cargoes and returns how many were taken.
int takeColonyCargoes(Shard& town, int cargoes);
