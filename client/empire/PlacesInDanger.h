#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <string>

class ClientUserData;
struct Places;

// The player's cities and their places that barbarians or enemy legions threaten.

/// Returns a place that barbarians besiege or will reach within the hour; 0 = none.
int64_t findThreatenedPlace(const ClientUserData& user, DateTime now);
/// Tells what the place will lose, and whether one of the player's legions can still prevent it.
std::string describeThreat(const ClientUserData& user, int64_t shardID, DateTime now);
/// Whether a legion of the player is inside the place, but no friendly legion stands before it. Only legions before a
/// place guard it.
bool hasLegionInsideButNoGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Tells how the player can keep enemy legions from claiming the place.
std::string explainSiege(const ClientUserData& user, int64_t shardID, DateTime now);
/// Whether the player only needs the advice to guard the place. Otherwise describeThreat() says more: only points are
/// at stake, a legion would arrive too late, or one is inside and has to be led out.
bool shouldAdviseGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns the time until the barbarians strike; 0 = there are none, or the strike is due.
int64_t secondsUntilStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// Tells when barbarians will strike. Empty if there are none or the strike is due.
std::string describeStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// Returns a place of the player's cities, or a city itself, before which enemy legions stand, but no defenders; 0 =
/// none.
int64_t findBesiegedPlace(const ClientUserData& user, DateTime now);
/// The barbarians before a place. They strike a while after their arrival, then only wait to return home.
enum class Barbarians { None, AboutToStrike, HaveStruck };
Barbarians barbariansAt(const Places& places, int64_t shardID, DateTime now);
/// Tells what a victory over barbarians who have already struck still brings. Empty in all other cases.
std::string describeSpoils(const Places& places, int64_t shardID, DateTime now);
