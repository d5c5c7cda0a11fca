#include "world/empire/EmpireNews.h"

#include "base/Find.h"

#include <algorithm>
#include <unordered_map>

namespace {

/// Removes the entries from `current` that haven't changed since the last complete file. `baseline` has that file's
/// entries.
///
/// Once an entry has changed, all later differences contain it. Otherwise clients would miss that it changes back.
template <class T, class Id> void keepChanges(std::vector<T>& current, std::vector<T>& baseline, Id T::*id)
{
    std::unordered_map<Id, size_t> indexes;  // of the baseline's entries
    for (size_t i = 0; i < baseline.size(); ++i) indexes[baseline[i].*id] = i;
    std::erase_if(current, [&](const T& entry) {
        const size_t* index = findIn(indexes, entry.*id);
        return index && entry == baseline[*index];
    });
    // Changed entries lose their contents in `baseline`, so that they count as changed from now on.
    for (const T& entry : current) {
        const size_t* index = findIn(indexes, entry.*id);
        T& changed = index ? baseline[*index] : baseline.emplace_back();
        changed = T();
        changed.*id = entry.*id;
    }
}

template <class Value> void keepChanges(std::map<int64_t, Value>& current, std::map<int64_t, Value>& baseline)
{
    std::erase_if(current, [&](const auto& entry) {
        const Value* former = findIn(baseline, entry.first);
        return former && *former == entry.second;
    });
    for (const auto& [userID, value] : current) baseline.erase(userID);
}

}

void EmpireNews::begin(Contents contents, std::launch how)
{
    m_number = contents.number;
    m_file = std::async(how, [this, contents = std::move(contents)]() mutable { return write(std::move(contents)); });
}

bool EmpireNews::canBeDifference(int64_t number) const
{
    return m_completeNumber >= 0 && number > m_completeNumber && number < m_completeNumber + kUpdatesPerCompleteFile;
}

void EmpireNews::forgetCompleteFile()
{
    m_file = {};  // waits for the thread
    m_completeNumber = -1;
}

Bytes EmpireNews::write(Contents contents)
{
    const EmpireStatus& status = contents.status;
    const EmpireFile::Context& context = contents.context;
    EmpireChanges& changes = contents.changes;
    if (contents.isComplete) {
        Bytes file = writeComplete(status, changes, context);
        m_completeNumber = contents.number;
        m_image = writeStatus(status, context);
        m_baseline = std::move(changes);
        return file;
    }
    changes.existingExplorers = partOfEach(changes.explorers, &Explorer::ExplorersID);
    changes.existingAlliances = partOfEach(changes.alliances, &Alliance::AllianceID);
    keepChanges(changes.legions, m_baseline.legions, &Legion::legionID);
    keepChanges(changes.explorers, m_baseline.explorers, &Explorer::ExplorersID);
    keepChanges(changes.alliances, m_baseline.alliances, &Alliance::AllianceID);
    keepChanges(changes.tradeShipments, m_baseline.tradeShipments, &TradeShipment::ShipmentID);
    keepChanges(changes.senateMap, m_baseline.senateMap, &SenateEmpireData::nodeID);
    keepChanges(changes.userNames, m_baseline.userNames);
    keepChanges(changes.shields, m_baseline.shields);
    return writeDifference(status, changes, context, m_image, m_completeNumber, /*refreshBase=*/false);
}
