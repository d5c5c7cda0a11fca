#pragma once

#include "base/DateTime.h"
#include "client/empire/PlacesInDanger.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

class ClientUserData;
class EmpireVillages;

/// What befalls the places that concern a player: those of his cities, and those where his legions stand or to which
/// they march. What his city loses, a report tells.
class WatchedPlaces {
public:
    /// Since it was last asked; a sentence for each change.
    std::vector<std::string> tellNews(const ClientUserData& user, const EmpireVillages& empire, DateTime now);
    /// He has just changed it himself, and knows.
    void forget(int64_t shardID);

private:
    struct Standing {
        int64_t shardID = 0, ownerShardID = -1;
        Barbarians barbarians{};
        bool isOfOwnCity = false, hasOwnLegion = false;
    };
    static std::map<int32_t, Standing> look(const ClientUserData& user, DateTime now);
    static std::string tellChange(const Standing& before, const Standing& now);

    std::map<int32_t, Standing> m_known;  // by place
};
