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
/// kWholeAccount. `timeLeft` is the time until the card ends; 0 = its usual duration.
void reportCard(World& world, Citizen& citizen, ReportTypes type, Cards card, int64_t shardID, DateTime time,
                DateTime::Duration timeLeft = {});

/// Makes a town's cards ownerless, and reports this to the players who played them. The cards stay in effect.
/// `cityShardID` is the city that owns the town, or owned it until now. With `player` only the cards of this resident
/// are concerned. Does nothing for places that aren't towns.
void clearTownCardOwners(World& world, int64_t townID, int64_t cityShardID, std::optional<PlayerID> player = {});
