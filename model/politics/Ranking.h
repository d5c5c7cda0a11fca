#pragma once

#include <cstdint>
#include <string>
#include <vector>

/// A player's place in one of the world's rankings.
struct RankedPlayer {
    int64_t userID = 0;
    int64_t value = 0;  // the rank, or the number of beaten barbarians
};

/// The form in which replies carry a ranking: compressed lines "player:value", the best first.
std::string packRanking(const std::vector<RankedPlayer>& ranking);
/// `knownUserID` is that of any player of the same world: the lines have only the lower half of the IDs.
std::vector<RankedPlayer> readRanking(std::string_view packedRanking, int64_t knownUserID);
