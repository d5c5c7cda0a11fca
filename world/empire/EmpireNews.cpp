#include "world/empire/EmpireNews.h"

#include "base/SameRecord.h"

#include <algorithm>
#include <unordered_map>

namespace {

/// Only what is new stays in `told`. False when something known has gone.
template <class T, class Id> bool keepNews(std::vector<T>& told, const std::vector<T>& known, Id T::*id)
{
    std::unordered_map<Id, const T*> before;
    for (const T& one : known) before[one.*id] = &one;
    size_t found = 0;
    std::erase_if(told, [&](const T& one) {
        const auto old = before.find(one.*id);
        found += old != before.end();
        return old != before.end() && isSameRecord(recordInfo<T>, &one, old->second);
    });
    return found == before.size();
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

}

Bytes writeEmpire(EmpireWhole& last, int64_t number, const EmpireStatus& status, EmpireChanges changes,
                  const EmpireFile::Context& context)
{
    if (last.number >= 0 && number > last.number && number < last.number + kFilesFromWholeToWhole) {
        EmpireChanges news = changes;
        news.existingExplorers = idsOf(news.explorers, &Explorer::ExplorersID);
        news.existingAlliances = idsOf(news.alliances, &Alliance::AllianceID);
        keepNews(news.explorers, last.changes.explorers, &Explorer::ExplorersID);
        keepNews(news.alliances, last.changes.alliances, &Alliance::AllianceID);
        keepNews(news.tradeShipments, last.changes.tradeShipments, &TradeShipment::ShipmentID);
        keepNews(news.senateMap, last.changes.senateMap, &SenateEmpireData::nodeID);
        keepNews(news.userNames, last.changes.userNames);
        keepNews(news.shields, last.changes.shields);
        if (keepNews(news.legions, last.changes.legions, &Legion::legionID))
            return writeDifference(status, news, context, last.image, last.number, false);
    }
    Bytes file = writeComplete(status, changes, context);
    last = {number, writeStatus(status, context), std::move(changes)};
    return file;
}
