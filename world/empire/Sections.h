#pragma once

#include "model/empire/EmpireFile.h"

class World;

// The sections of the empire's file, each filled in by a function in a file of its own. EmpirePublisher.cpp calls them
// all.

// Places
void tellPlaces(World& world, EmpireStatus& status);  // with their residents
void tellSettlements(World& world, EmpireStatus& status);
void tellMarkets(World& world, EmpireStatus& status);
void tellEpochs(World& world, EmpireStatus& status);
void tellTributeHall(World& world, EmpireStatus& status);

// Movements, people and their alliances
void tellHouses(World& world, EmpireChanges& changes);
void tellLegions(World& world, EmpireChanges& changes);
void tellShipments(World& world, EmpireChanges& changes);
void tellExplorers(World& world, EmpireChanges& changes);
void tellAlliances(World& world, EmpireChanges& changes);
void tellPeople(World& world, EmpireChanges& changes);  // names and shields
void tellInvasions(World& world, EmpireChanges& changes);
void tellSenate(World& world, EmpireChanges& changes);
void tellLastRound(World& world, EmpireChanges& changes);
