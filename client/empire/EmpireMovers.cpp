#include "client/empire/EmpireMovers.h"

#include <set>

namespace {

constexpr int filesBehind = 2;  // a file may have been written before the deed

int32_t low(int64_t id) { return static_cast<int32_t>(id); }

}

const MoveableSpriteData* EmpireMovers::getMovingMSD(MMVO type, int32_t id) const
{
    const auto mover = m_movers.find(createID(type, id));
    return mover != m_movers.end() ? &mover->second : nullptr;
}

MoveableSpriteData* EmpireMovers::place(MMVO type, int32_t id, bool isHere)
{
    const int64_t key = createID(type, id);
    if (!isHere && (m_ignored.contains(key) || m_local.contains(key))) return nullptr;
    if (isHere) m_local[key] = {filesBehind};
    MoveableSpriteData& mover = m_movers[key];
    mover.ID = key;
    mover.objectType = type;
    mover.objectID = id;
    return &mover;
}

void EmpireMovers::import(const EmpireChanges& changes)
{
    std::erase_if(m_ignored, [](const auto& entry) { return entry.second < 1; });
    for (auto& [key, files] : m_ignored) --files;
    std::erase_if(m_local, [](const auto& entry) { return entry.second.files < 1; });
    for (auto& [key, local] : m_local) --local.files;

    std::set<int64_t> told;
    const auto tell = [&](MMVO type, int64_t id) { told.insert(createID(type, low(id))); };
    for (const Legion& legion : changes.legions) {
        addLegion(legion, false);
        if (legion.destShard != -1) tell(MMVO::LEGION, legion.legionID);
    }
    for (const TradeShipment& shipment : changes.tradeShipments) {
        addShipment(shipment, false);
        tell(MMVO::TRADESHIPMENT, shipment.ShipmentID);
    }
    for (const Explorer& explorer : changes.explorers) {
        addExplorer(explorer, false);
        tell(MMVO::EXPLORER, explorer.ExplorersID);
    }
    for (const ClientInvasionData& invasion : changes.invasions) {
        addInvasion(invasion);
        tell(MMVO::INVASION_MARKER, invasion.InvasionID);
    }
    std::erase_if(m_movers,
                  [&](const auto& entry) { return !told.contains(entry.first) && !m_local.contains(entry.first); });
}

void EmpireMovers::addLegion(const Legion& legion, bool isHere)
{
    const int64_t key = createID(MMVO::LEGION, legion.legionID);
    if (legion.destShard == -1) {  // in a city, not on the map
        m_movers.erase(key);
        m_local.erase(key);
        return;
    }
    if (!isOnMap(legion.startShard) || !isOnMap(legion.destShard)) return;
    MoveableSpriteData* mover = place(MMVO::LEGION, legion.legionID, isHere);
    if (!mover) return;
    mover->userID = legion.UserID;
    mover->startShardID = legion.startShard;
    mover->endShardID = legion.destShard;
    mover->startTime = legion.startTime;
    mover->endTime = legion.arrivalTime;
    mover->hostile = legion.hostile;
    mover->healthPercent = legion.healthPercent;
    mover->fortHealthPercent = legion.fortHealthPercent;
    mover->legionNameID = legion.legionNameID;
    mover->allianceID = legion.AllianceID;
    mover->sizeValue = legion.maxCohorts;
    mover->battleTimerEnd = legion.battleLockTimeout;
}

void EmpireMovers::addShipment(const TradeShipment& shipment, bool isHere)
{
    if (shipment.ArrivalDate < m_clock.getCurrentSystemTime()) return;
    MoveableSpriteData* mover = place(MMVO::TRADESHIPMENT, low(shipment.ShipmentID), isHere);
    if (!mover) return;
    mover->objectSubType = toInt(shipment.TradeType);
    mover->startShardID = shipment.SourceShardID;
    mover->endShardID = shipment.DestShardID;
    mover->startTime = shipment.StartDate;
    mover->endTime = shipment.ArrivalDate;
    mover->dataType = toInt(shipment.CommodityType);
    mover->dataValue = shipment.Amount;
    mover->hostile = !isMyCity(shipment.SourceShardID) && !isMyCity(shipment.DestShardID);
}

void EmpireMovers::addExplorer(const Explorer& explorer, bool isHere)
{
    const bool isReturning = explorer.State == ExplorerStates::Return;
    if (isReturning && explorer.EndDate <= m_clock.getCurrentSystemTime()) return;
    MoveableSpriteData* mover = place(MMVO::EXPLORER, low(explorer.ExplorersID), isHere);
    if (!mover) return;
    mover->userID = explorer.UserID;
    mover->objectSubType = toInt(explorer.State);
    mover->startShardID = isReturning ? explorer.SettlementID : explorer.ShardID;
    mover->endShardID = isReturning ? explorer.ShardID : explorer.SettlementID;
    mover->startTime = explorer.StartDate;
    mover->endTime = explorer.EndDate;
    mover->dataType = toInt(explorer.CommodityType);
    mover->dataValue = isReturning ? explorer.AmountRemaining : 0;  // on their way there it is a promise
    mover->hostile = !isMyCity(explorer.ShardID) && !isMyCity(explorer.SettlementID);
}

void EmpireMovers::addInvasion(const ClientInvasionData& invasion)
{
    constexpr int32_t noMarker = 255;
    const bool isNew = !getMovingMSD(MMVO::INVASION_MARKER, invasion.InvasionID);
    MoveableSpriteData* mover = place(MMVO::INVASION_MARKER, invasion.InvasionID, false);
    if (!mover) return;
    const bool stands = invasion.State == InvasionStates::Waiting ||
                        invasion.State == InvasionStates::WaitingAfterVillageIPAttack ||
                        (isNew && invasion.State == InvasionStates::Holding);
    mover->startShardID = stands                     ? invasion.DestShard
                          : invasion.SourceShard > 0 ? invasion.SourceShard
                                                     : invasion.InvasionMarker;
    mover->endShardID = invasion.DestShard;
    mover->startTime = invasion.StartDate;
    mover->endTime = invasion.EndDate;
    if (isNew) mover->objectSubType = toInt(invasion.EnemyType);
    mover->dataType = invasion.StartingNumberArmies;
    mover->dataValue = invasion.NumberArmies;
    mover->sizeValue = invasion.Strength;
    mover->battleTimerEnd = invasion.battleLock;
    mover->isRaidNotInvasion = invasion.InvasionMarker == noMarker;
}

static void setLock(std::map<int64_t, MoveableSpriteData>& movers, int64_t key, DateTime until)
{
    if (const auto mover = movers.find(key); mover != movers.end()) mover->second.battleTimerEnd = until;
}

void EmpireMovers::updateLegionLock(int32_t legionID, DateTime until)
{
    setLock(m_movers, createID(MMVO::LEGION, legionID), until);
}

void EmpireMovers::updateInvasionLock(int32_t invasionID, DateTime until)
{
    setLock(m_movers, createID(MMVO::INVASION_MARKER, invasionID), until);
}

void EmpireMovers::addItemToIgnore(MMVO type, int32_t id, int files) { m_ignored[createID(type, id)] = files; }

std::vector<const MoveableSpriteData*> EmpireMovers::getLegionsAtNode(int64_t shardID) const
{
    std::vector<const MoveableSpriteData*> legions;
    const DateTime now = m_clock.getCurrentSystemTime();
    for (const auto& [key, mover] : m_movers)
        if (mover.objectType == MMVO::LEGION && mover.standsAt(shardID, now)) legions.push_back(&mover);
    return legions;
}

int EmpireMovers::countLegionsAtNode(bool friendly, int64_t shardID) const
{
    int count = 0;
    for (const MoveableSpriteData* legion : getLegionsAtNode(shardID))
        count += legion->hostile != friendly && legion->fortHealthPercent > 0;
    return count;
}

bool EmpireMovers::invasionPresentOnShard(int64_t shardID) const
{
    const DateTime now = m_clock.getCurrentSystemTime();
    for (const auto& [key, mover] : m_movers)
        if (mover.objectType == MMVO::INVASION_MARKER && mover.standsAt(shardID, now)) return true;
    return false;
}

int EmpireMovers::countInvasionArmiesOnShard(int64_t shardID) const
{
    int armies = 0;
    const DateTime now = m_clock.getCurrentSystemTime();
    for (const auto& [key, mover] : m_movers)
        if (mover.objectType == MMVO::INVASION_MARKER && mover.standsAt(shardID, now)) armies += mover.dataValue;
    return armies;
}

void EmpireMovers::update(int64_t userID)
{
    const DateTime now = m_clock.getCurrentSystemTime();
    for (auto next = m_movers.begin(); next != m_movers.end();) {
        MoveableSpriteData& mover = next->second;
        const bool hasArrived = mover.endTime < now && mover.startShardID != mover.endShardID;
        const bool isHome =
            hasArrived &&
            (mover.objectType == MMVO::TRADESHIPMENT ||
             (mover.objectType == MMVO::EXPLORER && mover.objectSubType == toInt(ExplorerStates::Return)));
        if (isHome) {
            m_local.erase(next->first);
            next = m_movers.erase(next);
            continue;
        }
        if (hasArrived && mover.objectType == MMVO::EXPLORER && mover.userID == userID) {
            const int64_t duration = mover.endTime.ticks - mover.startTime.ticks;
            std::swap(mover.startShardID, mover.endShardID);
            mover.startTime = mover.endTime;
            mover.endTime.ticks += duration;
            mover.objectSubType = toInt(ExplorerStates::Return);
        }
        ++next;
    }
}

void EmpireMovers::clear()
{
    m_movers.clear();
    m_ignored.clear();
    m_local.clear();
}
