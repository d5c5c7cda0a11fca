#pragma once

#include "model/records/PoliticsCalls.h"
#include "model/rules/SenateEnums.h"

class Shard;
class World;

/// How much glory simulated leaders send to the houses, and when: half of it, on Tuesdays and Fridays. They make up for
/// such a day after an absence of the server. Otherwise rounds in which players seldom come would have no deliveries.
constexpr int kPercentOfADelivery = 50;
bool isDayOfDeliveries(const World& world);
DonateGloryToHouseParams orderToDeliver(int64_t cityShardID, SenateGods house);

/// Appoints a leader and deputies in a city that has been inhabited since the world's start.
void formCouncil(Shard& city);
