#include "world/World.h"

#include "base/Find.h"
#include "base/SetIfDifferent.h"
#include "battle/Battle.h"
#include "battle/forts/Forts.h"
#include "model/rules/Belongings.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/Explorers.h"
#include "model/rules/Legions.h"
#include "model/rules/Relocation.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/WorldSettings.h"
#include "world/CallTable.h"
#include "world/LongWork.h"
#include "world/ScheduledEvents.h"
#include "world/accounts/Secrets.h"
#include "world/calls/Groups.h"
#include "world/citizens/Alliances.h"
#include "world/citizens/Population.h"
#include "world/citizens/Senators.h"
#include "world/citizens/Turn.h"
#include "world/empire/EmpirePublisher.h"
#include "world/homes/Evictions.h"
#include "world/homes/Newcomers.h"
#include "world/news/CardReports.h"
#include "world/news/Readers.h"
#include "world/players/Guide.h"
#include "world/players/Progress.h"
#include "world/politics/Membership.h"
#include "world/trade/Supply.h"
#include "world/war/Battles.h"
#include "world/war/Legions.h"

#include <algorithm>

namespace {

constexpr int64_t kFirstUpdateID = 19;    // the first update that a client can start from
constexpr int64_t kMaxCyclesInARow = 12;  // a longer delay is an absence

constexpr auto kSessionLifetime = 48h;  // afterwards a player has to log in again
constexpr auto kEventLead = 5s;         // events may happen this early, as clients' clocks run on between two ticks

/// Returns the first city in which newcomers get a home: the home city of the island, or the main world's city that is
/// nearest to the island. Worlds that begin in outer provinces use any city there, and an empty map gets a single one.
int64_t findFirstCity(const MapDefinition& map, const WorldPlan& plan)
{
    if (plan.isIsland())
        if (const int64_t home = map.getShardIDFromXY(ShardIdentifier::makeXYID(map.feedInHome))) return home;
    std::vector<int64_t> cities;
    for (const MapDefinitionData& city : map.placesOf(ShardIdentifier::isPlayerShard)) {
        if (plan.firstProvinceLevel > kHomeland && city.provinceLevel == plan.firstProvinceLevel) return city.shardID;
        cities.push_back(city.shardID);
    }
    if (const int64_t city = map.findCloseShardToFeedIn(cities); city > 0) return city;
    constexpr int kX = 1000;  // any place will do on an empty map
    constexpr int kY = 1300;
    return ShardIdentifier::createIdentifier(plan.worldID, kX, kY, ShardType::PLAYER_LEVEL_1_MAINLAND, plan.system);
}

void addCalls(CallTable& calls, World& world)
{
    addSessionCalls(calls, world);
    addHomeCalls(calls, world);
    addBuildingCalls(calls, world);
    addTradeCalls(calls, world);
    addResearchCalls(calls, world);
    addLegionCalls(calls, world);
    addFortCalls(calls, world);
    addBattleCalls(calls, world);
    addReportCalls(calls, world);
    addTerritoryCalls(calls, world);
    addMessageCalls(calls, world);
    addAllianceCalls(calls, world);
    addCouncilCalls(calls, world);
    addSenateCalls(calls, world);
    addCardCalls(calls, world);
    addQuestCalls(calls, world);
}

/// Connects the cities with the rest of the world: its places, players and clock.
void connectCities(World& world)
{
    world.cities.onNeeded = [&world](int64_t shardID) {
        // Ends the request, which is repeated when the city is ready.
        if (world.worlds.canRepeatRequest()) throw NotReady{&world, shardID};
    };
    world.cities.ownerOf = [&world](int64_t shardID) { return world.places.ownerOf(shardID); };
    world.cities.onWake = [&world](Shard& city) {
        for (const ShardResources& slot : city.getResidents())
            if (const Citizen* resident = world.citizens.read(slot.SR8_UserID())) {
                showInCity(world, city, *resident);
                recordActivityInWokenCity(world, city, *resident);
                showEviction(world, city, *resident);
            }
        showLegionsIn(world, city);
        renewBattleLocksIn(world, city.ShardID);
    };
    world.cities.onCardEnd = [&world](int64_t shardID, int64_t userID, Cards card, DateTime time) {
        if (Citizen* owner = world.citizens.find(userID))
            reportCard(world, *owner, ReportTypes::Cards_Card_Expired, card, shardID, time);
    };
    world.cities.onShipDeparture = [&world](const Shard& city, const DockDeparture& ship) {
        sailToCapital(world, city, ship);
    };
}

/// Adds what is still missing in a new world, or in one that an earlier version has saved.
void addMissingParts(World& world)
{
    world.alliances.createHouses();
    removeDeletedMembers(world);
    const bool isNewWorld = world.markets.markets.empty();
    world.markets.createMarkets(world.map);
    if (isNewWorld) stockMarkets(world);
    if (world.plan.isIsland()) return;
    endGuidesOfSettlers(world);
    planRaids(world);
    populate(world);
    foundAlliances(world);
    openSenate(world);
}

}

World::World(std::unique_ptr<Worlds> ownWorlds, MapDefinition map, DateTime now)
    : World(*ownWorlds, WorldPlan(), std::move(map), now)
{
    m_ownWorlds = std::move(ownWorlds);
}

World::World(Worlds& worlds, WorldPlan worldPlan, MapDefinition empireMap, DateTime now)
    : m_now(now),
      worlds(worlds),
      plan(std::move(worldPlan)),
      map(std::move(empireMap)),
      accounts(worlds.accounts),
      citizens(database(), plan),
      cities(database(), map, plan),
      letters(database()),
      reports(database()),
      clock(*this, m_now),
      m_machineNow(now),
      m_updateID(kFirstUpdateID),
      m_storedRecords(database(), plan.worldID),
      m_firstShardID(findFirstCity(map, plan)),
      m_calls(std::make_unique<CallTable>(*this))
{
    addCalls(*m_calls, *this);
    worlds.join(*this);
    database().run("CREATE TABLE IF NOT EXISTS worlds (worldID INTEGER PRIMARY KEY, now INTEGER, machineNow INTEGER,"
                   " updateID INTEGER)");
    if (Database::Rows savedTimes =
            database().rows("SELECT now, machineNow, updateID FROM worlds WHERE worldID = ?", plan.worldID);
        savedTimes.next()) {
        m_now = savedTimes.time(0);
        m_machineNow = savedTimes.time(1);
        m_updateID = savedTimes.number(2);
    }
    m_storedRecords.keep<PlaceLists>("places", places, &PlaceLists::places);
    m_storedRecords.keep("alliances", alliances, &Alliances::alliances);
    m_storedRecords.keep("senate", senate);
    m_storedRecords.keep("tribute", tribute);
    m_storedRecords.keep("markets", markets);
    m_storedRecords.keep("ships", ships);
    m_storedRecords.keep("others", simulatedCitizens);
    m_storedRecords.keep("barbarians", barbarians);
    m_storedRecords.keep("calendar", clock.calendar);
    m_storedRecords.keep("chance", chance);
    if (!database().failure().empty()) return;
    if (chance.drawn == 0) chance.drawn = m_now.toUnixSeconds();  // a seed, so that worlds differ
    if (clock.calendar.startDate == DateTime()) {                 // a new world, or one of a version without epochs
        const int64_t age = m_updateID - kFirstUpdateID;
        clock.begin(m_now - age * kCycle);
    }
    addScheduledEvents(clock);
    updatePresent();
    connectCities(*this);
    citizens.onChange = [this](const Citizen& citizen) { clock.reschedule(citizen); };
    write([&] {
        addMissingParts(*this);
        citizens.forEach([this](const Citizen& citizen) { clock.reschedule(citizen); });  // for new kinds of events
        if (tribute.nextReset == DateTime()) {
            restockTributeHall(*this);
            updateSettings();
        }
        visit(m_firstShardID);  // founds the city in a new world
        publishEmpire(*this);
        saveClock();
    });
}

City* World::visit(int64_t shardID)
{
    if (City* city = cities.find(shardID)) return city;
    const bool isPlace = shardID > 0 && (map.hasShard(shardID) || shardID == m_firstShardID);
    // A city that exists but can't be read isn't replaced by a new one.
    return isPlace && !cities.isFounded(shardID) ? foundCity(*this, shardID) : nullptr;
}

void World::bringUpToDate(Citizen& citizen)
{
    if (isPerson(citizen)) recordActivity(*this, citizen);
    updateEpoch(*this, citizen);
    if (!hasEnded()) clock.run(citizen, m_now + kEventLead);
    for (Legion& legion : citizen.legions) {
        battle::makeMissingFort(legion);  // new legions have none, and in earlier versions no legion had one
        // A client's clock is up to a cycle ahead. A player who sees the legion at its goal can already give it orders,
        // so the server lets it arrive early.
        const bool mayHaveArrivedOnClient = legion.arrivalTime <= m_now + kCycle;
        if (mayHaveArrivedOnClient) legion.arrivalTime = std::min(legion.arrivalTime, m_now);
    }
    growPoints(citizen);
    updatePointLimits(citizen);
}

/// Replaces a player's entries in `travellers`, which is sorted by UserID.
template <class Traveller>
static void replaceTravellers(int64_t userID, std::vector<Traveller>& travellers, std::vector<Traveller>& replacement)
{
    for (Traveller& traveller : replacement) traveller.UserID = userID;
    const auto replaced = std::ranges::equal_range(travellers, userID, {}, &Traveller::UserID);
    if (std::ranges::ssize(replaced) == std::ssize(replacement)) std::ranges::move(replacement, replaced.begin());
    else travellers.insert(travellers.erase(replaced.begin(), replaced.end()), replacement.begin(), replacement.end());
}

Places& World::placesAndLegions()
{
    std::set<int64_t> changed = citizens.takeChanged();
    if (!m_knowsTravellers) citizens.forEach([&](const Citizen& citizen) { changed.insert(citizen.userID); });
    // takeChanged() misses what tests and tools write directly into records. For them all players are read every time.
    const bool isRunningServer = worlds.worksInSteps;
    m_knowsTravellers = isRunningServer;
    for (const int64_t userID : changed) {
        std::vector<Legion> legions;
        std::vector<Explorer> explorers;
        if (const Citizen* citizen = citizens.read(userID)) {
            legions = allWhere(citizen->legions, [](const Legion& legion) { return placeOf(legion) > 0; });
            explorers = allWhere(citizen->explorers, [](const Explorer& party) {
                return party.State == ExplorerStates::Collect && !isNewcomersVillage(targetOf(party));
            });
        }
        replaceTravellers(userID, places.legions, legions);
        replaceTravellers(userID, places.explorers, explorers);
    }
    m_unpublishedPlayers.merge(changed);
    return places;
}

std::set<int64_t> World::takeUnpublishedPlayers()
{
    placesAndLegions();
    return std::exchange(m_unpublishedPlayers, {});
}

void World::growPoints(Citizen& citizen)
{
    if (m_now <= citizen.pointsSince) return;
    citizen.growPoints(m_now - citizen.pointsSince);
    citizen.pointsSince = m_now;
}

void World::updateSettings()
{
    GameSettingsDataCore settings{
        .clientServerSyncValue = battle::kNewestVersion, .WorldID = plan.worldID, .MapName = plan.mapName};
    WorldSettings::setEpochs(settings);
    settings.currentEpoch = clock.calendar.epoch;
    settings.currentRound = clock.calendar.round;
    settings.lastGloryRoundWinningHouse = clock.calendar.lastRoundWinningHouse;
    settings.worldStartDate = clock.calendar.startDate;
    WorldSettings::setShelves(settings, tribute.shelves);
    std::ranges::fill(settings.TributeHall_Slot_MinimumPercent | std::views::drop(1), kMinTribute);
    settings.TributeHall_LastReset = tribute.lastReset;
    settings.TributeHall_NextReset = tribute.nextReset;
    m_settings = std::move(settings);
}

/// Updates the settings, then passes the present time, update and epoch on to the cities.
void World::updatePresent()
{
    updateSettings();
    const auto [start, end] = worlds.downtimeIn(*this);
    cities.present = {.updateID = m_updateID,
                      .now = m_now,
                      .currentEpoch = settings().currentEpoch,
                      .totalAbsence = clock.totalAbsence(),
                      .absences = clock.calendar.absences,
                      .downtimeStart = start,
                      .downtimeEnd = end};
}

World::~World() { worlds.leave(*this); }

void World::saveChanges()
{
    m_storedRecords.saveChanges();
    citizens.saveChanges();
    cities.saveChanges();
}

void World::undoChanges()
{
    m_storedRecords.undoChanges();
    citizens.undoChanges();
    cities.undoChanges();
}

void World::dropCache()
{
    m_storedRecords.readAgain();
    citizens.dropCache();
    cities.dropCache();
    empireNews.forgetCompleteFile();
}

void World::saveClock()
{
    database().run("INSERT OR REPLACE INTO worlds (worldID, now, machineNow, updateID) VALUES (?, ?, ?, ?)",
                   plan.worldID, m_now.ticks, m_machineNow.ticks, m_updateID);
}

bool World::letTimePass(int64_t cycles, DateTime machineNow, During during)
{
    const DateTime from = m_now;
    const auto formerTime = std::tuple(m_now, m_machineNow, m_updateID);
    const bool wasAbsent = during == During::Absence;
    const bool isWritten = write([&] {
        // Events that were missed in an earlier absence. A server that works in steps carries them out between calls.
        while (!worlds.worksInSteps && clock.isBehind() && !database().isTransactionLost()) clock.runNextMissed();
        // The time is a multiple of a cycle, so that what begins at midnight also ends together with a cycle. Otherwise
        // clients would see the end some seconds before the server carries it out.
        const DateTime until = (m_now + cycles * kCycle).startOf(kCycle);
        if (wasAbsent) clock.addAbsence({{{}, until - cycles * kCycle, until}});
        // Threads simulate the missed time. They only take resting cities, so all awake ones are put to rest.
        // Their changes are saved already.
        if (wasAbsent && worlds.worksInSteps) cities.dropCache();
        m_now = until;
        m_machineNow = machineNow;
        m_updateID += cycles;
        updatePresent();
        cities.tick([&] {
            if (hasEnded()) return;
            // Missed events may need many cities that have to be simulated first. They are carried out one at a time,
            // so that the server can answer players in between.
            if (worlds.worksInSteps && wasAbsent) clock.beginMissed(from);
            if (!clock.isBehind()) clock.run(from, m_now);
            updateSettings();
            // A running server lets a simulated citizen take its turn in a later step. If an hour or more is missing,
            // takeTurns() only notes that all have missed their turns. This is quick and needs no step.
            const bool isHourMissing = cycles >= GameSettings::kCyclesPerHour;
            m_isTurnDue = worlds.worksInSteps && !isHourMissing;
            if (!m_isTurnDue) takeTurns(*this, *m_calls, cycles);
        });
        // In a faster world, a lock can be longer than the clocks on the maps can count.
        if (wasAbsent || m_pace > 1) renewBattleLocks(*this);
        if (!worlds.worksInSteps) {
            while (cities.catchUpNext(/*alsoResting=*/false) != Cities::Behind::None ||
                   takeMissedTurns(*this, *m_calls))
                continue;
            publishEmpire(*this);
        }
        saveClock();
    });
    if (!isWritten) {  // time stands still until the disk has room again
        std::tie(m_now, m_machineNow, m_updateID) = formerTime;
        updatePresent();
    }
    return isWritten;
}

bool World::doStepOfPublishing()
{
    const bool isFileReady = empireNews.isWritten();  // by its thread; the next step is to publish it
    if (!isFileReady && (empireNews.isWriting() || !setIfDifferent(m_updateOfEmpireFile, m_updateID))) return false;
    const LongWork work([&] { return "the empire's news in " + plan.name; });
    write([&] {
        if (isFileReady) saveEmpireFile(*this);
        else beginEmpireFile(*this);
    });
    return true;
}

bool World::carryOutMissedEvent()
{
    if (!clock.isBehind()) return false;
    const LongWork work([&] { return "a missed event in " + plan.name; });
    const auto event = [this] {
        clock.runNextMissed();
        updateSettings();
        return true;
    };
    const auto outcome = worlds.carryOut(event);
    if (outcome == Worlds::Outcome::NotReady) prepareMissedEvents();
    return outcome == Worlds::Outcome::Written;
}

/// Starts to simulate the cities that the next events will probably need, so that several threads work at once.
void World::prepareMissedEvents()
{
    constexpr int kMaxAtOnce = 16;
    const auto prepare = [this](int64_t shardID) {
        if (shardID > 0 && cities.isBehind(shardID)) cities.addAwaited(shardID);
    };
    for (const int64_t userID : clock.listNextOwners(kMaxAtOnce))
        if (const Citizen* citizen = citizens.read(userID))
            for (const int64_t home : foundedCities(*citizen)) prepare(home);
    int numShips = 0;
    for (const TradeShipment& ship : ships.ships)
        if (ship.ArrivalDate <= m_now && ++numShips <= kMaxAtOnce) prepare(ship.DestShardID);
}

Cities::Behind World::catchUpNext(bool alsoResting)
{
    if (const auto behind = cities.catchUpNext(/*alsoResting=*/false); behind != Cities::Behind::None) return behind;
    if (!alsoResting && !isPlayerWaiting()) return Cities::Behind::None;
    if (!clock.isBehind() && takeMissedTurns(*this, *m_calls)) return Cities::Behind::Ready;
    // In an ended world, resting cities are only simulated for visitors.
    const bool isRestingNeeded = !hasEnded() || !cities.awaited.empty();
    return cities.catchUpNext(isRestingNeeded);
}

bool World::isReadyFor(int64_t accountID)
{
    if (!worlds.worksInSteps) return true;  // all cities are simulated at once
    const Citizen* citizen = citizens.findByAccount(accountID);
    if (!citizen) return true;
    bool isReady = !clock.isBehind();
    for (const int64_t home : foundedCities(*citizen))
        if (isLate(home)) {
            isReady = false;
            cities.addAwaited(home);
        }
    return isReady;
}

bool World::isCityReady(int64_t shardID)
{
    if (!cities.isFounded(shardID)) return prepareLand(*this, shardID);
    if (!cities.isBehind(shardID)) return true;
    cities.addAwaited(shardID);
    return false;
}

bool World::isLate(int64_t shardID)
{
    if (shardID < 1) return false;
    const bool canMakeUpForTurns = !hasEnded() && !clock.isBehind();
    return cities.isBehind(shardID) || (canMakeUpForTurns && isTurnMissedIn(*this, shardID));
}

bool World::isPlayerWaiting()
{
    while (!cities.awaited.empty() && !isLate(cities.awaited.front())) cities.awaited.pop_front();
    return !cities.awaited.empty();
}

bool World::takeTurn()
{
    if (!m_isTurnDue || clock.isBehind()) return false;
    const LongWork work([&] { return "a simulated citizen of " + plan.name; });
    const auto turn = [this] {
        takeTurns(*this, *m_calls, /*passedCycles=*/1);
        return true;
    };
    m_isTurnDue = worlds.carryOut(turn) == Worlds::Outcome::NotReady;
    return !m_isTurnDue;
}

void World::keepUp(DateTime machineNow, int speed)
{
    m_pace = speed;
    const auto cycleLength = DateTime::Duration(kCycle) / speed;  // by the machine's time
    const auto countMissing = [&] { return (machineNow - m_machineNow) / cycleLength; };
    if (countMissing() > kMaxCyclesInARow) {
        // At a high speed, many cycles can be missing after a short time. Then the machine hasn't slept, but is too
        // slow for this speed, and the world advances in longer steps.
        const bool hasSlept = machineNow - m_machineNow >= kMaxCyclesInARow * kCycle;
        if (hasSlept) return catchUp(machineNow);
        letTimePass(kMaxCyclesInARow, machineNow);
        return;
    }
    if (countMissing() < -1) m_machineNow = machineNow - cycleLength;  // the machine's clock was set back
    do {  // at least once, as the timer may call this a little too early
        if (!letTimePass(1, m_machineNow + cycleLength)) return;
    } while (countMissing() > 0);
}

void World::catchUp(DateTime machineNow)
{
    placesAndLegions();  // looks at all players once, so that no call has to
    const int64_t missed = (machineNow - m_machineNow) / kCycle;
    if (missed < 0)  // the machine's clock was set back
        write([&] {
            m_machineNow = machineNow;
            saveClock();
        });
    if (missed > 0) letTimePass(missed, m_machineNow + missed * kCycle, During::Absence);
}

bool World::admit(const std::string& name, const std::string& password)
{
    bool isAccepted = true;
    const bool isWritten = write([&] {
        if (accounts.exists(name)) accounts.setPassword(name, password);
        else isAccepted = accounts.create(name, password, {}) == Accounts::Refusal::None;
        const auto account = isAccepted ? accounts.findByName(name) : std::nullopt;
        if (account && !citizens.hasAccount(account->id)) addPlayerWithHome(*this, name, account->id);
        return isAccepted;
    });
    return isWritten && isAccepted;
}

Citizen& World::addPlayer(const std::string& name, int64_t accountID)
{
    Citizen* citizen = nullptr;
    write([&] {
        citizen = &addPlayerWithHome(*this, name, accountID);
        openSession(citizen->userID);
    });
    return *citizen;
}

int64_t World::openSession(int64_t userID)
{
    const int64_t sessionID = Secrets::randomNumber();
    Citizen& citizen = *citizens.find(userID);
    citizen.session = Secrets::hashToken(std::to_string(sessionID));
    citizen.hasNewReports |= citizen.newReportSections != 0;  // reports that were listed but never opened count as new
    updateLastSeen(citizen);
    return sessionID;
}

void World::updateLastSeen(Citizen& citizen) const
{
    constexpr auto kTimeWithoutRaiders = 5min;  // raiders wait until an absent player returns
    const bool isFirstCall = citizen.lastSeen == DateTime();
    if (!isFirstCall && m_now - citizen.lastSeen > kLongestAbsence) citizen.returnedAt = m_now;
    if (citizen.nextRaid == DateTime::maximum()) citizen.nextRaid = m_now + kTimeWithoutRaiders;
    citizen.lastSeen = m_now;
    if (citizen.plotKeptUntil != DateTime::maximum()) citizen.plotKeptUntil = m_now + kLongestIdlenessOfGuests;
}

bool World::isAway(const Citizen& citizen, DateTime::Duration longest) const
{
    return clock.endOf(citizen.lastSeen, longest) <= m_now;
}

bool World::isInSession(const Citizen& citizen, int64_t sessionID) const
{
    return !citizen.session.empty() && citizen.lastSeen + kSessionLifetime > m_now &&
           Secrets::areEqual(citizen.session, Secrets::hashToken(std::to_string(sessionID)));
}

void World::renamePlayer(int64_t accountID, const std::string& name)
{
    if (Citizen* player = citizens.findByAccount(accountID)) rename(*player, name);
}

void World::rename(Citizen& citizen, const std::string& name)
{
    citizens.rename(citizen, name);
    copyRankAndAbilities(*this, citizen);
    changeContactsWith(*this, citizen.userID, [&name](UserConnectionInfo& contact) {
        contact.userName = name;
        return true;
    });
}

std::string World::answer(std::string_view body)
{
    const LongWork work([&] { return m_calls->nameOf(body) + " in " + plan.name; });
    if (auto earlierAnswer = worlds.lastAnswers.find(body)) return *earlierAnswer;
    CallTable::Result answer;
    const auto carryOutCall = [&] {
        answer = m_calls->answer(body);
        return answer.isGranted;
    };
    const auto keepAnswer = [&] {
        if (answer.askerID > 0) worlds.lastAnswers.keep(answer.askerID, body, answer.text);
    };
    const auto outcome = worlds.carryOut(carryOutCall, /*onWritten=*/keepAnswer);
    if (outcome == Worlds::Outcome::NotReady) return {};
    return outcome == Worlds::Outcome::Written ? answer.text
                                               : CallTable::refuse(body, ErrorCodes::ERROR_CODE_NO_WORLD_DB_ACCESS);
}
