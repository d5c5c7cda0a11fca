#pragma once

#include "base/DateTime.h"
#include "model/rules/CardEnums.h"
#include "model/rules/Player.h"
#include "model/rules/ReportEnums.h"

#include <optional>

class World;
struct Citizen;

constexpr int64_t kWholeAccount = -1;  // in place of a city, for cards that work in all cities of a player

/// Reports what happens to a card that the player has played. `shardID` is the city in which it works, or
/// kWholeAccount. `secondsLeft` is the time until it ends, if that isn't its usual duration.
void reportCard(World& world, Citizen& citizen, ReportTypes type, Cards card, int64_t shardID, DateTime time,
                int64_t secondsLeft = 0);
/// Removes the players from the cards in play in a town. They live in the city `cityShardID`: all of them are removed
/// when the town gets a new owner, only `player` when that resident leaves the city. They get a report, and the cards
/// stay in effect. Does nothing for places that aren't towns.
void disownTownCards(World& world, int64_t townShardID, int64_t cityShardID, std::optional<PlayerID> player = {});
