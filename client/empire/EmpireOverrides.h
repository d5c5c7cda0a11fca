#pragma once

#include "base/Clock.h"
#include "model/empire/EmpireFile.h"

/// What the player's own deeds have changed on the empire map. The world's file trails behind them, so that a captured
/// town would jump back to its old owner: for a while these stand in for what the file says.
class EmpireOverrides {
public:
    explicit EmpireOverrides(const Clock& clock) : m_clock(clock) {}

    // ---- Each lasts for the next two files
    void addLocalOwnershipChange(int64_t shardID, int64_t ownerShardID) { m.owners[shardID] = {ownerShardID}; }
    void addLocalOccupancyDataChange(int64_t shardID, std::vector<ShardOccupancyData> occupants)
    {
        m.occupants[shardID] = {std::move(occupants)};
    }
    void addLocalCaptureIP(int64_t shardID, int32_t points) { m.captureIPs[shardID] = {points}; }
    void addLocalGlory(int64_t shardID, int32_t glory) { m.glory[shardID] = {glory}; }
    void addLocalInvasionLock(int32_t invasionID, DateTime until) { m.invasionLocks[invasionID] = {until}; }
    void addLocalLegionLock(int32_t legionID, DateTime until) { m.legionLocks[legionID] = {until}; }
    /// Who may trade at a capital: the states of all capitals stay as they are.
    void blockCapitalTradeNodeStateUpdates() { m.tradeStatesBlocked = 2; }

    // ---- These for one file
    void addLocalChangedLegion(const Legion& legion) { m.legions[legion.legionID] = legion; }
    void cacheHouseData(std::vector<House> houses) { m.houses = std::move(houses); }

    /// A capital's stock after a trade, for 20 seconds: never more than the file says.
    void addTradeNodeCommoditiesOverride(int64_t shardID, Commodities commodity, int32_t newLevel);

    /// -1 = nothing has changed here.
    int64_t getTempTownOwner(int64_t shardID) const;

    /// Lays the changes over a file; `previous` is what the map showed before.
    void apply(EmpireStatus& status, EmpireChanges& changes, const EmpireStatus* previous);
    /// After a whole file has been read.
    void countDown();
    void resetCaches() { m = {}; }

private:
    template <class T> struct Lasting {
        T value{};
        int files = 2;
    };
    template <class Key, class T> using Changes = std::map<Key, Lasting<T>>;

    struct TradeLevel {
        int32_t level;
        int64_t until;  // by the clock
    };
    struct State {
        Changes<int64_t, int64_t> owners;
        Changes<int64_t, std::vector<ShardOccupancyData>> occupants;
        Changes<int64_t, int32_t> captureIPs;
        Changes<int64_t, int32_t> glory;
        Changes<int32_t, DateTime> invasionLocks;
        Changes<int32_t, DateTime> legionLocks;
        std::map<int32_t, Legion> legions;
        std::optional<std::vector<House>> houses;
        int tradeStatesBlocked = 0;
        std::map<std::pair<int64_t, Commodities>, TradeLevel> tradeLevels;
    };

    const Clock& m_clock;
    State m;
};
