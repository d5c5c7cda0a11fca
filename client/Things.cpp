#include "client/Things.h"

#include "client/empire/EmpireAlliances.h"
#include "client/empire/KnownPlaces.h"
#include "model/empire/EmpireFile.h"

#include <algorithm>

void Things::takeOver(const EmpireStatus& status, const EmpireChanges& changes, DateTime now, int64_t machineNow)
{
    takePlaces(status, changes, *this);
    ships = changes.tradeShipments;
    explorers = changes.explorers;
    importHousesAndAlliances(changes, *this);

    senate.activeGod = changes.activeGod;
    senate.antechamber = changes.senateAntechamber;
    senate.numUsersInAntechamber = changes.numSenateAntechamberMembers;
    senate.seats.clear();
    std::ranges::copy_if(changes.senateMap, std::back_inserter(senate.seats),
                         [](const SenateEmpireData& seat) { return seat.researchLevel < Senate::kEmptySeat; });

    tributeVotes[0] = status.tributeHallVotes3;
    tributeVotes[1] = status.tributeHallVotes4;

    markets.markets.clear();
    for (const TradeNodeData& node : status.tradeNodeData)
        static_cast<TradeNodeData&>(markets.markets.emplace_back()) = node;

    for (Written& written : m_written) {
        written.change(*this);
        --written.numOlderFiles;
        if (written.firstFileTime < 0) written.firstFileTime = machineNow;
    }
    constexpr int64_t kShortestRepetition = 3'000;  // milliseconds
    std::erase_if(m_written, [=](const Written& written) {
        return written.numOlderFiles < 1 && machineNow - written.firstFileTime >= kShortestRepetition;
    });
    markets.updateOwners(places, alliances, now);
    ++m_version;
}

void Things::write(Change change)
{
    change(*this);
    m_written.push_back({std::move(change)});
    ++m_version;
}
