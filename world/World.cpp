#include "world/World.h"

#include "battle/forts/Forts.h"
#include "model/rules/CommandPoints.h"
#include "model/rules/ShardIdentifier.h"
#include "model/rules/WorldSettings.h"
#include "world/CallTable.h"
#include "world/Endings.h"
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
#include "world/players/Progress.h"
#include "world/politics/Senate.h"
#include "world/war/Battles.h"
#include "world/war/CityAttacks.h"

#include <algorithm>

namespace {

constexpr int64_t firstUpdateID = 19;       // the first that a client can start from
constexpr int64_t ticksOfALogFile = 6 * 5;  // five minutes
constexpr int64_t mostTicksInARow = 12;     // a longer delay is an absence

constexpr int64_t longestSilence = 2 * 86'400;  // seconds: then a player has to log in again
constexpr int clientsAhead = 5;                 // seconds by which their clocks may show an end too early

/// The capital of the province where newcomers arrive, or their island itself; a map without one is a single city.
int64_t findFirstCity(const MapDefinition& map, const WorldPlan& plan)
{
    if (plan.isIsland())
        if (const int64_t home = map.getShardIDFromXY(ShardIdentifier::makeXYID(map.feedInHome.x, map.feedInHome.y)))
            return home;
    std::vector<int64_t> places;
    for (const auto& [xyID, place] : map.mapData) {
        places.push_back(map.getShardIDFromXY(xyID));
        if (plan.firstProvinceLevel > 1 && place.provinceLevel == plan.firstProvinceLevel &&
            ShardIdentifier::isPlayerShard(places.back()))
            return places.back();
    }
    const int64_t city = map.findCloseShardToFeedIn(places);
    return city > 0 ? city
                    : ShardIdentifier::createIdentifier(plan.worldID, 1000, 1300, ShardType::PLAYER_LEVEL_1_MAINLAND,
                                                        plan.system);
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
    addTutorialCalls(calls, world);
}

}

World::World(std::unique_ptr<Worlds> ownWorlds, MapDefinition map, DateTime now)
    : World(*ownWorlds, WorldPlan(), std::move(map), now)
{
    m_ownWorlds = std::move(ownWorlds);
}

World::World(Worlds& worlds, WorldPlan itsPlan, MapDefinition itsMap, DateTime now)
    : m_now(now),
      worlds(worlds),
      plan(std::move(itsPlan)),
      map(std::move(itsMap)),
      accounts(worlds.accounts),
      citizens(database(), plan),
      cities(database(), map, plan),
      letters(database()),
      reports(database()),
      clock(*this, m_now),
      m_machineNow(now),
      m_updateID(firstUpdateID),
      m_things(database(), plan.worldID),
      m_cityID(findFirstCity(map, plan)),
      m_calls(std::make_unique<CallTable>(*this))
{
    addCalls(*m_calls, *this);
    worlds.join(*this);
    database().run("CREATE TABLE IF NOT EXISTS worlds (worldID INTEGER PRIMARY KEY, now INTEGER, machineNow INTEGER,"
                   " updateID INTEGER)");
    if (Database::Rows clock =
            database().rows("SELECT now, machineNow, updateID FROM worlds WHERE worldID = ?", int64_t{plan.worldID});
        clock.next()) {
        m_now.ticks = clock.number(0);
        m_machineNow.ticks = clock.number(1);
        m_updateID = clock.number(2);
    }
    m_things.keep("places", places);
    m_things.keep("alliances", alliances);
    m_things.keep("senate", senate);
    m_things.keep("tribute", tribute);
    m_things.keep("markets", markets);
    m_things.keep("ships", ships);
    m_things.keep("others", others);
    m_things.keep("barbarians", barbarians);
    m_things.keep("calendar", clock.calendar);
    m_things.keep("chance", chance);
    if (chance.drawn == 0) chance.drawn = m_now.toUnixSeconds();  // no two worlds begin alike
    if (clock.calendar.startDate == DateTime()) {                 // a new world, or one that counted no epochs yet
        const int64_t age = m_updateID - firstUpdateID;
        clock.begin(m_now.plusSeconds(-age * secondsOfTick));
    }
    addEndings(clock);
    readCalendar();
    cities.present = {m_updateID, m_now, settings().currentEpoch};
    cities.ownerOf = [this](int64_t shardID) { return places.ownerOf(shardID); };
    cities.isInhabited = [this](const Shard& shard) { return isInhabited(shard); };
    citizens.changed = [this](const Citizen& citizen) { clock.look(citizen); };
    cities.wakes = [this](Shard& city) {
        for (int slot = 1; slot <= ShardLayout::numPlayerSlots; ++slot)
            if (const Citizen* resident = citizens.read(city.getShardResourcePtr(slot)->SR8_UserID()))
                showInCity(*this, city, *resident);
    };
    cities.cardEnds = [this](int64_t shardID, int64_t userID, Cards card, DateTime time) {
        if (!citizens.read(userID)) return;
        reportCard(*this, *citizens.find(userID), ReportTypes::Cards_Card_Expired, card, shardID, time);
    };
    cities.shipSails = [this](int64_t shardID, const DockDeparture& ship) { sailToCapital(*this, shardID, ship); };
    write([&] {
        alliances.begin();
        markets.begin(map);
        if (!plan.isIsland()) planRaids(*this), populate(*this), foundAlliances(*this), openSenate(*this);
        for (const int64_t userID : citizens.ids())  // a new kind of event may concern anybody
            if (const Citizen* citizen = citizens.read(userID)) clock.look(*citizen);
        if (tribute.nextReset == DateTime()) restockTributeHall(*this), readCalendar();
        visit(m_cityID);
        publishEmpire(*this);
        saveClock();
        return true;
    });
}

City* World::visit(int64_t shardID)
{
    if (City* city = cities.find(shardID)) return city;
    const bool isPlace = shardID > 0 && (map.getShardIDFromXY(int32_t(shardID)) == shardID || shardID == m_cityID);
    return isPlace && !cities.isFounded(shardID) ? foundCity(*this, shardID) : nullptr;
}

/// Whether players live there or have a legion there.
bool World::isInhabited(const Shard& shard)
{
    if (shard.ShardID == m_cityID) return true;
    for (int slot = 1; slot <= ShardLayout::numPlayerSlots; ++slot) {
        const int64_t userID = shard.getShardResourcePtr(slot)->SR8_UserID();
        const Citizen* resident = userID > 0 ? citizens.read(userID) : nullptr;
        if (userID > 0 && (!resident || resident->accountID != 0)) return true;
    }
    if (ShardIdentifier::isPlayerShard(shard.ShardID)) return false;
    for (int id = 1; id < shard.variables().VAR2_HighestEntityID(); ++id)
        if (const auto entity = shard.getEPtr(id); entity && entity->E1_Type() == entityType::LegionMarker) return true;
    return false;
}

/// All cities in which players live.
std::set<int64_t> World::homes()
{
    std::set<int64_t> homes;
    for (const int64_t userID : citizens.ids())
        if (const Citizen* citizen = citizens.read(userID); citizen && citizen->accountID != 0)
            for (const PlayerCityData& city : citizen->cityData)
                if (city.thisShardID > 0) homes.insert(city.thisShardID);
    return homes;
}

void World::bringUpToDate(Citizen& citizen)
{
    if (isPerson(citizen)) noteActivity(*this, citizen);
    citizen.currentEpoch = settings().currentEpoch;
    clock.run(citizen, m_now.plusSeconds(clientsAhead));
    for (Legion& legion : citizen.legions) battle::makeMissingFort(legion);  // new ones, and those of earlier versions
    growPoints(citizen);
    updatePointLimits(citizen);
}

Places& World::placesWithLegions()
{
    places.legions.clear();
    citizens.forEach([this](const Citizen& citizen) {
        for (const Legion& legion : citizen.legions)
            if (legion.destShard > 0 || legion.currentShard > 0) places.legions.push_back(legion);
    });
    return places;
}

void World::growPoints(Citizen& citizen)
{
    const int64_t since = m_now.ticks - citizen.pointsSince.ticks;
    if (since <= 0) return;
    citizen.growPoints(since / DateTime::ticksPerMillisecond);
    citizen.pointsSince = m_now;
}

void World::readCalendar()
{
    GameSettingsDataCore settings;
    settings.clientServerSyncValue = 1111;
    settings.WorldID = plan.worldID;
    settings.MapName = plan.mapName;
    WorldSettings::setEpochs(settings);
    settings.currentEpoch = clock.calendar.epoch;
    settings.currentRound = clock.calendar.round;
    settings.lastGloryRoundWinningHouse = clock.calendar.lastRoundWinningHouse;
    settings.worldStartDate = clock.calendar.startDate;
    for (size_t slot = 1; slot <= tribute.shelves.size(); ++slot) {
        const TributeHallSlot& shelf = tribute.shelves[slot - 1];
        settings.TributeHall_Slot_Commodity[slot] = shelf.commodity;
        settings.TributeHall_Slot_StartingAmount[slot] = shelf.startingAmount;
        settings.TributeHall_Slot_CurrentAmount[slot] = shelf.currentAmount;
        settings.TributeHall_Slot_AmountDecrementer[slot] = shelf.decrementer;
        settings.TributeHall_Slot_CollectionCounter[slot] = shelf.collectionCounter;
        settings.TributeHall_Slot_CollectionCounterTarget[slot] = shelf.collectionCounterTarget;
        settings.TributeHall_Slot_MinimumPercent[slot] = kLeastTribute;
    }
    settings.TributeHall_LastReset = tribute.lastReset;
    settings.TributeHall_NextReset = tribute.nextReset;
    m_settings = std::move(settings);
}

World::~World() { worlds.leave(*this); }

void World::saveChanges()
{
    m_things.saveChanges();
    citizens.saveChanges();
    cities.saveChanges();
}

void World::undoChanges()
{
    m_things.undoChanges();
    citizens.undoChanges();
    cities.undoChanges();
}

void World::forget()
{
    m_things.forget();
    citizens.forget();
    cities.forget();
}

void World::saveClock()
{
    database().run("INSERT OR REPLACE INTO worlds (worldID, now, machineNow, updateID) VALUES (?, ?, ?, ?)",
                   int64_t{plan.worldID}, m_now.ticks, m_machineNow.ticks, m_updateID);
}

bool World::letTimePass(int64_t ticks, DateTime machineNow, Since since)
{
    const auto before = std::tuple(m_now, m_machineNow, m_updateID);
    const auto tellCities = [this] {
        readCalendar();
        cities.present = {m_updateID, m_now, settings().currentEpoch};
    };
    const bool isWritten = write([&] {
        if (since == Since::Absence) {
            delayEvictions(*this, ticks * secondsOfTick);
            delayWaiting(*this, ticks * secondsOfTick);
            delayBattles(*this, ticks * secondsOfTick);
            delayCityAttacks(*this, ticks * secondsOfTick);
        }
        m_now = m_now.plusSeconds(ticks * secondsOfTick);
        m_machineNow = machineNow;
        m_updateID += ticks;
        if (ticks > mostTicksInARow) clock.calendar.runsSince = m_now;
        tellCities();
        cities.tick([&] {
            if (hasEnded()) return;
            clock.run(std::get<0>(before), m_now);
            readCalendar();
            takeTurns(*this, *m_calls, ticks);
        });
        if (since == Since::Absence) holdFightersAgain(*this);
        publishEmpire(*this);
        saveClock();
        return true;
    });
    if (!isWritten) {  // time stands still until the disk has room
        std::tie(m_now, m_machineNow, m_updateID) = before;
        tellCities();
    }
    if (m_updateID % ticksOfALogFile == 0) database().emptyLog();
    return isWritten;
}

void World::keepUp(DateTime machineNow, int speed)
{
    m_pace = speed;
    const int64_t length = secondsOfTick * DateTime::ticksPerSecond / speed;
    const auto behind = [&] { return (machineNow.ticks - m_machineNow.ticks) / length; };
    if (behind() > mostTicksInARow) {
        const bool wasAway = machineNow >= m_machineNow.plusSeconds(mostTicksInARow * secondsOfTick);
        if (wasAway) return catchUp(machineNow);
        letTimePass(mostTicksInARow, machineNow);  // the machine is too slow for such a pace: longer steps
        return;
    }
    if (behind() < -1) m_machineNow = {machineNow.ticks - length, machineNow.kind};  // it was put right
    do
        if (!letTimePass(1, {m_machineNow.ticks + length, m_machineNow.kind})) return;
    while (behind() > 0);
}

void World::catchUp(DateTime machineNow)
{
    const int64_t missed = (machineNow.ticks - m_machineNow.ticks) / (secondsOfTick * DateTime::ticksPerSecond);
    if (missed < 0) m_machineNow = machineNow;
    if (missed < 1 || !letTimePass(missed, m_machineNow.plusSeconds(missed * secondsOfTick), Since::Absence)) return;
    // Each city is kept as soon as it has lived through the absence, so that none has to do it twice. Nobody was away
    // for longer because of it.
    for (const int64_t shardID : homes())
        write([&] {
            City* city = cities.find(shardID);
            for (int slot = 1; city && slot <= ShardLayout::numPlayerSlots; ++slot)
                if (auto resident = *city->shard.getShardResourcePtr(slot); resident.SR5_LastActivityTime() > 0)
                    resident.set_SR5_LastActivityTime(std::min(
                        city->shard.gameTick(), resident.SR5_LastActivityTime() + missed * secondsOfTick * 1000));
            return city != nullptr;
        });
}

bool World::admit(const std::string& name, const std::string& password)
{
    bool isGood = true;
    const bool isWritten = write([&] {
        if (accounts.exists(name)) accounts.setPassword(name, password);
        else isGood = accounts.create(name, password, {}) == Accounts::Refusal::None;
        const auto account = isGood ? accounts.logIn(name, password) : std::nullopt;
        if (account && !citizens.hasAccount(account->id)) enterCitizen(*this, name, account->id);
        return isGood;
    });
    return isWritten && isGood;
}

Citizen& World::addPlayer(const std::string& name, int64_t accountID)
{
    Citizen* citizen = nullptr;
    write([&] {
        citizen = &enterCitizen(*this, name, accountID);
        openSession(citizen->userID);
        return true;
    });
    return *citizen;
}

int64_t World::openSession(int64_t userID)
{
    const int64_t sessionID = Secrets::randomNumber();
    Citizen& citizen = *citizens.find(userID);
    citizen.session = Secrets::hashToken(std::to_string(sessionID));
    citizen.lastSeen = m_now;
    return sessionID;
}

bool World::isInSession(const Citizen& citizen, int64_t sessionID) const
{
    return !citizen.session.empty() && citizen.lastSeen.plusSeconds(longestSilence) > m_now &&
           Secrets::areEqual(citizen.session, Secrets::hashToken(std::to_string(sessionID)));
}

void World::renamePlayer(int64_t accountID, const std::string& name)
{
    Citizen* player = citizens.findByAccount(accountID);
    if (!player) return;
    citizens.rename(*player, name);
    for (const PlayerCityData& home : player->cityData)
        if (City* city = home.thisShardID > 0 ? cities.find(home.thisShardID) : nullptr)
            if (auto slot = city->shard.getUserShardResources(player->userID)) slot->set_SR80_Username(name);
    for (const int64_t userID : citizens.ids()) {
        const Citizen* other = citizens.read(userID);
        if (other && std::ranges::count(other->contacts, player->userID, &UserConnectionInfo::userID))
            for (UserConnectionInfo& contact : citizens.find(userID)->contacts)
                if (contact.userID == player->userID) contact.userName = name;
    }
}

std::string World::answer(std::string_view body)
{
    if (auto known = worlds.lastAnswers.find(body)) return *known;
    CallTable::Result answer;
    const bool isWritten = write([&] {
        const int64_t before = database().countChanges();
        answer = m_calls->answer(body);
        if (!answer.isGranted) return false;
        worlds.saveChanges();
        if (answer.askerID > 0 && database().countChanges() != before)
            worlds.lastAnswers.keep(answer.askerID, body, answer.text);
        return true;
    });
    return isWritten ? answer.text : CallTable::refuse(body, ErrorCodes::ERROR_CODE_NO_WORLD_DB_ACCESS);
}
