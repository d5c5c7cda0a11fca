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

constexpr int kDaysUntilAdviceAgain = 28;  // the friend doesn't repeat it earlier, neither in a letter nor in the chat

/// Returns the name under which the friend's record keeps when a player was last given an advice, see
/// Turn::everyDays().
std::string nameOfAdvice(const std::string& occasion, const Citizen& person);

/// Returns what the turn's citizen could advise a player in the same city.
std::vector<Advice> listAdvice(const Turn& turn, const Citizen& person);

/// Returns the city's leader, unless it is the turn's citizen, if the player can vote and has half as many votes.
std::optional<const ShardResources> findLeaderWithinReach(const Turn& turn, const Shard& city, const Citizen& person);
