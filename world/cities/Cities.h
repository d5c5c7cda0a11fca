#pragma once

#include "model/city/Docks.h"
#include "model/empire/MapDefinition.h"
#include "world/WorldPlan.h"
#include "world/cities/City.h"

#include <functional>
#include <map>
#include <memory>
#include <set>

/// All cities of a world. Time goes on with every tick where somebody lives or looks; the others rest in the database,
/// and have lived through what they missed when somebody next asks for them. What a call has changed is written with
/// it.
class Cities {
public:
    Cities(Database& database, const MapDefinition& map, const WorldPlan& plan);

    /// How far the world is. Whoever asks for a city gets it as it is then.
    struct Present {
        int64_t updateID = 0;
        DateTime now;
        int currentEpoch = 1;
        DateTime breakStart, breakEnd;  // of the servers, as cities tell those who can't read the empire's file
    } present;
    /// Whether a city has to live on while nobody asks for it.
    std::function<bool(const Shard&)> isInhabited = [](const Shard&) { return true; };

    /// The city that owns a place outside; -1 = nobody's.
    std::function<int64_t(int64_t shardID)> ownerOf = [](int64_t) { return int64_t{-1}; };
    /// A ship leaves a city for its capital.
    std::function<void(int64_t shardID, const DockDeparture& ship)> shipSails = [](int64_t, const DockDeparture&) {};
    /// The time of a card is over that somebody has played in a city.
    std::function<void(int64_t shardID, int64_t userID, Cards card, DateTime time)> cardEnds = [](int64_t, int64_t,
                                                                                                  Cards, DateTime) {};
    /// Told of each city that has rested, before anybody sees it.
    std::function<void(Shard&)> wakes = [](Shard&) {};

    /// None for a place without a city, or whose city can't be read. Whoever asks may change it: see saveChanges().
    City* find(int64_t shardID);
    const City* read(int64_t shardID);
    /// None for a city that rests, too: for what can wait until somebody looks.
    City* findAwake(int64_t shardID) { return m_awake.contains(shardID) ? find(shardID) : nullptr; }
    /// Somebody has fetched one of its files, and will want the next one.
    void isWatched(std::string_view filePath);
    /// Also when it can't be read.
    bool isFounded(int64_t shardID);
    /// What the empire map shows of every city, also of those that rest.
    std::map<int64_t, CityOutline> outlines();

    /// A new city, as `make` leaves its land.
    City& found(int64_t shardID, const std::function<void(City&)>& make);

    /// Ten seconds have passed. After the cities' own lives `happen` does what else the tick brings; then all news is
    /// published.
    void tick(const std::function<void()>& happen);

    void saveChanges();
    /// Takes back what has changed since it was last saved: the call was refused.
    void undoChanges();
    /// After a failure to write: the cities are read again, as they were.
    void forget();

private:
    struct Entry {
        std::unique_ptr<City> city;
        int64_t askedAt = 0;  // update
    };
    bool isHere(int64_t shardID) const;  // not in another world
    std::unique_ptr<City> place(int64_t shardID) const;
    DateTime timeOf(int64_t updateID) const;
    int64_t dayOf(int64_t updateID) const;
    void tellOwner(Shard& place) const;
    void endCards(Shard& shard);
    void advance(City& city);
    void catchUp(City& city);
    void letRest();

    Database& m_database;
    const MapDefinition& m_map;
    const WorldPlan& m_plan;
    std::unique_ptr<LayerData> m_searches;  // lent to each city in turn
    std::map<int64_t, Entry> m_awake;
    std::set<int64_t> m_touched;  // may differ from what is saved
    std::set<int64_t> m_unreadable;
    bool m_hasGrown = false;  // somebody has woken up since it was last looked who may rest
};
