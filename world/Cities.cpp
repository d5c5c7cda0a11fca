#include "world/Cities.h"

Cities::Cities(Database& database, const MapDefinition& map)
    : m_database(database),
      m_map(map),
      m_searches(std::make_unique<LayerData>())
{
    m_database.run("CREATE TABLE IF NOT EXISTS cities (shardID INTEGER PRIMARY KEY, updateID INTEGER, change BLOB)");
    m_database.run("CREATE TABLE IF NOT EXISTS files (path TEXT PRIMARY KEY, body BLOB)");
}

std::unique_ptr<City> Cities::place(int64_t shardID) const
{
    return std::make_unique<City>(m_database, shardID, std::max(1, m_map.getProvinceLevel(int32_t(shardID))));
}

const City* Cities::read(int64_t shardID)
{
    auto found = m_cities.find(shardID);
    if (found == m_cities.end()) {
        auto city = place(shardID);
        if (!city->publisher.restore(city->shard)) return nullptr;
        found = m_cities.emplace(shardID, std::move(city)).first;
    }
    return found->second.get();
}

City* Cities::find(int64_t shardID)
{
    City* city = const_cast<City*>(read(shardID));
    if (city) m_touched.insert(city);
    return city;
}

std::vector<int64_t> Cities::ids()
{
    std::vector<int64_t> all;
    for (Database::Rows rows = m_database.rows("SELECT shardID FROM cities ORDER BY shardID"); rows.next();)
        all.push_back(rows.number(0));
    return all;
}

City& Cities::found(int64_t shardID, int64_t updateID, DateTime now, const std::function<void(City&)>& make)
{
    std::unique_ptr<City>& city = m_cities[shardID];
    city = place(shardID);
    city->shard.updateID = updateID;
    make(*city);
    city->publisher.begin(city->shard, now);
    return *city;
}

void Cities::tick(int64_t updateID, DateTime now, int currentEpoch)
{
    for (const int64_t id : ids()) {
        City* city = find(id);
        if (!city) continue;
        const bool isInStep = city->shard.updateID == updateID - 1;
        city->shard.updateID = updateID;
        city->life.advance(city->shard, *m_searches, currentEpoch);
        if (isInStep) city->publisher.publish(city->shard, now);
        else city->publisher.begin(city->shard, now);
    }
    m_touched.clear();
}

void Cities::liveThrough(int64_t ticks, int64_t updateID, DateTime now, int currentEpoch)
{
    for (const int64_t id : ids()) {
        City* city = find(id);
        if (!city) continue;
        const int64_t skippedTo = updateID - ticks;
        if (city->shard.updateID / kTicksADay < skippedTo / kTicksADay) beginDay(city->shard);
        for (city->shard.updateID = skippedTo; city->shard.updateID < updateID;) {
            ++city->shard.updateID;
            city->life.advance(city->shard, *m_searches, currentEpoch);
        }
        city->publisher.begin(city->shard, now);
    }
    m_touched.clear();
}

void Cities::saveChanges()
{
    for (City* city : m_touched) city->publisher.keep(city->shard);
    m_touched.clear();
}

void Cities::forget()
{
    m_touched.clear();
    m_cities.clear();
}
