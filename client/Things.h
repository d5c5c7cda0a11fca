#pragma once

#include "model/empire/Market.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"
#include "model/records/Glory.h"

#include <algorithm>
#include <functional>

struct EmpireChanges;
struct EmpireStatus;

/// What deeds work on besides the player and his city: the only copy of it. Panels read it, too.
struct Things {
    Places places;
    std::vector<ShardClaim> sieges;  // the highest claim on each place, where its city stands before it
    std::vector<TradeShipment> ships;
    std::vector<Explorer> explorers;  // of all players, while they are out
    Alliances alliances;
    std::optional<GloryRoundEndInfo> lastRound;
    Senate senate;
    Markets markets;
    /// For the tribute hall's third and fourth shelf, by commodity.
    std::vector<int32_t> tributeVotes[2];

    /// Takes over a file of the world. `machineNow`: the player's own clock, in milliseconds.
    void takeOver(const EmpireStatus& status, const EmpireChanges& changes, DateTime now, int64_t machineNow);

    /// Changes it as an answer has told. The world's next files may be older than that: it is written over them, too,
    /// and has to lead to the same each time.
    using Change = std::function<void(Things&)>;
    void write(Change change);
    /// Another one after each change.
    int version() const { return m_version; }

private:
    struct Written {
        Change change;
        int files = 2;       // that may not know of it …
        int64_t first = -1;  // … since this one came: in a quick world they follow each other at once
    };
    std::vector<Written> m_written;
    int m_version = 0;
};

/// Takes the place of what has the same number, or is new.
template <class T, class Id> void put(std::vector<T>& known, T told, Id T::*id)
{
    const auto before = std::ranges::find(known, told.*id, id);
    if (before != known.end()) *before = std::move(told);
    else known.push_back(std::move(told));
}
