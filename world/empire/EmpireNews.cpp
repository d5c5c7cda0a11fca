#include "world/empire/EmpireNews.h"

#include "base/SameRecord.h"

#include <algorithm>
#include <unordered_map>

namespace {

template <class T, class Id> std::unordered_map<Id, const T*> byID(const std::vector<T>& all, Id T::*id)
{
    std::unordered_map<Id, const T*> found;
    for (const T& one : all) found[one.*id] = &one;
    return found;
}

/// Only what is new stays in `told`.
template <class T, class Id> void keepNews(std::vector<T>& told, const std::vector<T>& known, Id T::*id)
{
    const auto before = byID(known, id);
    std::erase_if(told, [&](const T& one) {
        const auto old = before.find(one.*id);
        return old != before.end() && isSameRecord(recordInfo<T>, &one, old->second);
    });
}

template <class Value> void keepNews(std::map<int64_t, Value>& told, const std::map<int64_t, Value>& known)
{
    std::erase_if(told, [&](const auto& one) {
        const auto old = known.find(one.first);
        return old != known.end() && old->second == one.second;
    });
}

template <class T, class Id> std::vector<Id> idsOf(const std::vector<T>& all, Id T::*id)
{
    std::vector<Id> ids;
    for (const T& one : all) ids.push_back(one.*id);
    return ids;
}

/// Differences can't take legions off the map.
bool hasLostLegions(const std::vector<Legion>& told, const std::vector<Legion>& known)
{
    const auto now = byID(told, &Legion::legionID);
    return std::ranges::any_of(known, [&](const Legion& one) { return !now.contains(one.legionID); });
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
