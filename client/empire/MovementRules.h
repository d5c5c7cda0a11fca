#pragma once

#include <cstdint>
#include <string>

class ClientUserData;
class EmpireVillages;

// What the empire map offers a player before the server is asked, which checks again.

/// Why a legion can't enter a sacred space, in the player's language; empty = it can.
std::string whyNotIntoSacredSpace(const ClientUserData& user, const EmpireVillages& empire, int64_t shardID);
/// -1 = no stay is running.
int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user);
