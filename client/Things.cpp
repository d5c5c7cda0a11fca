#include "client/Things.h"

#include "base/Find.h"
#include "client/empire/EmpireAlliances.h"
#include "client/empire/KnownPlaces.h"
#include "model/empire/EmpireFile.h"

void Things::takeOver(const EmpireStatus& status, const EmpireChanges& changes, DateTime now, int64_t machineNow)
{
    importPlaces(status, changes, *this);
    ships = changes.tradeShipments;
    explorers = changes.explorers;
    importHousesAndAlliances(changes, *this);

    senate.activeGod = changes.activeGod;
    senate.antechamber = changes.senateAntechamber;
    senate.numUsersInAntechamber = changes.numSenateAntechamberMembers;
    senate.seats = allWhere(changes.senateMap,
                            [](const SenateEmpireData& seat) { return seat.researchLevel < Senate::kEmptySeat; });

    tributeVotes[0] = status.tributeHallVotes3;  // the third shelf
    tributeVotes[1] = status.tributeHallVotes4;  // the fourth shelf

    markets.markets.clear();
    for (const TradeNodeData& node : status.tradeNodeData) {
        Market& market = markets.markets.emplace_back();
        static_cast<TradeNodeData&>(market) = node;  // updateOwners() below adds the owner
    }

    // The file may be older than what the server has granted since, so these changes are made again.
    for (GrantedChange& granted : m_grantedChanges) {
        granted.change(*this);
        --granted.numRepetitionsLeft;
        if (granted.firstFileTime < 0) granted.firstFileTime = machineNow;
    }
    // A change is dropped after two files. From a fast world, or after a break in the connection, many files arrive
    // within seconds, and all may lack the change. So nearly the usual time between two files must pass, too.
    constexpr auto kShortestRepetition = 8s;
    std::erase_if(m_grantedChanges, [=](const GrantedChange& granted) {
        return granted.numRepetitionsLeft < 1 && machineNow - granted.firstFileTime >= kShortestRepetition / 1ms;
    });
    markets.updateOwners(places, alliances, now);
    ++m_version;
}

void Things::write(Change change)
{
    change(*this);
    m_grantedChanges.push_back({std::move(change)});
    ++m_version;
}
