/*
 * Translates legions, invading armies, trade ships and explorers into one map of
 * MoveableSpriteData, so that its users can treat them alike. The map is a cache: all() rebuilds
 * it through readThings() if Things has a new version or a ship or party has reached its end
 * since, and otherwise returns it as it is. find() goes through all() and so sees the same state.
 */
#include "client/empire/EmpireMovers.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/world/ServerClock.h"
#include "model/rules/Explorers.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"

namespace {

using Movers = std::map<int64_t, MoveableSpriteData>;

// The key combines kind and number, since a legion and a ship can have the same number. The
// reference stays valid while further movers are added, because a std::map doesn't move its
// elements.
MoveableSpriteData& add(Movers& movers, MMVO kindOfMover, int64_t id)
{
    const int64_t moverID = EmpireMovers::createID(kindOfMover, int32_t(id));
    MoveableSpriteData& mover = movers[moverID];
    mover.ID = moverID;
    mover.objectType = kindOfMover;
    mover.objectID = int32_t(id);
    return mover;
}

void add(Movers& movers, const Legion& legion)
{
    MoveableSpriteData& mover = add(movers, MMVO::LEGION, legion.legionID);
    mover.userID = legion.UserID;
    mover.startShardID = legion.startShard;
    mover.endShardID = legion.destShard;
    mover.startTime = legion.startTime;
    mover.endTime = legion.arrivalTime;
    mover.hostile = legion.hostile;
    mover.cancelled = legion.cancelled;
    mover.healthPercent = legion.healthPercent;
    mover.fortHealthPercent = legion.fortHealthPercent;
    mover.legionNameID = legion.legionNameID;
    mover.allianceID = legion.AllianceID;
    mover.sizeValue = legion.maxCohorts;
    mover.battleTimerEnd = legion.battleLockTimeout;
}

MoveableSpriteData& add(Movers& movers, const TradeShipment& ship)
{
    MoveableSpriteData& mover = add(movers, MMVO::TRADESHIPMENT, ship.ShipmentID);
    mover.objectSubType = toInt(ship.TradeType);
    mover.startShardID = ship.SourceShardID;
    mover.endShardID = ship.DestShardID;
    mover.startTime = ship.StartDate;
    mover.endTime = ship.ArrivalDate;
    mover.dataType = toInt(ship.CommodityType);
    mover.dataValue = ship.Amount;
    return mover;
}

MoveableSpriteData& add(Movers& movers, const Explorer& party)
{
    const bool isReturning = party.State == ExplorerStates::Return;
    MoveableSpriteData& mover = add(movers, MMVO::EXPLORER, party.ExplorersID);
    mover.userID = party.UserID;
    mover.objectSubType = toInt(party.State);
    // The party's record names the same two places on both ways, so the way back swaps them: out
    // from ShardID to SettlementID, then from SettlementID to ShardID.
    mover.startShardID = isReturning ? party.SettlementID : party.ShardID;
    mover.endShardID = isReturning ? party.ShardID : party.SettlementID;
    mover.startTime = party.StartDate;
    mover.endTime = party.EndDate;
    mover.dataType = toInt(party.CommodityType);
    mover.dataValue = isReturning ? party.AmountRemaining : 0;  // on the way out the goods are only reserved
    return mover;
}

void add(Movers& movers, const ClientInvasionData& army)
{
    MoveableSpriteData& mover = add(movers, MMVO::INVASION_MARKER, army.InvasionID);
    // `startShardID` can also contain the number of an invasion marker.
    const int64_t strongholdOrMarker = army.SourceShard > 0 ? army.SourceShard : army.InvasionMarker;
    // An army with SourceShard 0 and InvasionMarker 12 starts at 12 while it is under way.
    mover.startShardID = hasArrived(army) ? army.DestShard : strongholdOrMarker;  // equal ends: the army stands there
    mover.endShardID = army.DestShard;
    mover.startTime = army.StartDate;
    mover.endTime = army.EndDate;
    mover.objectSubType = toInt(army.EnemyType);
    // What these two fields hold depends on the kind of mover: here the number of armies at the
    // start and now, for ships and explorers a commodity and its amount.
    mover.dataType = army.StartingNumberArmies;
    mover.dataValue = army.NumberArmies;
    mover.sizeValue = army.Strength;
    mover.battleTimerEnd = army.battleLock;
    mover.hostile = true;
    mover.isRaidNotInvasion = isRaid(army);
}

}

const Movers& EmpireMovers::all() const
{
    const DateTime now = m_user.context.serverClock.getCurrentSystemTime();
    // The version alone isn't enough, because an arrival changes the map without a change in
    // Things. With arrivals at 10:05 and 10:20, the first call after 10:05 reads everything again
    // and waits for 10:20 from then on.
    if (m_version != m_user.things.version() || now > m_nextArrival) readThings(now);
    return m_movers;
}

std::optional<MoveableSpriteData> EmpireMovers::find(int64_t ID) const
{
    const MoveableSpriteData* mover = findIn(all(), ID);
    // Returned as a copy, since the next rebuild clears the map and would leave a pointer
    // dangling.
    return mover ? std::optional(*mover) : std::nullopt;
}

void EmpireMovers::readThings(DateTime now) const
{
    const Things& things = m_user.things;
    m_version = things.version();
    // Stays at the maximum if no ship or party is under way; then only a new version leads to a
    // rebuild.
    m_nextArrival = DateTime::maximum();
    m_movers.clear();
    for (const Legion& legion : things.places.legions)
        if (isOnEmpireMap(legion)) add(m_movers, legion);
    for (const ClientInvasionData& army : things.places.invasions) add(m_movers, army);

    // Ships and collectors disappear from the map on arrival.
    const auto addTraveller = [&](const auto& traveller) {
        MoveableSpriteData& mover = add(m_movers, traveller);
        // A traveller counts as hostile if neither end of its way is a city of the player; one
        // such end is enough to make it friendly.
        mover.hostile = !m_user.cities.isUserShard(mover.startShardID) && !m_user.cities.isUserShard(mover.endShardID);
        m_nextArrival = std::min(m_nextArrival, mover.endTime);
    };
    // A ship that has arrived must not get through: its past end would become m_nextArrival, and
    // all() would rebuild the map at each call.
    for (const TradeShipment& ship : things.ships)
        if (ship.ArrivalDate >= now) addTraveller(ship);
    // Taken by value, because turnBackIfArrived() may change the party while Things stays as it
    // is. It runs before the test of EndDate, so that a party that has reached its goal is judged
    // by its way back and doesn't vanish there.
    for (Explorer party : things.explorers) {
        turnBackIfArrived(party, now);
        if (party.EndDate >= now) addTraveller(party);
    }
}
