#pragma once

#include "base/DateTime.h"

#include <cstdint>

class World;
struct DonateGloryToHouse_ReturnData;

// What cities earn in glory and send to the houses of the gods.

/// Midnight: each city gets its own glory and that of the places that it owns, as much as its column has room for. Then
/// the houses' day ends.
void giveGloryOfDay(World& world);

/// A delivery has left.
void expectDelivery(World& world, int64_t cityShardID, const DonateGloryToHouse_ReturnData& delivery);
/// The next one that arrives, or city that may send again.
DateTime nextGloryEvent(const World& world);
void moveGloryOn(World& world);
