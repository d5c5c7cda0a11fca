#include "world/empire/EmpireNews.h"

#include <algorithm>
#include <unordered_map>
#include <unordered_set>

namespace {

/// Reduces `told` to the entries that differ from the last complete file. Clients build on the latest file that they
/// got, so an entry that has differed once is part of every file until the next complete one: only its ID stays in
/// `known`.
template <class T, class Id> void keepNews(std::vector<T>& told, std::vector<T>& known, Id T::*id)
{
    std::unordered_map<Id, size_t> places;
    for (size_t i = 0; i < known.size(); ++i) places[known[i].*id] = i;
    std::erase_if(told, [&](const T& entry) {
        const auto old = places.find(entry.*id);
        return old != places.end() && entry == known[old->second];
    });
    for (const T& entry : told) {
        const auto old = places.find(entry.*id);
        T& number = old != places.end() ? known[old->second] : known.emplace_back();
        number = T();
        number.*id = entry.*id;
    }
}

template <class Value> void keepNews(std::map<int64_t, Value>& told, std::map<int64_t, Value>& known)
{
    std::erase_if(told, [&](const auto& entry) {
        const auto old = known.find(entry.first);
        return old != known.end() && old->second == entry.second;
    });
    for (const auto& [userID, value] : told) known.erase(userID);
}

template <class T, class Id> std::vector<Id> idsOf(const std::vector<T>& all, Id T::*id)
{
    std::vector<Id> ids;
    for (const T& entry : all) ids.push_back(entry.*id);
    return ids;
}

/// Differences can't remove legions from the map, so they need a complete file.
bool hasLostLegions(const std::vector<Legion>& told, const std::vector<Legion>& known)
{
    std::unordered_set<int32_t> now;
    for (const Legion& legion : told) now.insert(legion.legionID);
    return std::ranges::any_of(known, [&](const Legion& legion) { return !now.contains(legion.legionID); });
}

}

Bytes writeEmpire(EmpireWhole& last, int64_t number, const EmpireStatus& status, EmpireChanges changes,
                  const EmpireFile::Context& context)
{
    const bool isNear = last.number >= 0 && number > last.number && number < last.number + kFilesFromWholeToWhole;
    if (!isNear || hasLostLegions(changes.legions, last.changes.legions)) {
        Bytes file = writeComplete(status, changes, context);
        last = {number, writeStatus(status, context), std::move(changes)};
        return file;
    }
    changes.existingExplorers = idsOf(changes.explorers, &Explorer::ExplorersID);
    changes.existingAlliances = idsOf(changes.alliances, &Alliance::AllianceID);
    keepNews(changes.legions, last.changes.legions, &Legion::legionID);
    keepNews(changes.explorers, last.changes.explorers, &Explorer::ExplorersID);
    keepNews(changes.alliances, last.changes.alliances, &Alliance::AllianceID);
    keepNews(changes.tradeShipments, last.changes.tradeShipments, &TradeShipment::ShipmentID);
    keepNews(changes.senateMap, last.changes.senateMap, &SenateEmpireData::nodeID);
    keepNews(changes.userNames, last.changes.userNames);
    keepNews(changes.shields, last.changes.shields);
    return writeDifference(status, changes, context, last.image, last.number, false);
}
