#pragma once

#include "model/shard/Shard.h"

#include <optional>
#include <string>
#include <vector>

class Turn;
struct Citizen;

/// Something that a player could do now.
struct Advice {
    std::string occasion;  // see Occasions.h
    std::string subject;   // a name or number in its texts
};

/// Returns what the turn's citizen could advise a player in the same city.
std::vector<Advice> listAdvice(const Turn& turn, const Citizen& person);

/// Returns the city's leader if the player has at least half as many votes.
std::optional<const ShardResources> findLeaderWithinReach(const Shard& city, const Citizen& person);
