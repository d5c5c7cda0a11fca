#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <string>

class Client;
class ClientUserData;
class EmpireVillages;
struct Legion;
struct MoveLegion_ReturnData;

// What a player can do on the empire map. The server checks it again.

/// Explains why a legion can't enter the place where it stands, in words for that kind of place. Empty if it can.
std::string refusalToEnter(const ClientUserData& user, const EmpireVillages& empire, const Legion& legion);
/// Shows the legion inside the place, until the place's own updates contain it.
void showLegionInside(Client& client, const MoveLegion_ReturnData& reply);
/// Updates which legions are hostile after a city has captured a place, until the map's next files contain it.
void updateHostility(Client& client, int64_t placeShardID, int64_t cityShardID);

/// Explains why the player can't visit a sacred space at `time`: too soon after the last visit. Empty if it isn't.
std::string explainEarlierVisit(const ClientUserData& user, DateTime time);
/// Explains to the player why a legion can't enter a sacred space. Empty if it can.
std::string refusalToEnterSacredSpace(const ClientUserData& user, const EmpireVillages& empire, int64_t shardID);
/// Returns -1 if no visit is under way.
int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user);
