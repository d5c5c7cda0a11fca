#include "world/cities/Cities.h"

#include "base/Check.h"
#include "base/Find.h"
#include "base/Futures.h"
#include "base/Log.h"
#include "base/Texts.h"
#include "base/ValueAt.h"
#include "model/city/CityCards.h"
#include "model/city/Docks.h"
#include "model/city/LongPause.h"
#include "model/city/Towns.h"
#include "model/rules/Buildings.h"
#include "model/rules/GameSettings.h"
#include "model/rules/ShardIdentifier.h"
#include "model/shard/PlayerSlots.h"
#include "world/maker/CityMaker.h"
#include "world/storage/StoredForm.h"

#include <thread>

namespace {

constexpr int64_t kMaxSimulatedInARow = 8 * GameSettings::kCyclesPerHour;  // enough to fill producers and houses
constexpr int64_t kMaxWatchedPause = 12;  // cycles: clients further behind load the whole city anew
constexpr int64_t kCyclesUntilIdle = 6;   // cycles: a city that isn't asked for in this time may rest
constexpr size_t kMaxIdleAwake = 30;      // awake cities that no player watches, each over a megabyte
constexpr size_t kMaxRestedAtOnce = 4;    // each is written whole, which delays all calls
constexpr int64_t kMaxCyclesBehind = 60;  // cycles: resting cities further behind are simulated

/// Returns how many threads may work beside the main thread.
size_t countSpareCores() { return std::max(2u, std::thread::hardware_concurrency()) - 1; }

/// Earlier versions upgraded buildings without marking them as unlocked.
void unlockUpgradedBuildings(Shard& shard)
{
    for (Building building : shard.buildings())
        if (isBuildingDonationUpgradeable(building.Type()) && building.buildingUpgradeRank() > 0)
            building.set_B1_Unlocked(1);
}

/// Earlier versions divided Rome into sixteen suburbs instead of eight. An uninhabited Rome is made anew.
void rebuildEmptyRome(Shard& shard)
{
    if (!ShardIdentifier::isRome(shard.ShardID) || !shard.getAllActiveShardResources().empty()) return;
    // In today's Rome the main road crosses the middle of each forum's ground.
    if (!shard.tile(forumCentre(shard.ShardID, /*plot=*/1)).isRoad()) makeCity(shard);
}

/// Postpones the ends of all cards: they were bought by the hour.
void postponeCards(Shard& shard, std::chrono::seconds time)
{
    for (const CardCityCentreSections section : allCardSections())
        if (auto card = getCityInPlayCard(shard, section)) {
            card->endTick += time / 1ms;
            setCityInPlayCard(shard, section, kInEffect, card);
        }
    for (ShardResources resident : shard.getAllActiveShardResources())
        for (const ShardInPlayCard& card : getShardInPlayCards(resident))
            resident.card(card.slot)->set_SR5_CardStart(card.startTick + time / 1ms);
}

/// Postpones the other deadlines of a city or town: the ends of attacks, the waking of stone circles, and the time in
/// which imports are left to the players. `postpone` takes and returns a game time. The ends of evictions and the
/// residents' activity follow their records, see Cities::onWake.
void postponeDeadlines(Shard& shard, const std::function<int64_t(int64_t)>& postpone)
{
    postponeImports(shard, postpone);
    ShardVariables variables = shard.variables();
    variables.set_VAR5_GreaterStoneCircleActivationTime(postpone(variables.VAR5_GreaterStoneCircleActivationTime()));
    for (ShardResources resident : shard.getAllActiveShardResources()) {
        resident.set_SR5_Under_Attack_Timeout(postpone(resident.SR5_Under_Attack_Timeout()));
        resident.set_SR5_Under_Attack_Attackable_Timeout(postpone(resident.SR5_Under_Attack_Attackable_Timeout()));
        resident.set_SR5_Under_Attack_Cooldown(postpone(resident.SR5_Under_Attack_Cooldown()));
    }
}

}

Cities::Cities(Database& database, const MapDefinition& map, const WorldPlan& plan)
    : m_database(database),
      m_map(map),
      m_plan(plan),
      m_searchMemory(std::make_unique<LayerData>())
{
    ShardPublisher::makeTables(database);
    database.run("CREATE INDEX IF NOT EXISTS citiesByUpdate ON cities (updateID, shardID)");
    for (const int64_t shardID : database.numbers("SELECT shardID FROM cities WHERE outline IS NULL")) {
        const auto city = isOfThisWorld(shardID) ? createCity(shardID) : nullptr;  // of an earlier version
        if (city && city->publisher.restore(city->shard)) city->publisher.save(city->shard);
    }
}

bool Cities::isOfThisWorld(int64_t shardID) const
{
    const auto [first, end] = m_plan.placeIDs();
    return shardID >= first && shardID < end;
}

std::unique_ptr<City> Cities::createCity(int64_t shardID)
{
    return std::make_unique<City>(m_database, m_outlines, shardID, m_map.levelOf(shardID));
}

const City* Cities::read(int64_t shardID)
{
    if (m_unreadable.contains(shardID)) return nullptr;
    if (!m_awake.contains(shardID) && isFounded(shardID)) {
        onNeeded(shardID);  // may throw NotReady; the request is then repeated when the city is ready
        wake(shardID);
    }
    auto* found = findIn(m_awake, shardID);
    if (!found) return nullptr;
    City& city = *found->city;
    // During a tick a city's update is published after the events, as these may still change the city.
    if (m_isTicking && city.shard.updateID == present.updateID - 1) {
        advance(city);
        m_unpublished.push_back(shardID);
    }
    if (city.shard.updateID < present.updateID) {
        catchUp(city);
        // A refusal of the present call removes the city's new updates from the database. undoChanges() then has to
        // restore the city, too, and it restores only touched ones.
        m_touched.insert(shardID);
    }
    found->lastRequest = present.updateID;
    return &city;
}

/// Reads a resting city from the database. Returns nullptr when it can't be read.
std::unique_ptr<City> Cities::load(int64_t shardID)
{
    auto city = createCity(shardID);
    if (!city->publisher.restore(city->shard)) {
        logError("City " + std::to_string(shardID) + " can't be read. It stays as it is, and closed.");
        m_unreadable.insert(shardID);
        return nullptr;
    }
    unlockUpgradedBuildings(city->shard);
    rebuildEmptyRome(city->shard);
    if (ShardIdentifier::isResourceShard(shardID) && !findColony(city->shard)) buildColony(city->shard);
    return city;
}

void Cities::addAwake(std::unique_ptr<City> city)
{
    const int64_t shardID = city->shard.ShardID;
    const auto awake = m_awake.emplace(shardID, Entry{std::move(city)}).first;
    m_touched.insert(shardID);
    m_mayHaveIdle = true;
    onWake(awake->second.city->shard);
}

/// Wakes a resting city and simulates it up to the present.
void Cities::wake(int64_t shardID)
{
    const auto simulation = std::ranges::find(m_simulations, shardID, &Simulation::shardID);
    if (simulation != m_simulations.end()) return endSimulation(simulation);
    auto city = load(shardID);
    if (!city) return;
    if (city->shard.updateID < present.updateID) catchUp(*city);
    addAwake(std::move(city));
}

City* Cities::find(int64_t shardID)
{
    City* city = const_cast<City*>(read(shardID));
    if (city) {
        m_touched.insert(shardID);
        writeOwner(city->shard);
    }
    return city;
}

void Cities::keepAwake(std::string_view filePath)
{
    // In the path of a city's file the city's ID stands between two underscores.
    const auto shardID = numberIn<int64_t>(valueAt(split(filePath, '_'), 1));
    if (auto* found = findIn(m_awake, shardID.value_or(0))) found->lastRequest = present.updateID;
}

bool Cities::isFounded(int64_t shardID)
{
    return m_awake.contains(shardID) ||
           (isOfThisWorld(shardID) && m_database.rows("SELECT 1 FROM cities WHERE shardID = ?", shardID).next());
}

std::map<int64_t, CityOutline> Cities::takeOutlines()
{
    const auto [first, end] = m_plan.placeIDs();
    if (!m_hasOutlines)
        for (Database::Rows rows =
                 m_database.rows("SELECT shardID, outline FROM cities WHERE shardID >= ? AND shardID < ?", first, end);
             rows.next();)
            if (CityOutline outline; readStored(rows.text(1), outline)) m_outlines[rows.number(0)] = std::move(outline);
    m_hasOutlines = true;
    return std::exchange(m_outlines, {});
}

std::unique_ptr<City> Cities::makeLand(std::unique_ptr<City> city, Maker make)
{
    make(city->shard);
    city->publisher.prepareBase(city->shard);
    return city;
}

bool Cities::prepareLand(int64_t shardID, Maker make)
{
    if (auto* begun = findIn(m_lands, shardID)) {
        begun->lastRequest = present.updateID;
        return isReady(begun->city);
    }
    if (m_lands.size() < countSpareCores())
        m_lands[shardID] = {std::async(std::launch::async, makeLand, createCity(shardID), make), present.updateID};
    return false;
}

/// Drops finished land that is no longer asked for, as its visitor has disconnected.
void Cities::dropUnusedLand()
{
    std::erase_if(m_lands, [this](const auto& entry) {
        const Land& land = entry.second;
        return land.lastRequest < present.updateID - 1 && isReady(land.city);
    });
}

City& Cities::found(int64_t shardID, Maker make, const std::function<void(City&)>& settle)
{
    CHECK(!isFounded(shardID));
    auto land = m_lands.extract(shardID);
    Entry& entry = m_awake[shardID];
    entry = {land.empty() ? makeLand(createCity(shardID), make) : land.mapped().city.get(), present.updateID};
    entry.city->publisher.countedAbsence = present.totalAbsence;
    m_touched.insert(shardID);
    m_mayHaveIdle = true;
    City& city = *entry.city;
    city.shard.updateID = present.updateID;
    settle(city);
    city.publisher.publishWhole(city.shard, present.now);
    return city;
}

DateTime Cities::Present::timeOf(int64_t ofUpdate) const { return timeOfTick(GameSettings::tickOfUpdate(ofUpdate)); }

DateTime Cities::Present::timeOfTick(int64_t tick) const
{
    return now + (tick - GameSettings::tickOfUpdate(updateID)) * 1ms;
}

int64_t Cities::Present::tickOf(DateTime time) const
{
    return GameSettings::tickOfUpdate(updateID) + (time - now) / 1ms;
}

int64_t Cities::Present::dayOf(int64_t ofUpdate) const { return timeOf(ofUpdate).day(); }

/// Postpones a city's deadlines by the absences of the server since a time up to which the city was simulated.
void Cities::countAbsences(City& city, const Present& present, DateTime since)
{
    const std::chrono::seconds time = present.totalAbsence - city.publisher.countedAbsence;
    if (time == 0s) return;
    city.publisher.countedAbsence = present.totalAbsence;
    postponeCards(city.shard, time);
    postponeDeadlines(city.shard, [&](int64_t deadline) {
        if (deadline == 0) return deadline;  // none
        return present.tickOf(postpone(present.timeOfTick(deadline), present.absences, since));
    });
}

void Cities::endCards(Shard& shard, const Present& present, Effects& effects)
{
    const auto reportEnd = [&](int64_t userID, Cards card) {
        if (userID > 0)
            effects.push_back([=, shardID = shard.ShardID, time = present.timeOf(shard.updateID)](Cities& cities) {
                cities.onCardEnd(shardID, userID, card, time);
            });
    };
    for (int slot = 1; slot <= ShardLayout::kNumPlayerSlots; ++slot)
        for (const ShardInPlayCard& card : removeExpiredCards(*shard.getShardResourcePtr(slot), shard.gameTick()))
            reportEnd(card.userID, card.cardType);
    for (const CityInPlayCard& card : updateCityInPlayCards(shard))
        effects.push_back([=, &shard, time = present.timeOf(shard.updateID)](Cities& cities) {
            // Players who have played a card in a town have their slots in the city that owns the town.
            const bool isCity = ShardIdentifier::isPlayerShard(shard.ShardID);
            const City* owner = isCity ? nullptr : cities.read(cities.ownerOf(shard.ShardID));
            const Shard& home = owner ? owner->shard : shard;
            const auto slot = home.getPlayerSlot(card.playerID);
            if (slot && slot->isUsed()) cities.onCardEnd(shard.ShardID, slot->SR8_UserID(), card.cardType, time);
        });
}

/// Writes the owner into a town's image, as the simulation of the town depends on it.
void Cities::writeOwner(Shard& shard) const
{
    if (!ShardIdentifier::isPlayerShard(shard.ShardID)) shard.variables().set_OwnerShardID(ownerOf(shard.ShardID));
}

/// Simulates one cycle. The result depends only on the city's image and the arguments, so that cities can be simulated
/// in threads.
void Cities::advance(City& city, const Present& present, LayerData& searchMemory, Effects& effects)
{
    Shard& shard = city.shard;
    shard.variables().set_VAR8_DowntimeStart(present.downtimeStart);
    shard.variables().set_VAR8_DowntimeEnd(present.downtimeEnd);
    countAbsences(city, present, present.timeOf(shard.updateID));
    if (present.dayOf(shard.updateID) < present.dayOf(shard.updateID + 1)) beginDay(shard);
    ++shard.updateID;
    endCards(shard, present, effects);
    city.life.advance(shard, searchMemory, present.currentEpoch);
    for (const DockDeparture& ship : manageDockExports(shard))
        effects.push_back([&shard, ship](Cities& cities) { cities.onShipDeparture(shard, ship); });
}

void Cities::advance(City& city)
{
    Effects effects;
    writeOwner(city.shard);
    advance(city, present, *m_searchMemory, effects);
    for (const auto& effect : effects) effect(*this);
}

/// Makes up for all missed cycles. Only the last ones are simulated one by one.
void Cities::simulateMissed(City& city, const Present& present, LayerData& searchMemory, Effects& effects)
{
    Shard& shard = city.shard;
    const DateTime simulatedUntil = present.timeOf(shard.updateID);
    const int64_t endOfSkipped = std::max(shard.updateID, present.updateID - kMaxSimulatedInARow);
    // However many midnights were missed, only one new day begins. If a midnight is simulated, advance() begins it.
    const bool isMidnightSkipped = present.dayOf(shard.updateID) < present.dayOf(endOfSkipped);
    const bool isMidnightSimulated = present.dayOf(endOfSkipped) < present.dayOf(present.updateID);
    if (isMidnightSkipped && !isMidnightSimulated) beginDay(shard);
    if (endOfSkipped > shard.updateID) skipCycles(shard, endOfSkipped - shard.updateID, present.currentEpoch);
    countAbsences(city, present, simulatedUntil);
    while (shard.updateID < present.updateID) advance(city, present, searchMemory, effects);
}

void Cities::catchUp(City& city)
{
    Shard& shard = city.shard;
    // Clients that kept watching during a short pause continue from their last update, so each update is published.
    if (present.updateID - shard.updateID <= kMaxWatchedPause) {
        while (shard.updateID < present.updateID) {
            advance(city);
            city.publisher.publish(shard, present.timeOf(shard.updateID));
        }
        return;
    }
    Effects effects;
    writeOwner(shard);
    const bool wasAbsent = city.publisher.countedAbsence != present.totalAbsence;
    simulateMissed(city, present, *m_searchMemory, effects);
    for (const auto& effect : effects) effect(*this);
    if (wasAbsent && m_awake.contains(shard.ShardID)) onWake(shard);
    city.publisher.publishWhole(shard, present.now);
}

void Cities::tick(const std::function<void()>& runEvents)
{
    m_isTicking = true;
    runEvents();
    m_isTicking = false;
    for (const int64_t shardID : std::exchange(m_unpublished, {})) {
        City& city = *m_awake.at(shardID).city;
        city.publisher.publish(city.shard, present.now);
        m_touched.erase(shardID);  // publish() has saved it
    }
    dropUnusedLand();
    m_mayHaveIdle = true;
    saveChanges();  // also lets idle cities rest
}

Cities::Behind Cities::catchUpNext(bool alsoResting)
{
    for (auto& [shardID, entry] : m_awake)
        if (entry.city->shard.updateID < present.updateID) {
            catchUp(*entry.city);
            return Behind::Ready;  // others may be behind, too
        }
    if (!alsoResting) return Behind::None;
    // Threads are awaited in the order of their start, so that the result is the same on every machine.
    const auto first = m_simulations.begin();
    if (first != m_simulations.end() && isReady(first->end)) {
        const int64_t shardID = first->shardID();
        endSimulation(first);
        rest(shardID);
        return Behind::Ready;
    }
    const size_t maxSimulations = awaited.empty() ? 1 : countSpareCores();
    const int64_t next = m_simulations.size() < maxSimulations ? findNextBehind() : 0;
    if (next) startSimulation(next);
    if (m_simulations.empty()) return Behind::None;
    if (awaited.empty()) return Behind::Resting;  // no player waits for them
    return next ? Behind::Ready : Behind::InThreads;
}

/// Returns the next resting city that is too far behind; 0 = none.
int64_t Cities::findNextBehind()
{
    const auto canStart = [this](int64_t shardID) {
        return !m_unreadable.contains(shardID) && !contains(m_simulations, shardID, &Simulation::shardID);
    };
    for (const int64_t shardID : awaited)
        if (canStart(shardID) && isBehind(shardID)) return shardID;
    if (!awaited.empty()) return 0;
    if (canStart(nextToSimulate) && isBehind(nextToSimulate)) return nextToSimulate;
    const auto [first, end] = m_plan.placeIDs();
    for (Database::Rows rows =
             m_database.rows("SELECT shardID FROM cities WHERE updateID < ? AND shardID >= ? AND shardID < ?"
                             " ORDER BY updateID, shardID",
                             present.updateID - kMaxCyclesBehind, first, end);
         rows.next();)
        if (canStart(rows.number(0))) return rows.number(0);
    return 0;
}

/// Starts the simulation of a resting city in a thread of its own.
void Cities::startSimulation(int64_t shardID)
{
    auto city = load(shardID);
    if (!city) return;
    writeOwner(city->shard);
    Simulation& simulation = m_simulations.emplace_back(Simulation{std::move(city)});
    simulation.end = std::async(std::launch::async, [&simulation, present = present] {
        const auto searchMemory = std::make_unique<LayerData>();
        simulateMissed(*simulation.city, present, *searchMemory, simulation.effects);
        simulation.city->publisher.prepareBase(simulation.city->shard);
    });
}

/// Takes over a city from its thread, and waits for the thread if necessary. The city is awake afterwards.
void Cities::endSimulation(std::list<Simulation>::iterator simulation)
{
    simulation->end.wait();
    City& city = *simulation->city;
    const Effects effects = std::move(simulation->effects);
    city.publisher.publishWhole(city.shard, present.timeOf(city.shard.updateID));
    addAwake(std::move(simulation->city));
    m_simulations.erase(simulation);
    for (const auto& effect : effects) effect(*this);
}

bool Cities::isBehind(int64_t shardID)
{
    return !m_awake.contains(shardID) && !m_unreadable.contains(shardID) &&
           m_database
               .rows("SELECT 1 FROM cities WHERE shardID = ? AND updateID < ?", shardID,
                     present.updateID - kMaxCyclesBehind)
               .next();
}

void Cities::addAwaited(int64_t shardID) { addOnce(awaited, shardID); }

void Cities::restIdleCities()
{
    if (!m_mayHaveIdle) return;
    std::vector<std::pair<int64_t, int64_t>> idle;  // the update of the last request, and the city
    for (const auto& [shardID, entry] : m_awake)
        if (entry.lastRequest <= present.updateID - kCyclesUntilIdle) idle.emplace_back(entry.lastRequest, shardID);
    std::ranges::sort(idle, std::greater());  // the latest request first
    const size_t end = std::min(idle.size(), kMaxIdleAwake + kMaxRestedAtOnce);
    for (size_t i = kMaxIdleAwake; i < end; ++i) rest(idle[i].second);
    m_mayHaveIdle = end < idle.size();  // the others follow at the next call
}

void Cities::restCitiesWokenBy(const std::function<void()>& visit)
{
    std::set<int64_t> awake;
    for (const auto& [shardID, entry] : m_awake) awake.insert(shardID);
    visit();
    std::vector<int64_t> woken;
    for (const auto& [shardID, entry] : m_awake)
        if (!awake.contains(shardID)) woken.push_back(shardID);
    for (const int64_t shardID : woken) rest(shardID);
}

void Cities::rest(int64_t shardID)
{
    City& city = *m_awake.at(shardID).city;
    city.publisher.save(city.shard);
    city.publisher.clearOldUpdates(city.shard);
    m_awake.erase(shardID);
    m_touched.erase(shardID);
}

void Cities::saveChanges()
{
    for (const int64_t shardID : m_touched) {
        Entry& entry = m_awake.at(shardID);
        entry.city->publisher.save(entry.city->shard);
    }
    m_touched.clear();
    if (!m_isTicking) restIdleCities();
}

void Cities::undoChanges()
{
    for (const int64_t shardID : m_touched) {
        City& city = *m_awake.at(shardID).city;
        if (city.publisher.isSaved(city.shard)) city.publisher.restoreSaved(city.shard);
        else m_awake.erase(shardID);  // the refused call had founded or woken the city
    }
    m_touched.clear();
}

void Cities::dropCache()
{
    m_simulations.clear();
    m_touched.clear();
    m_awake.clear();
    m_unreadable.clear();
    m_isTicking = false;
    m_unpublished.clear();
    m_hasOutlines = false;
    m_outlines.clear();
}
