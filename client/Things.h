#pragma once

#include "base/Find.h"
#include "model/empire/Market.h"
#include "model/empire/Places.h"
#include "model/politics/Alliances.h"
#include "model/politics/Senate.h"
#include "model/records/Glory.h"

#include <algorithm>
#include <functional>

struct EmpireChanges;
struct EmpireStatus;

/// The client's only copy of everything that deeds work on besides the player and the city. Panels read it, too.
struct Things {
    Places places;
    std::vector<ShardClaim> highestClaims;  // one for each claimed place, from the empire's file
    std::vector<TradeShipment> ships;
    std::vector<Explorer> explorers;  // all players' parties of collectors that are under way
    Alliances alliances;
    std::optional<GloryRoundEndInfo> lastRound;
    Senate senate;
    Markets markets;
    /// Votes for the third and fourth shelf of the tribute hall, by commodity.
    std::vector<int32_t> tributeVotes[2];

    /// Takes a file of the empire; `changes` has all known objects. `machineNow`: the machine's clock, in milliseconds.
    void takeOver(const EmpireStatus& status, const EmpireChanges& changes, DateTime now, int64_t machineNow);

    /// Makes a change that the server has granted. It is repeated over the next files of the empire, which may be
    /// older, so it must have the same result each time.
    using Change = std::function<void(Things&)>;
    void write(Change change);
    /// Increases with each change.
    int version() const { return m_version; }

private:
    struct GrantedChange {
        Change change;
        int numRepetitionsLeft = 2;  // the next two files may still lack the change
        int64_t firstFileTime = -1;  // machine's time of the first file; a fast world sends several within a second
    };
    std::vector<GrantedChange> m_grantedChanges;
    int m_version = 0;
};
