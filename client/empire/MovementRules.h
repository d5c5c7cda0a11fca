#pragma once

#include <cstdint>
#include <optional>
#include <string>

class ClientUserData;
class EmpireVillages;

// What the empire map offers a player before the server is asked, which checks again.

struct March {
    int seconds;
    bool canBeHostile;  // it may also come as an enemy
};
/// None where no way leads.
std::optional<March> canLegionMoveTo(const ClientUserData& user, const EmpireVillages& empire, int64_t homeShard,
                                     int64_t fromShard, int64_t targetShardID);

/// A place can be claimed from a city whose ground reaches it.
bool canAttemptClaimFromLocation(const EmpireVillages& empire, int64_t fromShardID, int64_t targetShardID);

/// Why a legion can't enter a sacred space, in the player's language; empty = it can.
std::string whyNotIntoSacredSpace(const ClientUserData& user, const EmpireVillages& empire, int64_t shardID);
/// -1 = no stay is running.
int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user);
