#include "client/empire/EmpireVillages.h"

#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/city/Occupants.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Reach.h"
#include "model/rules/Buildings.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>
#include <set>

using namespace ShardIdentifier;

namespace {

constexpr int64_t takenHereLasts = 25'000;

bool holds(const std::vector<int64_t>& shards, int64_t shardID)
{
    return std::ranges::find(shards, shardID) != shards.end();
}

}

EmpireVillages::EmpireVillages(ClientUserData& user)
    : alliances(user.context.clock),
      movers(user.context.serverClock),
      m_user(user)
{
    movers.isMyCity = [&user](int64_t shardID) { return user.cities.GetCityDataFromShardID(shardID) != nullptr; };
    movers.isOnMap = [this](int64_t shardID) { return !m_map || village(shardID) || settlement(shardID); };
}

void EmpireVillages::init(std::shared_ptr<const MapDefinition> map, int64_t knownShardID)
{
    m_map = std::move(map);
    m_villages.clear();
    m_settlements.clear();
    m_villagesAt.clear();
    m_settlementsAt.clear();
    movers.clear();
    if (!m_map) return;

    const bool isNewcomer = isFeedInShard(knownShardID);
    const int mainWorld = m_user.game.RealWorldID > 0 ? m_user.game.RealWorldID : getWorldID(knownShardID);
    for (const auto& [xyID, node] : m_map->mapData) {
        const bool isIsland = node.provinceID == m_map->feedInProvinceID;
        if (isIsland && !isNewcomer) continue;  // nobody else ever sees it
        VillageMapData& village = m_villages.emplace_back();
        village.x = node.mapX;
        village.y = node.mapY;
        village.type = node.type;
        village.ProvinceID = node.provinceID;
        village.provinceLevel = node.provinceLevel;
        const bool isHome = isNewcomer && m_map->feedInHome.x == node.mapX && m_map->feedInHome.y == node.mapY;
        village.shardID =
            isHome ? createIdentifierFromOther(knownShardID, node.mapX, node.mapY, node.type, getSystem(knownShardID))
                   : createIdentifier(mainWorld, node.mapX, node.mapY, node.type, SYSTEM_TYPE_LIVE);
        if (isIsland) village.ownerShardID = knownShardID;
        if (const PolygonData* ground = m_map->shardZoneArray.find(xyID)) {
            village.cityName = ground->regionName;
            village.capitalName = ground->regionCapitalName;
        }
        m_villagesAt[xyID] = m_villages.size() - 1;
    }
    for (const SettlementDefinition& definition : m_map->settlementLocations) {
        const bool isIsland = definition.provinceID == m_map->feedInProvinceID;
        if (isIsland && !isNewcomer) continue;
        SettlementMapData& settlement = m_settlements.emplace_back();
        settlement.shardID = definition.shardID;
        settlement.x = definition.x;
        settlement.y = definition.y;
        settlement.ProvinceID = definition.provinceID;
        settlement.cityName = definition.pData.regionName;
        if (isIsland) settlement.ownerShardID = m_user.game.FakeRazuzivShardID;
        m_settlementsAt[getXYID(definition.shardID)] = m_settlements.size() - 1;
    }
    markStrongholds();
    m_user.context.notices.changed(Topic::Empire);
}

void EmpireVillages::markStrongholds()
{
    for (const VillageMapData& stronghold : m_villages) {
        if (!isBarbarianStrongholdShard(stronghold.shardID)) continue;
        for (const int64_t neighbour : m_map->zoneLinkMap.getShardLinks(stronghold.shardID)) {
            const int32_t xyID = getXYID(stronghold.shardID);
            if (VillageMapData* its = village(neighbour); its && isResourceShard(neighbour))
                its->strongholdNeighbours.push_back(xyID);
            else if (SettlementMapData* theirs = settlement(neighbour)) theirs->strongholdNeighbours.push_back(xyID);
        }
    }
}

const VillageMapData* EmpireVillages::GetVillageMapDataFromXYID(int32_t xyID) const
{
    const auto place = m_villagesAt.find(xyID);
    return place != m_villagesAt.end() ? &m_villages[place->second] : nullptr;
}

const SettlementMapData* EmpireVillages::GetSettlementMapDataFromShardID(int64_t shardID) const
{
    const auto place = m_settlementsAt.find(getXYID(shardID));
    return place != m_settlementsAt.end() ? &m_settlements[place->second] : nullptr;
}

const TradeNodeData* EmpireVillages::getTradeNodeData(int64_t shardID) const
{
    const auto node = m_tradeNodes.find(getXYID(shardID));
    return node != m_tradeNodes.end() ? &node->second : nullptr;
}

bool EmpireVillages::isActiveProvince(int32_t provinceID) const
{
    if (m_user.game.FakeRazuzivShardID > 0) return m_map && provinceID == m_map->feedInProvinceID;
    return std::ranges::find(m_activeProvinces, provinceID) != m_activeProvinces.end();
}

// ---- The world's file

void EmpireVillages::setEmpireMapData(const EmpireStatus& status, const EmpireChanges& changes)
{
    m_activeProvinces = changes.activeProvinces;
    std::set<int32_t> told;
    for (const EmpireMapShardStatus& node : status.empireMap) apply(node), told.insert(getXYID(node.shardID));
    for (VillageMapData& village : m_villages)  // whom no file tells of is empty
        if (!told.contains(getXYID(village.shardID))) village.activePlayerCount = 0, village.occupancyData = {};
    for (const auto& [shardID, occupants] : status.occupancyData) {
        ImportOccupancyData(shardID, occupants);
        for (const ShardOccupancyData& occupant : occupants) m_user.names.setUserRanks(occupant.userID, occupant.rank);
    }
    if (m_user.game.FakeRazuzivShardID > 0) showIsland();
    for (const Settlements& settlement : status.settlements) apply(settlement);
    for (const TradeNodeData& node : status.tradeNodeData) m_tradeNodes[getXYID(node.shardID)] = node;

    m_user.names.setUserNames(changes.userNames);
    alliances.importHousesAndAlliances(changes, [this](int64_t userID) { return m_user.names.getUserName(userID); });
    importLegions(changes.legions);
    movers.import(changes);
    for (const Explorer& party : changes.explorers)
        if (party.UserID == m_user.userID) m_user.explorers.updateExplorerFromEmpire(party);
    if (m_user.game.RealWorldID > 0)  // the main world knows nothing of a newcomer's parties
        for (const Explorer& party : m_user.explorers.ShardExplorers()) showOwnExplorer(party);
    m_invasionMarkers = changes.invasionMarkersInfo;
    m_shields = changes.shields;
    m_user.context.notices.changed(Topic::Empire);
}

void EmpireVillages::showOwnExplorer(Explorer party)
{
    if (isFeedInShard(party.ShardID)) party.ShardID = m_user.game.FakeRazuzivShardID;
    movers.importSingleExplorer(party);
}

/// The file tells of the map; what stands in a city is known better from there, unless it is the player's own.
void EmpireVillages::importLegions(const std::vector<Legion>& legions)
{
    bool hasChanged = false;
    for (const Legion& legion : legions) {
        const bool isMine = m_user.legions.isPlayerLegion(legion);
        if (legion.destShard == -1 && !isMine) continue;
        const MoveableSpriteData* mover = movers.getMovingMSD(MMVO::LEGION, legion.legionID);
        hasChanged |=
            isMine && mover &&
            (mover->healthPercent != legion.healthPercent || mover->fortHealthPercent != legion.fortHealthPercent);
        m_user.legions.updateLegionFromEmpire(legion);
    }
    m_user.legions.finishedEmpireLegionUpdate();
    if (hasChanged) m_user.legions.forceLegionRefillRefresh();  // which of its cohorts, the server tells
}

/// The newcomers' island belongs to nobody, and its players are known from its own map.
void EmpireVillages::showIsland()
{
    EmpireMapShardStatus island;
    island.shardID = m_user.game.FakeRazuzivShardID;
    island.ownershardID = island.claimerShardID = -1;
    island.activePlayers = static_cast<int16_t>(m_user.game.FakeRazuzivOccupancyData.size());
    apply(island);
    ImportOccupancyData(island.shardID, m_user.game.FakeRazuzivOccupancyData);
}

bool EmpireVillages::wasMineUntilNow(int64_t oldOwner, int64_t newOwner) const
{
    return oldOwner > 0 && oldOwner != newOwner && m_user.cities.isUserShard(oldOwner);
}

void EmpireVillages::apply(const EmpireMapShardStatus& status)
{
    VillageMapData* place = village(status.shardID);
    if (!place) return;
    const bool staysMine = status.ownershardID == -1 && m_user.game.FakeRazuzivShardID > 0 &&
                           m_user.cities.isUserShard(place->ownerShardID);
    const int64_t owner = staysMine ? place->ownerShardID : status.ownershardID;
    if (wasMineUntilNow(place->ownerShardID, owner)) m_user.context.notices.changed(Topic::Politics);

    place->ownerShardID = owner;
    const bool isUnknown = owner < 1 && isClaimableShard(place->shardID);
    place->captureIPs = isUnknown ? getUnknownTownCaptureCost(place->shardID) - 1 : status.captureIPs;
    place->activePlayerCount = std::max<int32_t>(0, status.activePlayers);
    place->numCommodityCargoes = status.numCommodities;
    place->numPlayersCanExit = status.numPlayerCanExit;
    place->numHutsDestroyed = status.numHutsDestroyed;
    place->allianceID = status.allianceID;
    place->captureProtectionExpiry = status.captureProtectionExpiry;
    place->cityLevel = status.cityLevel;
    place->cityLevelBand = getCityLevelBand(status.cityLevel);
    place->glory = status.gloryLevel;
    place->dominatedStronghold = status.strongholdDominated;
    place->pacifiedStronghold = status.strongholdPacified;
    place->strongholdNextInvasion = status.strongholdNextInvasion;
    place->claimerShardID = status.claimerShardID;
    place->claimerIPs = status.claimerIPs;
    place->barbPresence = status.barbPresence;
    place->IPDecayCount = status.IPDecayCount;
}

void EmpireVillages::apply(const Settlements& status)
{
    SettlementMapData* place = settlement(status.SettlementID);
    if (!place || place->ProvinceID == m_map->feedInProvinceID) return;  // a newcomer's are his own
    if (wasMineUntilNow(place->ownerShardID, status.OwningShardID)) m_user.context.notices.changed(Topic::Politics);

    place->ownerShardID = status.OwningShardID;
    const bool isUnknown = status.OwningShardID < 1 && status.CaptureIPs == 0;
    place->captureIPs = isUnknown ? getUnknownTownCaptureCost(place->shardID) - 1 : status.CaptureIPs;
    place->CommodityType = status.CommodityType;
    place->claimerShardID = status.claimerShardID;
    place->claimerIPs = status.claimerIPs;
    place->IPDecayCount = status.ipDecayCount;
    place->captureProtectionExpiry = status.ProtectionExpires;
    place->numCommodityCargoes = status.AmountCargoesRemaining;
}

void EmpireVillages::importFeedinSettlements(const FeedInSettlements& settlements)
{
    if (!m_map) return;
    for (int number = 1; number <= 3; ++number) {
        const IPoint place = m_map->getFeedInSettlementXY(number);
        SettlementMapData* its = settlement(makeXYID(place.x, place.y));
        if (!its || size_t(number) >= settlements.village_Commodity.size() ||
            size_t(number) >= settlements.village_Amount.size())
            continue;
        const int32_t amount = settlements.village_Amount[size_t(number)];
        its->CommodityType = amount < 0 ? Commodities::nothing : settlements.village_Commodity[size_t(number)];
        its->numCommodityCargoes = std::max(0, amount);
    }
    m_user.context.notices.changed(Topic::Empire);
}

void EmpireVillages::clearData()
{
    alliances.clearData();
    m_tradeNodes.clear();
    m_invasionMarkers.clear();
    m_shields.clear();
}

// ---- Ownership

bool EmpireVillages::DominatedStronghold(const VillageMapData& stronghold) const
{
    const bool isJustTaken =
        m_justTaken.shardID == stronghold.shardID && m_user.context.clock.milliseconds() < m_justTaken.until;
    return stronghold.dominatedStronghold || isJustTaken;
}

bool EmpireVillages::PacifiedStronghold(const VillageMapData& stronghold) const
{
    const bool isJustTaken =
        m_justTaken.shardID == stronghold.shardID && m_user.context.clock.milliseconds() < m_justTaken.until;
    return stronghold.pacifiedStronghold || (isJustTaken && m_justTaken.isPacified);
}

void EmpireVillages::clientSideSetDominated(int64_t shardID, bool isPacified)
{
    m_justTaken = {shardID, isPacified, m_user.context.clock.milliseconds() + takenHereLasts};
    m_user.context.notices.changed(Topic::Empire);
}

bool EmpireVillages::StrongholdLocked(const CommonMapShardData& place) const
{
    for (const int32_t xyID : place.strongholdNeighbours) {
        const VillageMapData* stronghold = GetVillageMapDataFromXYID(xyID);
        if (!stronghold || DominatedStronghold(*stronghold) || PacifiedStronghold(*stronghold)) continue;
        return stronghold->ProvinceID == place.ProvinceID;
    }
    return false;
}

SenateGods EmpireVillages::GetHouseGod(const VillageMapData& village) const
{
    const VillageMapData* city =
        isPlayerShard(village.shardID) ? &village : GetVillageMapDataFromShardID(village.ownerShardID);
    return city && (city == &village || village.ownerShardID > 0) ? alliances.getAllianceGod(city->allianceID)
                                                                  : SenateGods::none;
}

SenateGods EmpireVillages::GetHouseGod(const SettlementMapData& settlement) const
{
    const VillageMapData* city =
        settlement.ownerShardID > 0 ? GetVillageMapDataFromShardID(settlement.ownerShardID) : nullptr;
    return city ? alliances.getAllianceGod(city->allianceID) : SenateGods::none;
}

std::vector<int64_t> EmpireVillages::getCityOwnedShardsForEmpireMovement(const std::vector<int64_t>& cities) const
{
    std::vector<int64_t> owned;
    for (const VillageMapData& village : m_villages) {
        const bool canBeOwned = isResourceShard(village.shardID) || isCapitalShard(village.shardID) ||
                                isBarbarianStrongholdShard(village.shardID) || isSacredSpaceShard(village.shardID);
        if (canBeOwned && holds(cities, village.ownerShardID)) owned.push_back(village.shardID);
    }
    return owned;
}

std::vector<int64_t> EmpireVillages::getCityOwnedSettlements(const std::vector<int64_t>& cities) const
{
    std::vector<int64_t> owned;
    for (const SettlementMapData& settlement : m_settlements)
        if (holds(cities, settlement.ownerShardID)) owned.push_back(settlement.shardID);
    return owned;
}

std::vector<int64_t> EmpireVillages::getAllShardsForHouse(SenateGods god) const
{
    std::vector<int64_t> shards;
    if (god == SenateGods::none) return shards;  // free ground belongs to no house
    for (const VillageMapData& village : m_villages)
        if (GetHouseGod(village) == god) shards.push_back(village.shardID);
    for (const SettlementMapData& settlement : m_settlements)
        if (GetHouseGod(settlement) == god) shards.push_back(settlement.shardID);
    return shards;
}

int64_t EmpireVillages::getTradeNodeIDFromCityID(int64_t cityShardID) const
{
    const VillageMapData* capital =
        m_map ? GetVillageMapDataFromXYID(m_map->getTradeNodeXY(getXYID(cityShardID))) : nullptr;
    return capital ? capital->shardID : 0;
}

int EmpireVillages::GetIPDecayValue(const VillageMapData& village) const
{
    return getIPDecay(movers.countLegionsAtNode(false, village.shardID),
                      movers.countLegionsAtNode(true, village.shardID), village.IPDecayCount);
}

std::vector<EmpireVillages::GloryEntry> EmpireVillages::gloryLeaderBoard() const
{
    std::vector<GloryEntry> board;
    for (const VillageMapData& village : m_villages)
        if (village.glory > 0) board.push_back({village.cityName, village.glory, village.allianceID});
    std::ranges::stable_sort(board, std::ranges::greater(), &GloryEntry::glory);
    return board;
}

// ---- What replies tell before the file does

void EmpireVillages::setOwner(int64_t shardID, int64_t ownerShardID, int32_t captureIPs)
{
    CommonMapShardData* place = settlement(shardID);
    if (!place) place = village(shardID);
    if (!place) return;
    place->ownerShardID = ownerShardID;
    place->captureIPs = captureIPs;
    m_user.context.notices.changed(Topic::Empire);
}

void EmpireVillages::ImportOccupancyData(int64_t shardID, const std::vector<ShardOccupancyData>& occupants)
{
    VillageMapData* city = village(shardID);
    if (!city) return;
    const bool isRome = getType(shardID) == ShardType::PLAYER_LEVEL_5_ROME;
    city->occupancyData = {};
    for (const ShardOccupancyData& occupant : occupants)
        if (const int place = mapForumSlotToDisplaySlot(occupant.forumSlot, isRome); place >= 0)
            city->occupancyData[size_t(place)] = occupant;
}
