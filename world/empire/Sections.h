#pragma once

#include "model/empire/EmpireFile.h"

class World;

// What the world tells everybody in the empire file: one function for each section, in a file of its own, for whoever
// fills it. EmpirePublisher.cpp calls them all.

// The places
void tellPlaces(World& world, EmpireStatus& status);  // with those who live there
void tellSettlements(World& world, EmpireStatus& status);
void tellMarkets(World& world, EmpireStatus& status);
void tellEpochs(World& world, EmpireStatus& status);
void tellTributeHall(World& world, EmpireStatus& status);

// Who is on his way, who belongs together
void tellHouses(World& world, EmpireChanges& changes);
void tellLegions(World& world, EmpireChanges& changes);
void tellShipments(World& world, EmpireChanges& changes);
void tellExplorers(World& world, EmpireChanges& changes);
void tellAlliances(World& world, EmpireChanges& changes);
void tellPeople(World& world, EmpireChanges& changes);  // names and shields
void tellInvasions(World& world, EmpireChanges& changes);
void tellSenate(World& world, EmpireChanges& changes);
void tellLastRound(World& world, EmpireChanges& changes);
