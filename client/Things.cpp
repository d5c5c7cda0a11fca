#include "client/Things.h"

#include "client/empire/EmpireAlliances.h"
#include "client/empire/KnownPlaces.h"
#include "model/empire/EmpireFile.h"

#include <algorithm>

void Things::takeOver(const EmpireStatus& status, const EmpireChanges& changes, const EmpireAlliances& known,
                      DateTime now)
{
    takePlaces(status, changes, places);
    alliances.houses = known.getHouseData();
    alliances.alliances.clear();
    for (const Alliance* alliance : known.GetAllAlliancesSortedByTotalRank()) alliances.alliances.push_back(*alliance);

    senate.activeGod = changes.activeGod;
    senate.antechamber = changes.senateAntechamber;
    senate.numUsersInAntechamber = changes.numSenateAntechamberMembers;
    senate.seats.clear();
    constexpr int32_t empty = 255;
    std::ranges::copy_if(changes.senateMap, std::back_inserter(senate.seats),
                         [](const SenateEmpireData& seat) { return seat.researchLevel < empty; });

    tributeVotes[0] = status.tributeHallVotes3;
    tributeVotes[1] = status.tributeHallVotes4;

    markets.markets.clear();
    for (const TradeNodeData& node : status.tradeNodeData)
        static_cast<TradeNodeData&>(markets.markets.emplace_back()) = node;
    markets.lookAtOwners(places, alliances, now);
}
