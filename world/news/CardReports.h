#pragma once

#include "base/DateTime.h"
#include "model/rules/CardEnums.h"
#include "model/rules/ReportEnums.h"

class World;
struct Citizen;

/// Reports what happens to a card that the player has played. `shardID` is the city in which it works, -1 for the whole
/// account. `secondsLeft` is the time until it ends, if that isn't its usual duration.
void reportCard(World& world, Citizen& citizen, ReportTypes type, Cards card, int64_t shardID, DateTime time,
                int64_t secondsLeft = 0);
