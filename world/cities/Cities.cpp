#include "world/cities/Cities.h"

#include "base/Check.h"
#include "base/Log.h"
#include "model/city/CityCards.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "world/maker/CityMaker.h"
#include "world/storage/StoredForm.h"

#include <charconv>

namespace {

constexpr int64_t longestAbsence = 8 * 360;  // ticks: after eight hours all that fills is full
constexpr int64_t longestPause = 12;         // ticks: who is further behind loads the whole city
constexpr int64_t ticksBeforeRest = 60;      // as long as a client finds updates to go on from
constexpr size_t mostAwakeWithoutNeed = 30;  // some 4 MB each

/// Worlds of earlier programs have grown buildings that nobody was said to have opened.
void openWhatHasGrown(Shard& shard)
{
    for (int id = 1; id < shard.buildingScanEnd(); ++id) {
        Building building = *shard.getBuildingPtr(id);
        if (building.exists() && isBuildingDonationUpgradeable(building.Type()) && building.buildingUpgradeRank() > 0)
            building.set_B1_Unlocked(1);
    }
}

}

Cities::Cities(Database& database, const MapDefinition& map, const WorldPlan& plan)
    : m_database(database),
      m_map(map),
      m_plan(plan),
      m_searches(std::make_unique<LayerData>())
{
    std::vector<int64_t> withoutOutline;
    {
        const ShardPublisher makesTheTables(database);
        for (Database::Rows rows = database.rows("SELECT shardID FROM cities WHERE outline IS NULL"); rows.next();)
            if (isHere(rows.number(0))) withoutOutline.push_back(rows.number(0));
    }
    for (const int64_t shardID : withoutOutline)
        if (const auto city = place(shardID); city->publisher.restore(city->shard)) city->publisher.keep(city->shard);
}

bool Cities::isHere(int64_t shardID) const
{
    const auto [first, end] = m_plan.places();
    return shardID >= first && shardID < end;
}

std::unique_ptr<City> Cities::place(int64_t shardID) const
{
    return std::make_unique<City>(m_database, shardID, std::max(1, m_map.getProvinceLevel(int32_t(shardID))));
}

const City* Cities::read(int64_t shardID)
{
    if (m_unreadable.contains(shardID)) return nullptr;
    auto found = m_awake.find(shardID);
    if (found == m_awake.end()) {
        if (!isFounded(shardID)) return nullptr;
        auto city = place(shardID);
        if (!city->publisher.restore(city->shard)) {
            logError("City " + std::to_string(shardID) + " can't be read. It stays as it is, and closed.");
            m_unreadable.insert(shardID);
            return nullptr;
        }
        openWhatHasGrown(city->shard);
        if (ShardIdentifier::isResourceShard(shardID) && !findColony(city->shard)) buildColony(city->shard);
        if (city->shard.updateID < present.updateID) catchUp(*city);
        found = m_awake.emplace(shardID, Entry{std::move(city)}).first;
        m_touched.insert(shardID);
        m_hasGrown = true;
        wakes(found->second.city->shard);
    }
    found->second.askedAt = present.updateID;
    return found->second.city.get();
}

City* Cities::find(int64_t shardID)
{
    City* city = const_cast<City*>(read(shardID));
    if (city) m_touched.insert(shardID), tellOwner(city->shard);
    return city;
}

void Cities::isWatched(std::string_view filePath)
{
    filePath.remove_prefix(std::min(filePath.size(), filePath.find('_') + 1));
    int64_t shardID = 0;
    std::from_chars(filePath.data(), filePath.data() + filePath.size(), shardID);
    if (const auto found = m_awake.find(shardID); found != m_awake.end()) found->second.askedAt = present.updateID;
}

bool Cities::isFounded(int64_t shardID)
{
    return m_awake.contains(shardID) ||
           (isHere(shardID) && m_database.rows("SELECT 1 FROM cities WHERE shardID = ?", shardID).next());
}

std::map<int64_t, CityOutline> Cities::outlines()
{
    const auto [first, end] = m_plan.places();
    std::map<int64_t, CityOutline> all;
    for (Database::Rows rows =
             m_database.rows("SELECT shardID, outline FROM cities WHERE shardID >= ? AND shardID < ?", first, end);
         rows.next();)
        if (CityOutline outline; readStored(rows.text(1), outline)) all[rows.number(0)] = std::move(outline);
    return all;
}

City& Cities::found(int64_t shardID, const std::function<void(City&)>& make)
{
    CHECK(!isFounded(shardID));
    Entry& entry = m_awake[shardID];
    entry = {place(shardID), present.updateID};
    m_touched.insert(shardID);
    m_hasGrown = true;
    City& city = *entry.city;
    city.shard.updateID = present.updateID;
    make(city);
    city.publisher.begin(city.shard, present.now);
    return city;
}

/// When an update of the past was published.
DateTime Cities::timeOf(int64_t updateID) const
{
    constexpr int64_t secondsOfTick = 10;
    return present.now.plusSeconds((updateID - present.updateID) * secondsOfTick);
}

int64_t Cities::dayOf(int64_t updateID) const
{
    constexpr int64_t secondsOfDay = 86'400;
    return timeOf(updateID).toUnixSeconds() / secondsOfDay;
}

void Cities::endCards(Shard& shard)
{
    const auto end = [&](int64_t userID, Cards card) {
        if (userID > 0) cardEnds(shard.ShardID, userID, card, timeOf(shard.updateID));
    };
    for (int slot = 1; slot <= ShardLayout::numPlayerSlots; ++slot)
        for (const ShardInPlayCard& card : removeExpiredCards(*shard.getShardResourcePtr(slot), shard.gameTick()))
            end(card.userID, card.cardType);
    for (const CityInPlayCard& card : updateCityInPlayCards(shard))
        if (const auto slot = shard.getShardResourcePtr(shard.findForum(card.playerID)))
            end(slot->SR8_UserID(), card.cardType);
}

/// Who builds in a town, and whose goods pay, follows from its own image.
void Cities::tellOwner(Shard& place) const
{
    if (!ShardIdentifier::isPlayerShard(place.ShardID)) place.variables().set_OwnerShardID(ownerOf(place.ShardID));
}

/// Ten seconds pass in a city.
void Cities::advance(City& city)
{
    Shard& shard = city.shard;
    tellOwner(shard);
    shard.variables().set_VAR8_DowntimeStart(present.breakStart);
    shard.variables().set_VAR8_DowntimeEnd(present.breakEnd);
    if (dayOf(shard.updateID) < dayOf(shard.updateID + 1)) beginDay(shard);
    ++shard.updateID;
    endCards(shard);
    city.life.advance(shard, *m_searches, present.currentEpoch);
    for (const DockDeparture& ship : manageDockExports(shard)) shipSails(shard.ShardID, ship);
}

void Cities::catchUp(City& city)
{
    Shard& shard = city.shard;
    // Whoever kept looking while the world stood still goes on from the last update that he has.
    if (present.updateID - shard.updateID <= longestPause) {
        while (shard.updateID < present.updateID) {
            advance(city);
            city.publisher.publish(shard, timeOf(shard.updateID));
        }
        return;
    }
    const int64_t from = std::max(shard.updateID, present.updateID - longestAbsence);
    if (dayOf(shard.updateID) < dayOf(from)) beginDay(shard);
    for (shard.updateID = from; shard.updateID < present.updateID;) advance(city);
    city.publisher.begin(shard, present.now);
}

void Cities::tick(const std::function<void()>& happen)
{
    std::vector<int64_t> inStep;
    for (auto& [shardID, entry] : m_awake) {
        City& city = *entry.city;
        if (city.shard.updateID >= present.updateID) continue;  // it has woken up in this tick
        if (city.shard.updateID < present.updateID - 1) {
            catchUp(city);
            continue;
        }
        advance(city);
        inStep.push_back(shardID);
    }
    happen();
    for (const int64_t shardID : inStep) {
        City& city = *m_awake.at(shardID).city;
        city.publisher.publish(city.shard, present.now);
        m_touched.erase(shardID);
    }
    m_hasGrown = true;
    saveChanges();  // also of those that have woken up meanwhile: they may rest at once
}

void Cities::letRest()
{
    if (!std::exchange(m_hasGrown, false)) return;
    std::vector<std::pair<int64_t, int64_t>> idle;  // when each was last asked for
    for (const auto& [shardID, entry] : m_awake)
        if (!isInhabited(entry.city->shard)) idle.emplace_back(entry.askedAt, shardID);
    std::ranges::sort(idle, std::greater());
    for (size_t i = 0; i < idle.size(); ++i) {
        const auto [askedAt, shardID] = idle[i];
        if (i < mostAwakeWithoutNeed && askedAt > present.updateID - ticksBeforeRest) continue;
        m_awake.at(shardID).city->publisher.clearUpdates(shardID);
        m_awake.erase(shardID);
    }
}

void Cities::saveChanges()
{
    for (const int64_t shardID : m_touched) {
        Entry& entry = m_awake.at(shardID);
        entry.city->publisher.keep(entry.city->shard);
    }
    m_touched.clear();
    letRest();
}

void Cities::undoChanges()
{
    for (const int64_t shardID : m_touched) {
        City& city = *m_awake.at(shardID).city;
        if (city.publisher.isKept(city.shard)) city.publisher.undo(city.shard);
        else m_awake.erase(shardID);  // the refused call had founded it, or woken it up
    }
    m_touched.clear();
}

void Cities::forget()
{
    m_touched.clear();
    m_awake.clear();
    m_unreadable.clear();
}
