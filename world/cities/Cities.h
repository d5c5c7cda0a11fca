#pragma once

#include "model/city/Docks.h"
#include "model/empire/MapDefinition.h"
#include "world/WorldPlan.h"
#include "world/cities/City.h"

#include <functional>
#include <map>
#include <memory>
#include <set>

/// All cities of a world. Time goes on with every tick where somebody looks; the others rest in the database. They live
/// on now and then, and have lived through all that they missed when somebody next asks for them. What a call has
/// changed is written with it.
class Cities {
public:
    Cities(Database& database, const MapDefinition& map, const WorldPlan& plan);

    /// How far the world is. Whoever asks for a city gets it as it is then.
    struct Present {
        int64_t updateID = 0;
        DateTime now;
        int currentEpoch = 1;
        int64_t rested = 0;             // seconds in which nobody ran the world, all in all
        DateTime breakStart, breakEnd;  // of the servers, as cities tell those who can't read the empire's file
    } present;
    /// The city that owns a place outside; -1 = nobody's.
    std::function<int64_t(int64_t shardID)> ownerOf = [](int64_t) { return int64_t{-1}; };
    /// A ship leaves a city for its capital. Whoever hears of it gets the city as it is at that moment, and must not
    /// ask for it again: it may still have cycles to live through.
    std::function<void(const Shard& city, const DockDeparture& ship)> shipSails = [](const Shard&,
                                                                                     const DockDeparture&) {};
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
    /// What the empire map shows of each city that has been kept since this was last asked; the first time of all.
    std::map<int64_t, CityOutline> takeOutlines();

    /// A new city, as `make` leaves its land.
    City& found(int64_t shardID, const std::function<void(City&)>& make);

    /// Ten seconds have passed. What `happen` asks for has lived through them, and is published with what happened
    /// there.
    void tick(const std::function<void()>& happen);
    /// The others follow: one of those that are awake, else one that rests and is behind by more than some minutes.
    enum class Behind { None, Resting, Awake };
    Behind liveOn(bool alsoResting);
    /// Whether it rests and is behind by more than some minutes.
    bool isBehind(int64_t shardID);
    /// Somebody waits for this one: of those that rest it lives on first, and as if it were awake.
    int64_t awaited = 0;

    /// For whoever looks into one city after the other: all at once would fill the memory. What `look` wakes up rests
    /// again.
    void letRestAfter(const std::function<void()>& look);

    void saveChanges();
    /// Takes back what has changed since it was last saved: the call was refused.
    void undoChanges();
    /// After a failure to write: the cities are read again, as they were.
    void forget();

private:
    struct Entry {
        std::unique_ptr<City> city;
        int64_t askedAt = 0;  // an update
    };
    bool isHere(int64_t shardID) const;  // not in another world
    std::unique_ptr<City> place(int64_t shardID);
    DateTime timeOf(int64_t updateID) const;
    int64_t dayOf(int64_t updateID) const;
    void tellOwner(Shard& place) const;
    void endCards(Shard& shard);
    void advance(City& city);
    void catchUp(City& city, int64_t until);
    void restore(int64_t shardID, int64_t until);
    void letRest();
    void rest(int64_t shardID);

    Database& m_database;
    const MapDefinition& m_map;
    const WorldPlan& m_plan;
    std::unique_ptr<LayerData> m_searches;  // lent to each city in turn
    std::map<int64_t, Entry> m_awake;
    std::set<int64_t> m_touched;  // may differ from what is saved
    std::set<int64_t> m_unreadable;
    bool m_hasGrown = false;  // somebody has woken up since it was last looked who may rest
    bool m_isTicking = false;
    std::vector<int64_t> m_inStep;  // asked for during the tick
    std::map<int64_t, CityOutline> m_outlines;
    bool m_hasOutlines = false;
};
