#pragma once

#include "base/Find.h"
#include "base/Record.h"

/// How many a player has of a card type or of a pack.
RECORD(CardCount, Record, (int32_t, id), (int32_t, count))

inline int countOf(const std::vector<CardCount>& counts, int id)
{
    const auto* found = findIn(counts, id, &CardCount::id);
    return found ? found->count : 0;
}

/// Adds `count`, which may be negative. An entry that falls to 0 is removed.
inline void addTo(std::vector<CardCount>& counts, int id, int count)
{
    auto* found = findIn(counts, id, &CardCount::id);
    if (!found) found = &counts.emplace_back(CardCount{.id = id});
    found->count += count;
    std::erase_if(counts, [](const CardCount& entry) { return entry.count < 1; });
}
