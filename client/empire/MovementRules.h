#pragma once

#include <cstdint>
#include <string>

class Client;
class ClientUserData;
class EmpireVillages;
struct Legion;
struct MoveLegion_ReturnData;

// What the empire map offers a player before the server is asked, which checks again.

/// Why a legion can't go into the place where it stands, in words for that kind of place; empty = there are none.
std::string whyNotInto(const ClientUserData& user, const EmpireVillages& empire, const Legion& legion);
/// It has gone in: whoever looks there sees it, before the place's own updates know of it.
void showInside(Client& client, const MoveLegion_ReturnData& reply);
/// His city has taken a place: its legions there, and on their way, are friends before the map's next files know of it.
void takeSides(Client& client, int64_t placeShardID, int64_t cityShardID);

/// Why a legion can't enter a sacred space, in the player's language; empty = it can.
std::string whyNotIntoSacredSpace(const ClientUserData& user, const EmpireVillages& empire, int64_t shardID);
/// -1 = no stay is running.
int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user);
