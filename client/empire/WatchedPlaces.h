#pragma once

#include "base/DateTime.h"
#include "client/empire/PlacesInDanger.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

class ClientUserData;
class EmpireVillages;

/// Notices changes at places that concern the player: those of the player's cities, and those where the player's
/// legions stand or march to. Places that a city loses are left out, since reports tell of them.
class WatchedPlaces {
public:
    /// Returns a sentence for each change since the last call.
    std::vector<std::string> describeNews(const ClientUserData& user, const EmpireVillages& empire, DateTime now);
    /// Ignores the next change of a place, because the player has made it.
    void forget(int64_t shardID);

private:
    struct PlaceState {
        int64_t shardID = 0;
        int64_t ownerShardID = -1;
        Barbarians barbarians{};
        bool isOfOwnCity = false;
        bool hasOwnLegion = false;
    };
    static std::map<int32_t, PlaceState> observe(const ClientUserData& user, DateTime now);
    static std::string describeChange(const PlaceState& before, const PlaceState& now);

    std::map<int32_t, PlaceState> m_known;  // as of the last call of describeNews(), by xyID
};
