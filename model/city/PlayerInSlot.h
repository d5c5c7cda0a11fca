#pragma once

#include "model/rules/Player.h"

class Shard;

/// Writes into a city what it shows of one of its players: his rank and votes, what his studies make of his services,
/// and how far his legions and barracks reach.
void showInSlot(Shard& city, const Player& player);

/// Shows on the map on which a legion stands how strong it and its fort are.
void showLegion(Shard& city, const Legion& legion, const std::vector<ResearchItem>& researches);
