#pragma once

#include "base/DateTime.h"

#include <cstdint>
#include <functional>
#include <string>

class Client;
class ClientUserData;
class Lifetime;
struct MoveLegionParams;
struct MoveLegion_ReturnData;

// What a player can do on the empire map. The server checks it again.

/// Explains why a legion can't enter the place where it stands, in words for that kind of place. Empty if it can.
std::string whyNotEntered(Client& client, const MoveLegionParams& order);
/// Sends a legion to another place, or into the one before which it stands. `then` receives the answer unless `owner`
/// has ended. A legion that has entered is shown in the place at once in any case. Returns false if the order won't be
/// sent.
bool marchLegion(Client& client, const MoveLegionParams& request, const Lifetime& owner,
                 std::function<void(const MoveLegion_ReturnData&)> then);
/// Updates which legions are hostile after a city has captured a place, until the map's next files contain it.
void updateHostility(Client& client, int64_t placeID, int64_t cityShardID);

/// Explains why the player can't visit a sacred space at `time`: too soon after the last visit. Empty if it isn't.
std::string explainEarlierVisit(const ClientUserData& user, DateTime time);
/// Explains to the player why a legion can't enter a sacred space. Empty if it can.
std::string whyNotToSacredSpace(const ClientUserData& user, int64_t shardID);
/// Returns -1 if no visit is under way.
int getSacredSpaceExpiryTimeLeftInSeconds(const ClientUserData& user);
