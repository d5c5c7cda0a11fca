#include "world/empire/EmpireNews.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace {

/// Reduces `current` to the entries that differ from `baseline`, those of the last complete file. Clients apply each
/// difference to the latest state that they have, not to the complete file. So an entry that has differed once is part
/// of every file until the next complete one: in `baseline` only its ID remains, so that it differs.
template <class T, class Id> void keepChanges(std::vector<T>& current, std::vector<T>& baseline, Id T::*id)
{
    std::unordered_map<Id, size_t> places;
    for (size_t i = 0; i < baseline.size(); ++i) places[baseline[i].*id] = i;
    std::erase_if(current, [&](const T& entry) {
        const auto old = places.find(entry.*id);
        return old != places.end() && entry == baseline[old->second];
    });
    for (const T& entry : current) {
        const auto old = places.find(entry.*id);
        T& changed = old != places.end() ? baseline[old->second] : baseline.emplace_back();
        changed = T();
        changed.*id = entry.*id;
    }
}

template <class Value> void keepChanges(std::map<int64_t, Value>& current, std::map<int64_t, Value>& baseline)
{
    std::erase_if(current, [&](const auto& entry) {
        const auto old = baseline.find(entry.first);
        return old != baseline.end() && old->second == entry.second;
    });
    for (const auto& [userID, value] : current) baseline.erase(userID);
}

template <class T, class Id> std::vector<Id> idsOf(const std::vector<T>& records, Id T::*id)
{
    std::vector<Id> ids;
    for (const T& entry : records) ids.push_back(entry.*id);
    return ids;
}

/// Differences can't remove legions from the map, so they need a complete file.
bool hasLostLegions(const std::vector<Legion>& current, const std::vector<Legion>& baseline)
{
    std::unordered_set<int32_t> remaining;
    for (const Legion& legion : current) remaining.insert(legion.legionID);
    return std::ranges::any_of(baseline, [&](const Legion& legion) { return !remaining.contains(legion.legionID); });
}

}

Bytes writeEmpireFile(EmpireWhole& last, int64_t number, const EmpireStatus& status, EmpireChanges changes,
                      const EmpireFile::Context& context)
{
    const bool canBeDifference =
        last.number >= 0 && number > last.number && number < last.number + kCompleteFileInterval;
    if (!canBeDifference || hasLostLegions(changes.legions, last.changes.legions)) {
        Bytes file = writeComplete(status, changes, context);
        last = {number, writeStatus(status, context), std::move(changes)};
        return file;
    }
    changes.existingExplorers = idsOf(changes.explorers, &Explorer::ExplorersID);
    changes.existingAlliances = idsOf(changes.alliances, &Alliance::AllianceID);
    keepChanges(changes.legions, last.changes.legions, &Legion::legionID);
    keepChanges(changes.explorers, last.changes.explorers, &Explorer::ExplorersID);
    keepChanges(changes.alliances, last.changes.alliances, &Alliance::AllianceID);
    keepChanges(changes.tradeShipments, last.changes.tradeShipments, &TradeShipment::ShipmentID);
    keepChanges(changes.senateMap, last.changes.senateMap, &SenateEmpireData::nodeID);
    keepChanges(changes.userNames, last.changes.userNames);
    keepChanges(changes.shields, last.changes.shields);
    return writeDifference(status, changes, context, last.image, last.number, false);
}
