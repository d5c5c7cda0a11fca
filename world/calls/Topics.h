#pragma once

#include <cstdint>
#include <string>

struct Citizen;
class CallTable;
class World;

/// A new player, with a forum in the city where players begin while that has room.
Citizen& enterCitizen(World& world, const std::string& name, int64_t accountID);

// Each topic of remote calls has a file of this folder. A deed on a city map needs no more than its line there.

void addSessionCalls(CallTable& calls, World& world);
void addBuildingCalls(CallTable& calls);
