#include "model/rules/AllianceVotes.h"

#include <vector>

std::map<int, int> GetNumVotesForAlliances(std::span<const Alliance> alliances)
{
    std::map<int, int> votes;
    int dux = -1;
    for (const Alliance& alliance : alliances) {
        votes[alliance.AllianceID] = 0;
        if (alliance.alliancePositionWithinHouse == AlliancePositions::HouseDux) dux = alliance.AllianceID;
    }
    for (const Alliance& alliance : alliances)
        if (const auto chosen = votes.find(alliance.houseDuxVoteID >= 0 ? alliance.houseDuxVoteID : dux);
            chosen != votes.end())
            ++chosen->second;
    return votes;
}

std::map<int, int> GetNumVotesForAlliancesInHouse(std::span<const Alliance> alliances, int houseID)
{
    std::vector<Alliance> house;
    for (const Alliance& alliance : alliances)
        if (alliance.HouseID == houseID) house.push_back(alliance);
    return GetNumVotesForAlliances(house);
}
