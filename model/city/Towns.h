#pragma once

#include "model/city/PanelValues.h"
#include "model/rules/Player.h"

// A town lies out on the empire map and belongs to a city. Who lives there may build on the town's fields; all that is
// made goes into the colony and stays there until collectors fetch it.

/// Whose stores pay for what is done on this map: a city's own, for a town those of its owner.
int64_t payingCityOf(const Shard& shard);
/// Whether the player lives in the city that owns the town.
bool buildsInTown(const Shard& town, const Player& player);

/// A stronghold has one among its stone circles, a town no other.
bool isGreaterStoneCircle(const Building& circle, int64_t shardID);

std::optional<const Building> findColony(const Shard& town);
/// What all the town's producers make in an hour, and what the colony holds. `rankAbove` looks ahead to a later rank.
buildingResourceValues getColonyValues(const Shard& town, const Building& colony, int rankAbove, int currentEpoch);

/// Ten seconds of work.
void produceInTown(Shard& town, int currentEpoch);
int countTownProducers(const Shard& town);
/// Whole cargoes that lie ready.
int countColonyCargoes(const Shard& town);
/// Takes as many as there are; tells how many.
int takeColonyCargoes(Shard& town, int cargoes);
