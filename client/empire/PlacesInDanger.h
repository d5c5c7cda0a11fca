#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <string>

class ClientUserData;
struct Places;

// Places of the player's cities, with barbarians or enemy legions before them.

/// A place of one of his cities that barbarians have come to take, or will reach within the hour; 0 = none.
int64_t findThreatenedPlace(const ClientUserData& user, DateTime now);
/// What the place loses to them, and whether one of his legions can still prevent that.
std::string tellHelpFor(const ClientUserData& user, int64_t shardID, DateTime now);
/// Without a legion there he may lose the place, and his own don't come too late.
bool needsGuard(const ClientUserData& user, int64_t shardID, DateTime now);
/// Until they strike there; 0 = nobody does, or it is about to happen.
int64_t secondsUntilStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// That they strike there, and in how long. Empty when it is about to happen.
std::string tellStrike(const ClientUserData& user, int64_t shardID, DateTime now);
/// A place of one of his cities before which enemy legions stand and no friend does: they may take it; 0 = none.
int64_t findBesiegedPlace(const ClientUserData& user, DateTime now);
/// Those who stand before a place; once they have struck, they only wait to go home.
enum class Barbarians { None, AboutToStrike, HaveStruck };
Barbarians barbariansAt(const Places& places, int64_t shardID, DateTime now);
/// What a victory over those who have struck still brings; empty in all other cases.
std::string tellSpoils(const Places& places, int64_t shardID, DateTime now);
