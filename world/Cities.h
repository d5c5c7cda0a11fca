#pragma once

#include "world/City.h"

#include <map>
#include <memory>
#include <set>

/// All cities of a world. They are read when somebody first asks for them, and written when a call has changed them.
class Cities {
public:
    explicit Cities(Database& database);

    /// None for a place without a city. Whoever asks may change it: see saveChanges().
    City* find(int64_t shardID);
    std::vector<int64_t> ids();

    City& found(int64_t shardID, Bytes image, int64_t updateID, DateTime now);

    /// Ten seconds pass everywhere, and all news is published.
    void tick(int64_t updateID, DateTime now);

    void saveChanges();
    /// After a failure to write: the cities are read again, as they were.
    void forget();

private:
    Database& m_database;
    std::map<int64_t, std::unique_ptr<City>> m_cities;
    std::set<City*> m_touched;
};
