/*
 * Builds the fixed part of the empire map from a map definition and joins it with the changing
 * state in Things. init() fills two lists, one of villages and one of the other places, and
 * indexes both by position; the look-ups go through these indexes. Later, setEmpireMapData() hands
 * each file to Things, and showIsland() adds the newcomers' island on top. Replies change the
 * state early through Things::write(), which applies a change again after later files, so such a
 * change must give a right result when repeated. Panels hear of new state through notices sent
 * after the data is in place.
 */
#include "client/empire/EmpireVillages.h"

#include "base/Find.h"
#include "client/ClientContext.h"
#include "client/Notices.h"
#include "client/Things.h"
#include "client/player/ClientUserData.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/empire/EmpireFile.h"
#include "model/empire/MapDefinition.h"
#include "model/empire/Market.h"
#include "model/empire/Reach.h"
#include "model/rules/Explorers.h"
#include "model/rules/Invasions.h"
#include "model/rules/Legions.h"
#include "model/rules/ShardIdentifier.h"

#include <algorithm>

using namespace ShardIdentifier;

// Uses `user` for the first two members because they are declared before m_user and so are built
// before that reference is bound.
EmpireVillages::EmpireVillages(ClientUserData& user) : alliances(user.things), movers(user), m_user(user) {}

// Rebuilds both lists, so pointers from earlier look-ups are invalid afterwards. A null map leaves
// everything empty and sends no notice.
void EmpireVillages::init(std::shared_ptr<const MapDefinition> map, int64_t knownShardID)
{
    m_map = std::move(map);
    m_places.clear();
    m_settlements.clear();
    m_placesAt.clear();
    m_settlementsAt.clear();
    if (!m_map) return;

    const bool isNewcomer = isFeedInShard(knownShardID);
    for (const auto& [xyID, node] : m_map->mapData) {
        if (node.provinceID == m_map->feedInProvinceID && !isNewcomer) continue;  // only newcomers see their province
        VillageMapData& place = m_places.emplace_back();
        place.things = &m_user.things;
        place.x = node.mapX;
        place.y = node.mapY;
        place.type = node.type;
        place.ProvinceID = node.provinceID;
        place.provinceLevel = node.provinceLevel;
        // The newcomers' home gets the ID of the player's island instead of the one in the map
        // definition. For other players the test is false everywhere, so their nodes keep their
        // own IDs.
        const bool isHome = isNewcomer && m_map->feedInHome == IPoint{node.mapX, node.mapY};
        // The map shows the main world, but newcomers live in a world of their own.
        place.shardID = isHome ? m_user.game.FakeRazuzivShardID : node.shardID;
        if (const PolygonData* ground = m_map->shardZoneArray.find(xyID)) {
            place.cityName = ground->regionName;
            place.capitalName = ground->regionCapitalName;
        }
        // Stores an index, not a pointer, because the vector can move its elements while it grows.
        // The key is the node's own position, even where the shard ID was replaced above.
        m_placesAt[xyID] = m_places.size() - 1;
    }
    for (const SettlementDefinition& definition : m_map->settlementLocations) {
        if (definition.provinceID == m_map->feedInProvinceID && !isNewcomer) continue;
        SettlementMapData& settlement = m_settlements.emplace_back();
        settlement.things = &m_user.things;
        settlement.shardID = definition.shardID;
        settlement.x = definition.x;
        settlement.y = definition.y;
        settlement.ProvinceID = definition.provinceID;
        settlement.cityName = definition.pData.regionName;
        // These goods follow from the ID alone. For the island's villages showIsland() replaces
        // them below if a reply has already told the real ones.
        settlement.goods = getCollectedGoods(definition.shardID);
        m_settlementsAt[getXYID(definition.shardID)] = m_settlements.size() - 1;
    }
    // Has to come after both loops, since it walks the finished lists, and before the notice, so
    // that listeners find the island complete.
    showIsland();
    m_user.context.notices.changed(Topic::Empire);
}

const VillageMapData* EmpireVillages::GetVillageMapDataFromShardID(int64_t shardID) const
{
    // A player's city is first translated to the ID that stands for it on this map; without that,
    // a city on the island would be searched at its position in the newcomers' own world.
    return GetVillageMapDataFromXYID(getXYID(isPlayerShard(shardID) ? m_user.game.placeOnMap(shardID) : shardID));
}

const VillageMapData* EmpireVillages::GetVillageMapDataFromXYID(int32_t xyID) const
{
    // The result points into m_places and holds only until the next init().
    const auto* index = findIn(m_placesAt, xyID);
    return index ? &m_places[*index] : nullptr;
}

const SettlementMapData* EmpireVillages::GetSettlementMapDataFromShardID(int64_t shardID) const
{
    const auto* index = findIn(m_settlementsAt, getXYID(shardID));
    return index ? &m_settlements[*index] : nullptr;
}

const CommonMapShardData* EmpireVillages::findPlace(int64_t shardID) const
{
    // Villages are searched last, so the result is null only if neither list has the position.
    if (const VillageMapData* place = GetVillageMapDataFromShardID(shardID)) return place;
    return GetSettlementMapDataFromShardID(shardID);
}

std::string EmpireVillages::nameOf(int64_t shardID) const
{
    const CommonMapShardData* place = findPlace(shardID);
    return place ? place->cityName : "";
}

int EmpireVillages::levelBandOf(int64_t cityShardID) const
{
    const VillageMapData* city = GetVillageMapDataFromShardID(cityShardID);
    return city ? city->cityLevelBand() : 0;
}

bool EmpireVillages::isActiveProvince(int32_t provinceID) const
{
    // On the newcomers' island only its own province is active.
    if (m_user.game.isOnFeedInWorld()) return m_map && provinceID == m_map->feedInProvinceID;
    // The list comes from the last file, so before the first one no province of the main world is
    // active.
    return contains(m_activeProvinces, provinceID);
}

// ---- The empire's file

void EmpireVillages::setEmpireMapData(const EmpireStatus& status, const EmpireChanges& changes)
{
    m_user.things.takeOver(status, changes, m_user.context.serverClock.getCurrentSystemTime(),
                           m_user.context.clock.machineMilliseconds());
    // Has to follow takeOver(), because the file that was just taken lacks the island.
    showIsland();
    m_activeProvinces = changes.activeProvinces;
    m_invasionMarkers = changes.invasionMarkersInfo;
    m_shields = changes.shields;
    m_user.names.setUserNames(changes.userNames);
    for (const auto& [shardID, occupants] : status.occupancyData)
        for (const ShardOccupancyData& occupant : occupants) m_user.names.setUserRanks(occupant.userID, occupant.rank);
    // Legions and explorers read from Things, so both updates need the file to be taken over
    // first. The notices come last, so that no listener sees new places with old legions.
    m_user.legions.updateFromThings();
    m_user.explorers.updateFromThings();
    for (const Topic topic : {Topic::Empire, Topic::Politics}) m_user.context.notices.changed(topic);
}

/// Adds the newcomers' island, which the main world's files lack: its owners, residents and collectors.
void EmpireVillages::showIsland()
{
    const int64_t island = m_user.game.FakeRazuzivShardID;  // the place that stands for the island on the map
    if (island < 1 || !m_map) return;
    // The change may run again after this call has returned, so it copies `island` but reads the
    // lists through `this` each time. If init() has emptied the lists by then, the loops don't run
    // and m_map isn't touched.
    m_user.things.write([this, island](Things& things) {
        // The newcomers' city has two IDs: its true one, and `island` on this map. Villages have `island` as owner,
        // towns have the true one.
        for (const VillageMapData& town : m_places)
            if (town.ProvinceID == m_map->feedInProvinceID)
                things.places.at(town.shardID).ownerShardID = m_user.game.FeedInHomeShardID;
        for (const SettlementMapData& village : m_settlements)
            if (village.ProvinceID == m_map->feedInProvinceID) things.places.at(village.shardID).ownerShardID = island;
        Place& home = things.places.at(island);
        // Has to come after the loops: the home is itself in m_places, so the first loop gives it
        // an owner if it lies in the island's province. -1 takes that back.
        home.ownerShardID = home.allianceID = -1;
        home.residents = m_user.game.FakeRazuzivOccupancyData;
        for (const Explorer& party : m_user.explorers.onMap()) put(things.explorers, party, &Explorer::ExplorersID);
    });
    // init() and new files know nothing of these goods, so the last reply is applied again. Before
    // the first reply there is nothing to apply.
    if (const auto& goods = m_user.explorers.lastFeedInSettlements()) importFeedinSettlements(*goods);
}

void EmpireVillages::importFeedinSettlements(const FeedInSettlements& settlements)
{
    if (!m_map) return;
    // Villages are numbered from 1, and the number is also the index in both lists of the reply.
    // Village 3 thus needs lists of at least 4 entries; with 3 entries it is skipped and keeps its
    // goods and cargoes.
    for (int number = 1; isNewcomersVillage(number); ++number) {
        const auto* index = findIn(m_settlementsAt, m_map->getFeedInSettlementXYID(number));
        if (!index || size_t(number) >= settlements.village_Commodity.size() ||
            size_t(number) >= settlements.village_Amount.size())
            continue;
        SettlementMapData& settlement = m_settlements[*index];
        // Copied because the change below can be repeated when the reply is gone. The goods are
        // set first, so that the notice from changePlace() finds goods and amount together.
        const int amount = settlements.village_Amount[number];
        settlement.goods = settlements.village_Commodity[number];
        changePlace(settlement.shardID, [amount](Place& place) { place.cargoes = amount; });
    }
}

void EmpireVillages::clearData()
{
    m_invasionMarkers.clear();
    m_shields.clear();
}

// ---- Ownership

bool EmpireVillages::StrongholdLocked(int64_t shardID) const
{
    // Needs a map, so init() must have received one before this is called.
    return isLockedByStronghold(m_user.things.places, *m_map, shardID);
}

SenateGods EmpireVillages::GetHouseGod(const CommonMapShardData& place) const
{
    // A place has no house of its own: it follows from the alliance that holds the place.
    return m_user.things.alliances.houseOf(m_user.things.places.allianceOf(place.shardID));
}

int EmpireVillages::GetIPDecayValue(const CommonMapShardData& place) const
{
    return getIPDecay(m_user.things.places, place.status(), m_user.context.serverClock.getCurrentSystemTime());
}

std::vector<EmpireVillages::GloryEntry> EmpireVillages::gloryLeaderBoard() const
{
    std::vector<GloryEntry> board;
    for (const VillageMapData& place : m_places)
        if (const Place& status = place.status(); status.glory > 0)
            board.push_back({place.cityName, status.glory, status.allianceID});
    // Places with equal glory stay in the order of the map: 50, 80, 50 becomes 80 and then the two
    // 50s as they were. Places without glory were left out above.
    std::ranges::stable_sort(board, std::greater(), &GloryEntry::glory);
    return board;
}

// ---- Changes that replies tell before the file does

void EmpireVillages::changePlace(int64_t shardID, const std::function<void(Place&)>& change)
{
    // Copies the ID and the function, since both are needed again when the change is repeated.
    // `change` should therefore set or limit values, not add to them: adding would count twice
    // once a file contains the result.
    m_user.things.write([=](Things& things) { change(things.places.at(shardID)); });
    m_user.context.notices.changed(Topic::Empire);
}

void EmpireVillages::setOwner(int64_t shardID, int64_t ownerShardID, int32_t captureIPs)
{
    changePlace(shardID, [=](Place& place) {
        place.ownerShardID = ownerShardID;
        place.captureIPs = captureIPs;
    });
}

void EmpireVillages::limitCargoes(int64_t shardID, int32_t most)
{
    // With 8 cargoes and `most` 5, 5 are left. If a later file says 3, the repeated change keeps
    // 3, so it never raises the number. A negative `most` counts as 0.
    changePlace(shardID, [=](Place& place) { place.cargoes = std::min(place.cargoes, std::max(0, most)); });
}

void EmpireVillages::ImportOccupancyData(int64_t shardID, const std::vector<ShardOccupancyData>& occupants)
{
    changePlace(shardID, [=](Place& place) { place.residents = occupants; });
}

void EmpireVillages::clientSideSetDominated(int64_t shardID, bool isPacified)
{
    // std::max relies on the states being declared in rising order. A repeated "dominated" then
    // can't take back "pacified" from a newer file.
    changePlace(shardID, [state = isPacified ? strongholdState::pacified : strongholdState::dominated](Place& place) {
        place.state = std::max(place.state, state);
    });
}

void EmpireVillages::updateLegionLock(int32_t legionID, DateTime until)
{
    // Looks the legion up again at each repetition, so nothing happens once a file no longer
    // contains it.
    m_user.things.write([=](Things& things) {
        if (Legion* legion = findIn(things.places.legions, legionID, &Legion::legionID))
            legion->battleLockTimeout = until;
    });
}

void EmpireVillages::updateInvasionLock(int32_t invasionID, DateTime until)
{
    m_user.things.write([=](Things& things) {
        if (auto* army = findInvasion(things.places, invasionID)) army->battleLock = until;
    });
}

void EmpireVillages::weakenInvasion(int32_t invasionID)
{
    const auto* invasion = findInvasion(m_user.things.places, invasionID);
    if (!invasion) return;
    const int armies = invasion->NumberArmies;
    // Worked out once, outside the change, so that a repetition doesn't beat the armies again. If
    // 3 of 10 are beaten, `left` is 7: a file that still says 10 is lowered to 7, and one that
    // says 6 stays at 6. Below 1 the whole invasion is removed.
    const int left = armies - countArmiesBeatenByVictory(invasion->StartingNumberArmies, armies);
    m_user.things.write([=](Things& things) {
        if (left < 1) eraseFrom(things.places.invasions, invasionID, &ClientInvasionData::InvasionID);
        else if (auto* army = findInvasion(things.places, invasionID))
            army->NumberArmies = std::min(army->NumberArmies, left);
    });
    m_user.context.notices.changed(Topic::Empire);
}

// Unused part of the agreed interface:

bool EmpireVillages::DominatedStronghold(const VillageMapData& stronghold) const
{
    return !isLawless(stronghold.status().state);
}

bool EmpireVillages::PacifiedStronghold(const VillageMapData& stronghold) const
{
    return stronghold.status().state == strongholdState::pacified;
}

std::vector<int64_t> EmpireVillages::getCityOwnedShardsForEmpireMovement(const std::vector<int64_t>& cities) const
{
    std::vector<int64_t> owned;
    for (const VillageMapData& place : m_places) {
        // A place of another type is left out even if one of the cities owns it.
        const bool canBeOwned = isClaimableShard(place.shardID) || isSacredSpaceShard(place.shardID);
        if (canBeOwned && contains(cities, place.status().ownerShardID)) owned.push_back(place.shardID);
    }
    return owned;
}

std::vector<int64_t> EmpireVillages::getCityOwnedSettlements(const std::vector<int64_t>& cities) const
{
    std::vector<int64_t> owned;
    for (const SettlementMapData& settlement : m_settlements)
        if (contains(cities, settlement.status().ownerShardID)) owned.push_back(settlement.shardID);
    return owned;
}

std::vector<int64_t> EmpireVillages::getAllShardsForHouse(SenateGods god) const
{
    std::vector<int64_t> shards;
    if (god == SenateGods::none) return shards;  // unowned places belong to no house
    const auto add = [&](const CommonMapShardData& place) {
        // The house is looked up anew for each place, so the result follows the current alliances.
        // Villages come after all other places.
        if (GetHouseGod(place) == god) shards.push_back(place.shardID);
    };
    std::ranges::for_each(m_places, add);
    std::ranges::for_each(m_settlements, add);
    return shards;
}

int64_t EmpireVillages::getTradeNodeIDFromCityID(int64_t cityShardID) const
{
    return marketOfCity(m_user.map(), cityShardID);
}
