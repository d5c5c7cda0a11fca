#pragma once

#include <cstdint>

class World;
struct Absence;
struct DateTime;

// The stone circles of strongholds and towns, which attract barbarians until they are silenced.

/// Silences a circle. A week after the latest one fell silent, all of them become active again.
void silenceCircle(World& world, int64_t shardID, int buildingID);

DateTime nextCircleWaking(const World& world);
void wakeCircles(World& world);
/// Postpones the waking of all circles by an absence of the server. Cities.cpp postpones the time that the maps show.
void postponeCircles(World& world, const Absence& absence);

/// Returns whether the greater circle is silent, so that beaten barbarians don't return.
bool isGreaterCircleSilent(World& world, int64_t shardID);
