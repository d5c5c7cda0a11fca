/*
 * Builds one Election from the given alliances and asks it for each alliance's count; the variant
 * for a house first narrows the list, so alliances of other houses neither vote nor get an entry.
 */
#include "model/rules/AllianceVotes.h"

#include "base/Find.h"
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
    return GetNumVotesForAlliances(
        allWhere(alliances, [=](const Alliance& alliance) { return alliance.HouseID == houseID; }));
}
