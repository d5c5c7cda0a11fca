#pragma once

#include "model/city/Docks.h"
#include "model/empire/MapDefinition.h"
#include "world/WorldPlan.h"
#include "world/cities/City.h"

#include <deque>
#include <functional>
#include <future>
#include <list>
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

        /// When an update of the past was published.
        DateTime timeOf(int64_t updateID) const;
        int64_t dayOf(int64_t updateID) const;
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
    /// The others follow: one of those that are awake, else some that rest and are behind by more than some minutes.
    /// Those live on in threads of their own. `Elsewhere`: all that is left to do is done there.
    enum class Behind { None, Resting, Elsewhere, Awake };
    Behind liveOn(bool alsoResting);
    /// Whether it rests and is behind by more than some minutes.
    bool isBehind(int64_t shardID);
    /// Somebody waits for these: of those that rest they live on first, in this order, and as many at once as the
    /// machine has cores.
    std::deque<int64_t> awaited;
    /// This one follows when nobody waits.
    int64_t next = 0;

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
    /// What a city does to others. It has to wait while the city lives on in another thread.
    using Deeds = std::vector<std::function<void(Cities&)>>;
    /// A resting city that lives on in another thread.
    struct Journey {
        std::unique_ptr<City> city;
        Deeds deeds;
        std::future<void> end;
    };

    bool isHere(int64_t shardID) const;  // not in another world
    std::unique_ptr<City> place(int64_t shardID);
    void tellOwner(Shard& place) const;
    static void endCards(Shard& shard, const Present& present, Deeds& deeds);
    static void advance(City& city, const Present& present, LayerData& searches, Deeds& deeds);
    static void liveThrough(City& city, const Present& present, LayerData& searches, Deeds& deeds);
    void advance(City& city);
    void catchUp(City& city);
    std::unique_ptr<City> load(int64_t shardID);
    void wake(std::unique_ptr<City> city);
    void restore(int64_t shardID);
    int64_t findNextBehind();
    void send(int64_t shardID);
    void welcomeBack(std::list<Journey>::iterator journey);
    void letRest();
    void rest(int64_t shardID);

    Database& m_database;
    const MapDefinition& m_map;
    const WorldPlan& m_plan;
    std::unique_ptr<LayerData> m_searches;  // lent to each city in turn
    std::map<int64_t, Entry> m_awake;
    std::set<int64_t> m_touched;  // may differ from what is saved
    std::set<int64_t> m_unreadable;
    std::list<Journey> m_journeys;  // the first has begun first
    bool m_hasGrown = false;        // somebody has woken up since it was last looked who may rest
    bool m_isTicking = false;
    std::vector<int64_t> m_inStep;  // asked for during the tick
    std::map<int64_t, CityOutline> m_outlines;
    bool m_hasOutlines = false;
};
