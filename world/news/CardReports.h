#pragma once

#include "base/DateTime.h"
#include "model/rules/CardEnums.h"
#include "model/rules/ReportEnums.h"

class World;
struct Citizen;

/// A person reads what becomes of the cards that he has played. `shardID`: the city where one works, -1 for his
/// account. `secondsLeft`: until it ends, where that isn't its own time.
void reportCard(World& world, Citizen& citizen, ReportTypes type, Cards card, int64_t shardID, DateTime time,
                int64_t secondsLeft = 0);
