#include "world/World.h"

#include "model/rules/ShardIdentifier.h"
#include "model/rules/WorldSettings.h"
#include "world/AccountServer.h"
#include "world/Battles.h"
#include "world/CallTable.h"
#include "world/EmpirePublisher.h"
#include "world/Explorers.h"
#include "world/Newcomers.h"
#include "world/Progress.h"
#include "world/calls/Topics.h"

namespace {

constexpr int64_t longestAbsence = 8 * 360;  // ticks: after eight hours all that fills is full
constexpr int64_t firstUpdateID = 19;        // the first that a client can start from

/// The capital of the province where newcomers arrive; a map without one is a single city.
int64_t findFirstCity(const MapDefinition& map)
{
    std::vector<int64_t> places;
    for (const auto& [xyID, place] : map.mapData) places.push_back(map.getShardIDFromXY(xyID));
    const int64_t city = map.findCloseShardToFeedIn(places);
    return city > 0 ? city
                    : ShardIdentifier::createIdentifier(World::worldID, 1000, 1300, ShardType::PLAYER_LEVEL_1_MAINLAND,
                                                        World::system);
}

}

World::World(std::unique_ptr<Database> database, MapDefinition map, DateTime now)
    : m_database(std::move(database)),
      map(std::move(map)),
      accounts(*m_database),
      citizens(*m_database),
      cities(*m_database, this->map),
      letters(*m_database),
      reports(*m_database),
      territory(*m_database),
      m_now(now),
      m_updateID(firstUpdateID),
      m_cityID(findFirstCity(this->map)),
      m_calls(std::make_unique<CallTable>(*this)),
      m_accountServer(std::make_unique<AccountServer>(*this))
{
    addSessionCalls(*m_calls, *this);
    addBuildingCalls(*m_calls, *this);
    addResearchCalls(*m_calls, *this);
    addLegionCalls(*m_calls, *this);
    addBattleCalls(*m_calls, *this);
    addReportCalls(*m_calls, *this);
    addTerritoryCalls(*m_calls, *this);
    addMessageCalls(*m_calls, *this);
    addCardCalls(*m_calls, *this);

    m_database->run("CREATE TABLE IF NOT EXISTS clock (id INTEGER PRIMARY KEY, now INTEGER, updateID INTEGER)");
    if (Database::Rows clock = m_database->rows("SELECT now, updateID FROM clock"); clock.next()) {
        m_now.ticks = clock.number(0);
        m_updateID = clock.number(1);
    }
    readCalendar();
    write([&] {
        city(m_cityID);
        publishEmpire(*this);
        saveClock();
    });
}

City* World::city(int64_t shardID)
{
    if (City* city = cities.find(shardID)) return city;
    if (map.getShardIDFromXY(int32_t(shardID)) != shardID && shardID != m_cityID) return nullptr;
    return foundCity(*this, shardID);
}

void World::bringUpToDate(Citizen& citizen)
{
    citizen.currentEpoch = settings().currentEpoch;
    finishResearches(*this, citizen);
    letBarbariansReturn(*this, citizen);
    moveExplorers(*this, citizen);
    citizen.growPoints((m_now.ticks - citizen.pointsSince.ticks) / DateTime::ticksPerMillisecond);
    citizen.pointsSince = m_now;
    for (InPlayAccountCard& card : citizen.accountCards) card.expired |= card.endTime < m_now;
}

void World::readCalendar()
{
    GameSettingsDataCore settings;
    settings.clientServerSyncValue = 1111;
    settings.WorldID = worldID;
    settings.MapName = map.MapName.empty() ? "EmpireMap2" : map.MapName;
    WorldSettings::setEpochs(settings, int((m_updateID - firstUpdateID) / kTicksADay));
    for (size_t slot = 1; slot < settings.TributeHall_Slot_CollectionCounterTarget.size(); ++slot) {
        settings.TributeHall_Slot_CollectionCounterTarget[slot] = 10;
        settings.TributeHall_Slot_AmountDecrementer[slot] = 1;
    }
    m_settings = std::move(settings);
}

World::~World() = default;

template <class Change> bool World::write(Change change)
{
    Database::Transaction transaction(*m_database);
    change();
    citizens.saveChanges();
    cities.saveChanges();
    if (transaction.commit()) return true;
    citizens.forget();
    cities.forget();
    return false;
}

void World::saveClock()
{
    m_database->run("INSERT OR REPLACE INTO clock (id, now, updateID) VALUES (1, ?, ?)", m_now.ticks, m_updateID);
}

void World::tick()
{
    const auto [now, updateID] = std::pair(m_now, m_updateID);
    const bool isWritten = write([&] {
        m_now = m_now.plusSeconds(10);
        ++m_updateID;
        readCalendar();
        cities.tick(m_updateID, m_now, settings().currentEpoch);
        publishEmpire(*this);
        saveClock();
    });
    if (!isWritten)
        std::tie(m_now, m_updateID) = std::pair(now, updateID);  // time stands still until the disk has room
}

void World::catchUp(DateTime now)
{
    const int64_t missed = (now.ticks - m_now.ticks) / (10 * DateTime::ticksPerSecond);
    if (missed < 1) return;
    write([&] {
        m_now = m_now.plusSeconds(missed * 10);
        m_updateID += missed;
        readCalendar();
        cities.liveThrough(std::min(missed, longestAbsence), m_updateID, m_now, settings().currentEpoch);
        publishEmpire(*this);
        saveClock();
    });
}

bool World::admit(const std::string& name, const std::string& password)
{
    bool isGood = true;
    const bool isWritten = write([&] {
        if (accounts.exists(name)) accounts.setPassword(name, password);
        else isGood = accounts.create(name, password, {}) == Accounts::Refusal::None;
        const auto account = isGood ? accounts.logIn(name, password) : std::nullopt;
        if (account && !citizens.findByAccount(account->id)) enterCitizen(*this, name, account->id);
    });
    return isWritten && isGood;
}

Citizen& World::addPlayer(const std::string& name, int64_t accountID)
{
    Citizen* citizen = nullptr;
    write([&] { citizen = &enterCitizen(*this, name, accountID); });
    return *citizen;
}

std::string World::answer(std::string_view body)
{
    std::string answer;
    if (!write([&] { answer = m_calls->answer(body); }))
        answer = CallTable::refuse(body, ErrorCodes::ERROR_CODE_NO_WORLD_DB_ACCESS);
    return answer;
}

const Bytes* World::file(const std::string& path)
{
    Database::Rows rows = m_database->rows("SELECT body FROM files WHERE path = ?", path);
    if (!rows.next()) return nullptr;
    m_file = rows.bytes(0);
    return &m_file;
}

WebAnswer World::serve(const WebRequest& request)
{
    if (request.path == "/rpc") return {200, answer(request.body)};
    if (request.path.starts_with("/shards/")) {
        const Bytes* found = file(request.path);
        if (!found) return {404, {}};
        return {200, {found->begin(), found->end()}, "application/octet-stream"};
    }
    WebAnswer answer;
    if (!write([&] { answer = m_accountServer->answer(request); }))
        return {503, R"({"error_code":0,"message":"The world's disk is full."})"};
    return answer;
}
