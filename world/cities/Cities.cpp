#include "world/cities/Cities.h"

#include "base/Check.h"
#include "base/Log.h"
#include "model/actions/NewHome.h"
#include "model/city/CityCards.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "world/maker/CityMaker.h"
#include "world/storage/StoredForm.h"

#include <charconv>

namespace {

constexpr int64_t kLongestAbsence = 8 * GameSettings::kCyclesPerHour;  // after eight hours all that fills is full
constexpr int64_t kLongestPause = 12;         // cycles: who is further behind loads the whole city
constexpr int64_t kTicksBetweenLooks = 6;     // whoever looks at a city fetches each of its updates
constexpr size_t kMostAwakeWithoutNeed = 30;  // more than a megabyte each
constexpr int64_t kLongestStep = 60;   // cycles that a resting city lives through at once, when it is so far behind
constexpr int64_t kAwaitedStep = 180;  // the same, when somebody waits for it

/// Worlds of earlier programs have grown buildings that nobody was said to have opened.
void openWhatHasGrown(Shard& shard)
{
    for (int id = 1; id < shard.buildingScanEnd(); ++id) {
        Building building = *shard.getBuildingPtr(id);
        if (building.exists() && isBuildingDonationUpgradeable(building.Type()) && building.buildingUpgradeRank() > 0)
            building.set_B1_Unlocked(1);
    }
}

/// They had laid out Rome for sixteen, too. Where somebody lives nothing is changed.
void halveRome(Shard& shard)
{
    if (countPlots(shard.ShardID) == ShardLayout::kNumPlayerSlots || !ShardIdentifier::isPlayerShard(shard.ShardID))
        return;
    const IPoint forum = forumTile(shard.ShardID, 1);
    if (shard.getAllActiveShardResources().empty() && !shard.tile(forum.x + 1, forum.y + 1).isRoad()) makeCity(shard);
}

/// Nobody was away for longer because the world rested, nobody is put out or has to win any sooner, and cards work on.
void putOff(Shard& shard, int64_t seconds)
{
    if (seconds == 0) return;
    for (int section = 0; section < ShardVariables::CITY_CARDS_NUM_TYPES; ++section)
        if (auto running = getCityInPlayCard(shard, CardCityCentreSections(section), 0)) {
            running->endTick += seconds * 1'000;
            setCityInPlayCard(shard, CardCityCentreSections(section), 0, running);
        }
    for (int slot = 1; slot <= ShardLayout::kNumPlayerSlots; ++slot) {
        ShardResources resident = *shard.getShardResourcePtr(slot);
        for (const ShardInPlayCard& card : getShardInPlayCards(resident))
            resident.card(card.slot)->set_SR5_CardStart(card.startTick + seconds * 1'000);
        if (const int64_t last = resident.SR5_LastActivityTime(); last > 0)
            resident.set_SR5_LastActivityTime(last + seconds * 1'000);
        if (const int64_t end = resident.SR5_EvictionTimer(); end > 0)
            resident.set_SR5_EvictionTimer(end + seconds * 1'000);
        if (const int64_t end = resident.SR5_Under_Attack_Timeout(); end > 0)
            resident.set_SR5_Under_Attack_Timeout(end + seconds * 1'000);
        if (const int64_t end = resident.SR5_Under_Attack_Attackable_Timeout(); end > 0)
            resident.set_SR5_Under_Attack_Attackable_Timeout(end + seconds * 1'000);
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
        ShardPublisher::makeTables(database);
        for (Database::Rows rows = database.rows("SELECT shardID FROM cities WHERE outline IS NULL"); rows.next();)
            if (isHere(rows.number(0))) withoutOutline.push_back(rows.number(0));
    }
    database.run("CREATE INDEX IF NOT EXISTS citiesByUpdate ON cities (updateID, shardID)");
    for (const int64_t shardID : withoutOutline)
        if (const auto city = place(shardID); city->publisher.restore(city->shard)) city->publisher.keep(city->shard);
}

bool Cities::isHere(int64_t shardID) const
{
    const auto [first, end] = m_plan.places();
    return shardID >= first && shardID < end;
}

std::unique_ptr<City> Cities::place(int64_t shardID)
{
    return std::make_unique<City>(m_database, m_outlines, shardID,
                                  std::max(1, m_map.getProvinceLevel(int32_t(shardID))));
}

const City* Cities::read(int64_t shardID)
{
    if (m_unreadable.contains(shardID)) return nullptr;
    if (!m_awake.contains(shardID)) restore(shardID, present.updateID);
    const auto found = m_awake.find(shardID);
    if (found == m_awake.end()) return nullptr;
    City& city = *found->second.city;
    if (m_isTicking && city.shard.updateID == present.updateID - 1) {
        advance(city);
        m_inStep.push_back(shardID);
    }
    if (city.shard.updateID < present.updateID) {
        catchUp(city, present.updateID);
        m_touched.insert(shardID);  // a refusal takes back what was published, too
    }
    found->second.askedAt = present.updateID;
    return &city;
}

/// Wakes a city that rests, and lets it live on.
void Cities::restore(int64_t shardID, int64_t until)
{
    if (!isFounded(shardID)) return;
    auto city = place(shardID);
    if (!city->publisher.restore(city->shard)) {
        logError("City " + std::to_string(shardID) + " can't be read. It stays as it is, and closed.");
        m_unreadable.insert(shardID);
        return;
    }
    openWhatHasGrown(city->shard);
    halveRome(city->shard);
    if (ShardIdentifier::isResourceShard(shardID) && !findColony(city->shard)) buildColony(city->shard);
    if (city->shard.updateID < until) catchUp(*city, until);
    const auto awake = m_awake.emplace(shardID, Entry{std::move(city)}).first;
    m_touched.insert(shardID);
    m_hasGrown = true;
    wakes(awake->second.city->shard);
}

City* Cities::find(int64_t shardID)
{
    City* city = const_cast<City*>(read(shardID));
    if (city) {
        m_touched.insert(shardID);
        tellOwner(city->shard);
    }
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

std::map<int64_t, CityOutline> Cities::takeOutlines()
{
    const auto [first, end] = m_plan.places();
    if (!std::exchange(m_hasOutlines, true))
        for (Database::Rows rows =
                 m_database.rows("SELECT shardID, outline FROM cities WHERE shardID >= ? AND shardID < ?", first, end);
             rows.next();)
            if (CityOutline outline; readStored(rows.text(1), outline)) m_outlines[rows.number(0)] = std::move(outline);
    return std::exchange(m_outlines, {});
}

City& Cities::found(int64_t shardID, const std::function<void(City&)>& make)
{
    CHECK(!isFounded(shardID));
    Entry& entry = m_awake[shardID];
    entry = {place(shardID), present.updateID};
    entry.city->publisher.rested = present.rested;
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
    return present.now + (updateID - present.updateID) * GameSettings::fullSimCyclePeriod * 1ms;
}

int64_t Cities::dayOf(int64_t updateID) const { return (timeOf(updateID) - DateTime::fromUnixSeconds(0)) / 24h; }

void Cities::endCards(Shard& shard)
{
    const auto end = [&](int64_t userID, Cards card) {
        if (userID > 0) cardEnds(shard.ShardID, userID, card, timeOf(shard.updateID));
    };
    for (int slot = 1; slot <= ShardLayout::kNumPlayerSlots; ++slot)
        for (const ShardInPlayCard& card : removeExpiredCards(*shard.getShardResourcePtr(slot), shard.gameTick()))
            end(card.userID, card.cardType);
    const auto ended = updateCityInPlayCards(shard);
    const City* owner =
        ended.empty() || ShardIdentifier::isPlayerShard(shard.ShardID) ? nullptr : read(ownerOf(shard.ShardID));
    const Shard& home = owner ? owner->shard : shard;  // where those who play cards in a town have their places
    for (const CityInPlayCard& card : ended)
        if (const auto slot = home.getShardResourcePtr(home.findForum(card.playerID)))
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
    putOff(shard, present.rested - std::exchange(city.publisher.rested, present.rested));
    if (dayOf(shard.updateID) < dayOf(shard.updateID + 1)) beginDay(shard);
    ++shard.updateID;
    endCards(shard);
    city.life.advance(shard, *m_searches, present.currentEpoch);
    for (const DockDeparture& ship : manageDockExports(shard)) shipSails(shard, ship);
}

void Cities::catchUp(City& city, int64_t until)
{
    Shard& shard = city.shard;
    // Whoever kept looking while the world stood still goes on from the last update that he has.
    if (until - shard.updateID <= kLongestPause) {
        while (shard.updateID < until) {
            advance(city);
            city.publisher.publish(shard, timeOf(shard.updateID));
        }
        return;
    }
    const int64_t from = std::max(shard.updateID, present.updateID - kLongestAbsence);
    if (dayOf(shard.updateID) < dayOf(from)) beginDay(shard);
    for (shard.updateID = from; shard.updateID < until;) advance(city);
    city.publisher.begin(shard, timeOf(until));
}

void Cities::tick(const std::function<void()>& happen)
{
    m_isTicking = true;
    happen();
    m_isTicking = false;
    for (const int64_t shardID : std::exchange(m_inStep, {})) {
        City& city = *m_awake.at(shardID).city;
        city.publisher.publish(city.shard, present.now);
        m_touched.erase(shardID);
    }
    m_hasGrown = true;
    saveChanges();  // also of those that have woken up meanwhile: they may rest at once
}

Cities::Behind Cities::liveOn(bool alsoResting)
{
    for (auto& [shardID, entry] : m_awake)
        if (entry.city->shard.updateID < present.updateID) {
            catchUp(*entry.city, present.updateID);
            return Behind::Awake;
        }
    if (!alsoResting) return Behind::None;
    const auto [first, end] = m_plan.places();
    int64_t shardID = -1, updateID = 0;
    for (Database::Rows rows = m_database.rows("SELECT shardID, updateID FROM cities WHERE updateID < ? AND shardID >= "
                                               "? AND shardID < ? ORDER BY shardID != ?, updateID",
                                               present.updateID - kLongestStep, first, end, awaited);
         shardID < 0 && rows.next();)
        if (!m_unreadable.contains(rows.number(0))) {
            shardID = rows.number(0);
            updateID = rows.number(1);
        }
    if (shardID < 0) return Behind::None;
    const int64_t from = std::max(updateID, present.updateID - kLongestAbsence);
    restore(shardID, shardID == awaited ? std::min(from + kAwaitedStep, present.updateID) : from + kLongestStep);
    if (m_awake.contains(shardID)) rest(shardID);
    return shardID == awaited ? Behind::Awake : Behind::Resting;
}

bool Cities::isBehind(int64_t shardID)
{
    return !m_awake.contains(shardID) && !m_unreadable.contains(shardID) &&
           m_database
               .rows("SELECT 1 FROM cities WHERE shardID = ? AND updateID < ?", shardID,
                     present.updateID - kLongestStep)
               .next();
}

void Cities::letRest()
{
    if (!std::exchange(m_hasGrown, false)) return;
    std::vector<std::pair<int64_t, int64_t>> idle;  // when each was last asked for
    for (const auto& [shardID, entry] : m_awake)
        if (entry.askedAt <= present.updateID - kTicksBetweenLooks) idle.emplace_back(entry.askedAt, shardID);
    std::ranges::sort(idle, std::greater());
    for (size_t i = kMostAwakeWithoutNeed; i < idle.size(); ++i) rest(idle[i].second);
}

void Cities::letRestAfter(const std::function<void()>& look)
{
    std::set<int64_t> awake;
    for (const auto& [shardID, entry] : m_awake) awake.insert(shardID);
    look();
    std::vector<int64_t> woken;
    for (const auto& [shardID, entry] : m_awake)
        if (!awake.contains(shardID)) woken.push_back(shardID);
    for (const int64_t shardID : woken) rest(shardID);
}

void Cities::rest(int64_t shardID)
{
    City& city = *m_awake.at(shardID).city;
    city.publisher.keep(city.shard);
    city.publisher.clearOldUpdates(city.shard);
    m_awake.erase(shardID);
    m_touched.erase(shardID);
}

void Cities::saveChanges()
{
    for (const int64_t shardID : m_touched) {
        Entry& entry = m_awake.at(shardID);
        entry.city->publisher.keep(entry.city->shard);
    }
    m_touched.clear();
    if (!m_isTicking) letRest();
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
    m_isTicking = false;
    m_inStep.clear();
    m_hasOutlines = false;
    m_outlines.clear();
}
