#pragma once

#include "model/empire/MapDefinition.h"
#include "world/City.h"

#include <functional>
#include <map>
#include <memory>
#include <set>

/// All cities of a world. They are read when somebody first asks for them, and written when a call has changed them.
class Cities {
public:
    Cities(Database& database, const MapDefinition& map);

    /// None for a place without a city. Whoever asks may change it: see saveChanges().
    City* find(int64_t shardID);
    const City* read(int64_t shardID);
    std::vector<int64_t> ids();

    /// A new city, as `make` leaves its land.
    City& found(int64_t shardID, int64_t updateID, DateTime now, const std::function<void(City&)>& make);

    /// Ten seconds pass everywhere, and all news is published.
    void tick(int64_t updateID, DateTime now, int currentEpoch);

    /// Many ticks at once that nobody saw.
    void liveThrough(int64_t ticks, int64_t updateID, DateTime now, int currentEpoch);

    void saveChanges();
    /// After a failure to write: the cities are read again, as they were.
    void forget();

private:
    std::unique_ptr<City> place(int64_t shardID) const;

    Database& m_database;
    const MapDefinition& m_map;
    std::unique_ptr<LayerData> m_searches;  // lent to each city in turn
    std::map<int64_t, std::unique_ptr<City>> m_cities;
    std::set<City*> m_touched;
};
