/*
 * Keeps short-lived local values and lays them over a newly read state of the empire map. The add
 * methods store a value under its place, legion or invasion, apply() writes the stored values into
 * the status and changes just read, and countDown() then ages them by one file. apply() has to
 * come first, or a value would miss one of the files it is meant to cover. Trade levels are an
 * exception and expire by the clock.
 */
#include "client/empire/EmpireOverrides.h"

#include <algorithm>

namespace {

constexpr int64_t tradeLevelLasts = 20'000;

// Leaves `value` untouched if no change is stored for the key, so callers pass in a default or the
// file's value.
template <class Map, class Key, class Value> void overrule(const Map& changes, Key key, Value& value)
{
    if (const auto change = changes.find(key); change != changes.end()) value = change->second.value;
}

template <class Map> void countDown(Map& changes)
{
    // `files` starts at 2: the first call leaves 1, the second 0, and the entry goes. Adding the
    // change again starts over at 2.
    for (auto& [key, change] : changes) --change.files;
    std::erase_if(changes, [](const auto& change) { return change.second.files == 0; });
}

}

void EmpireOverrides::addTradeNodeCommoditiesOverride(int64_t shardID, Commodities commodity, int32_t newLevel)
{
    m.tradeLevels[{shardID, commodity}] = {newLevel, m_clock.milliseconds() + tradeLevelLasts};
}

int64_t EmpireOverrides::getTempTownOwner(int64_t shardID) const
{
    int64_t owner = -1;
    overrule(m.owners, shardID, owner);
    return owner;
}

void EmpireOverrides::apply(EmpireStatus& status, EmpireChanges& changes, const EmpireStatus* previous)
{
    for (EmpireMapShardStatus& node : status.empireMap) {
        overrule(m.owners, node.shardID, node.ownershardID);
        overrule(m.captureIPs, node.shardID, node.captureIPs);
        overrule(m.glory, node.shardID, node.gloryLevel);
    }
    for (const auto& [shardID, occupants] : m.occupants) status.occupancyData[shardID] = occupants.value;
    // Villages share these maps with the other places, with their SettlementID as the key.
    for (Settlements& settlement : status.settlements) {
        overrule(m.owners, settlement.SettlementID, settlement.OwningShardID);
        overrule(m.captureIPs, settlement.SettlementID, settlement.CaptureIPs);
    }

    const int64_t now = m_clock.milliseconds();
    std::erase_if(m.tradeLevels, [&](const auto& change) { return change.second.until <= now; });
    for (const auto& [key, change] : m.tradeLevels)
        for (TradeNodeData& node : status.tradeNodeData)
            if (node.shardID == key.first && toInt(key.second) >= 0 &&
                size_t(toInt(key.second)) < node.commodityLevels.size()) {
                int32_t& level = node.commodityLevels[size_t(toInt(key.second))];
                // The lower value wins: with 30 stored, a file's 50 becomes 30, but a file's 20
                // stays 20.
                level = std::min(level, change.level);
            }
    if (m.tradeStatesBlocked > 0 && previous)
        for (TradeNodeData& node : status.tradeNodeData)
            for (const TradeNodeData& shown : previous->tradeNodeData)
                if (shown.shardID == node.shardID) node.commodityStates = shown.commodityStates;

    // The lock comes second, since replacing the whole legion would overwrite it.
    for (Legion& legion : changes.legions) {
        if (const auto changed = m.legions.find(legion.legionID); changed != m.legions.end()) legion = changed->second;
        overrule(m.legionLocks, legion.legionID, legion.battleLockTimeout);
    }
    for (const auto& [id, legion] : m.legions)
        if (std::ranges::find(changes.legions, id, &Legion::legionID) == changes.legions.end())
            changes.legions.push_back(legion);
    for (ClientInvasionData& invasion : changes.invasions)
        overrule(m.invasionLocks, invasion.InvasionID, invasion.battleLock);
    if (m.houses) changes.houses = *m.houses;
}

// The `::` is needed because this method's name hides the helper.
void EmpireOverrides::countDown()
{
    ::countDown(m.owners);
    ::countDown(m.occupants);
    ::countDown(m.captureIPs);
    ::countDown(m.glory);
    ::countDown(m.invasionLocks);
    ::countDown(m.legionLocks);
    m.legions.clear();
    m.houses.reset();
    if (m.tradeStatesBlocked > 0) --m.tradeStatesBlocked;
}
