#pragma once

#include "model/rules/Player.h"
#include "model/shard/Shard.h"

/// Writes into a city what it shows of one of its players: his rank and votes, what his studies make of his services,
/// and how far his legions and barracks reach.
void showInSlot(Shard& city, const Player& player);

/// How a city shows a legion; none while its image is older than the legion's coming and has somebody else there.
std::optional<const EPtr> findMarker(const Shard& city, const Legion& legion);

/// Shows on the map on which a legion stands how strong it and its fort are.
void showLegion(Shard& city, const Legion& legion, const std::vector<ResearchItem>& researches);
