#include "model/rules/AllianceVotes.h"

#include "model/politics/Election.h"

// Unused part of the agreed interface:

std::map<int, int> GetNumVotesForAlliances(std::span<const Alliance> alliances)
{
    const Election election = duxElection(alliances);
    std::map<int, int> votes;
    for (const Alliance& alliance : alliances) votes[alliance.AllianceID] = election.countVotes(alliance.AllianceID);
    return votes;
}

std::map<int, int> GetNumVotesForAlliancesInHouse(std::span<const Alliance> alliances, int houseID)
{
    std::vector<Alliance> alliancesOfHouse;
    for (const Alliance& alliance : alliances)
        if (alliance.HouseID == houseID) alliancesOfHouse.push_back(alliance);
    return GetNumVotesForAlliances(alliancesOfHouse);
}
