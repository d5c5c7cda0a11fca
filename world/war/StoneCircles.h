#pragma once

#include <cstdint>

struct DateTime;
class World;

// The stone circles of strongholds and towns: barbarians gather there as long as they burn.

/// One has fallen silent. All of them wake again a week after the last one that falls.
void silenceCircle(World& world, int64_t shardID, int buildingID);

DateTime nextCircleWaking(const World& world);
void wakeCircles(World& world);

/// Whether beaten barbarians find nobody to gather round.
bool isGreatCircleSilent(World& world, int64_t shardID);
