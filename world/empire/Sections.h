#pragma once

#include "model/empire/EmpireFile.h"

#include <ranges>
#include <vector>

class World;

// The sections of the empire's file, each filled in by a function in a file of its own. EmpirePublisher.cpp calls them
// all.

// Places, epochs and the tribute hall.
void addPlaces(World& world, EmpireStatus& status);  // and the residents of cities
void addSettlements(World& world, EmpireStatus& status);
void addMarkets(World& world, EmpireStatus& status);
void addEpochs(World& world, EmpireStatus& status);
void addTributeHall(World& world, EmpireStatus& status);

// Movements, people and their alliances. Legions, names and seals are those of EmpireNews::changedPlayers.
void addHouses(World& world, EmpireChanges& changes);
void addLegions(World& world, EmpireChanges& changes);
std::ranges::subrange<std::vector<Legion>::const_iterator> legionsOf(const World& world, int64_t userID);  // on the map
void addShipments(World& world, EmpireChanges& changes);
void addExplorers(World& world, EmpireChanges& changes);
void addAlliances(World& world, EmpireChanges& changes);
void addPeople(World& world, EmpireChanges& changes);  // names and seals
void addInvasions(World& world, EmpireChanges& changes);
void addSenate(World& world, EmpireChanges& changes);
void addLastGloryRound(World& world, EmpireChanges& changes);
