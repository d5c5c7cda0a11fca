#pragma once

#include "model/rules/Player.h"
#include "model/rules/ResearchEnums.h"
#include "model/shard/Shard.h"

/// What a player does best to research next, the most urgent first: what his houses, his builders and his legion are
/// about to ask for. Only what can begin at once is named. Empty = he had better keep his points.
std::vector<Researches> adviseStudies(const Shard& city, const Player& player);
