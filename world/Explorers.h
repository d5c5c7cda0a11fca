#pragma once

#include "model/records/TradeCalls.h"
#include "model/rules/ErrorCodes.h"

class World;
struct Citizen;

// Collectors: each city's camp trains some, and they fetch goods from the places that the city owns.

/// How many a player has in a city.
int countExplorers(const Citizen& citizen, int64_t shardID);

ErrorCodes makeExplorers(World& world, Citizen& citizen, const MakeExplorersParams& request, int& count);
ErrorCodes sendExplorers(World& world, Citizen& citizen, const SendExplorersParams& request);
ErrorCodes recallExplorers(World& world, Citizen& citizen, int64_t explorerID);

/// Lets those load, turn round and unload who have arrived since.
void moveExplorers(World& world, Citizen& citizen);
