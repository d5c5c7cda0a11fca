#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <string>

class ClientUserData;
struct Places;

// The player's cities and their places that barbarians or enemy legions threaten.

/// Returns the unguarded place that barbarians will strike next, and have reached or will reach within the hour; -1 =
/// none.
int64_t findThreatenedPlace(const ClientUserData& user, DateTime now);
/// Tells what the place will lose, and whether one of the player's legions can still prevent it.
std::string describeThreat(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns whether a legion of the player is inside the place, but no friendly legion stands before it. Only legions
/// before a place guard it.
bool hasLegionInsideButNoGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns whether a legion of the player whose fort lies in ruins stands before the place, as an enemy or a friend.
bool hasBeatenLegionAt(const ClientUserData& user, int64_t shardID, bool isHostile, DateTime now);
/// Returns whether a legion of the player stands before the place as a friend, but its fort lies in ruins, and no other
/// legion guards the place.
bool hasOnlyBeatenGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Tells whether a legion guards the place, or else what the player can do for it.
std::string adviseOnGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Tells how the player can keep enemy legions from claiming the place.
std::string explainSiege(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns whether to advise the player to guard the place. Not if the place holds without a guard, if all legions
/// would arrive too late, or if a legion is there but has to be led out or repaired: describeThreat() explains these
/// cases.
bool shouldAdviseGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns the time until the barbarians strike; 0 = there are none, or the strike is due.
DateTime::Duration timeUntilStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// Tells when barbarians will strike. Empty if there are none or the strike is due.
std::string describeStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns a place that enemy legions besiege and nobody defends; -1 = none. It is one of the player's cities or
/// belongs to one.
int64_t findBesiegedPlace(const ClientUserData& user, DateTime now);
/// The barbarians before a place. They strike a while after their arrival, then only wait to return home.
enum class Barbarians { None, AboutToStrike, HaveStruck };
Barbarians barbariansAt(const Places& places, int64_t shardID, DateTime now);
/// Tells what a victory over barbarians who have already struck still brings. Empty in all other cases.
std::string describeLoot(const Places& places, int64_t shardID, DateTime now);
