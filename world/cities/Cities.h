#pragma once

#include "model/city/Docks.h"
#include "model/empire/MapDefinition.h"
#include "world/Absence.h"
#include "world/WorldPlan.h"
#include "world/cities/City.h"

#include <deque>
#include <functional>
#include <future>
#include <list>
#include <map>
#include <memory>
#include <set>

/// All cities of a world. Towns, strongholds and sacred spaces, which have a map, too, are also called cities here.
/// Cities that players watch are awake: they are kept in memory and simulated in every cycle.
/// The others rest in the database and are simulated in longer steps, at the latest when they are asked for. Changes
/// are written together with the call that made them.
class Cities {
public:
    Cities(Database& database, const MapDefinition& map, const WorldPlan& plan);

    /// The present of the world. Cities are simulated up to it before they are returned.
    struct Present {
        int64_t updateID = 0;
        DateTime now;
        int currentEpoch = 1;
        std::chrono::seconds totalAbsence{};  // in which the server didn't run
        std::vector<Absence> absences;        // the last ones
        DateTime downtimeStart;               // planned, for clients that can't read the empire's file
        DateTime downtimeEnd;

        /// Returns the time of an update.
        DateTime timeOf(int64_t updateID) const;
        int64_t dayOf(int64_t updateID) const;
        /// Convert between the world's time and the game time that cities use, in milliseconds.
        DateTime timeOfTick(int64_t tick) const;
        int64_t tickOf(DateTime time) const;
    } present;
    /// Returns the city that owns a town or village; -1 = none.
    std::function<int64_t(int64_t shardID)> ownerOf = [](int64_t) { return int64_t{-1}; };
    /// Called when a ship leaves for the capital. `city` is the city at that moment. The callback must not ask for it
    /// again, as it may still be behind the present.
    std::function<void(const Shard& city, const DockDeparture& ship)> onShipDeparture = [](const Shard&,
                                                                                           const DockDeparture&) {};
    /// Called when a card expires that a player has played in a city.
    std::function<void(int64_t shardID, int64_t userID, Cards card, DateTime time)> onCardEnd = [](int64_t, int64_t,
                                                                                                   Cards, DateTime) {};
    /// Called before a resting city is woken, or a new one founded, because something needs it.
    std::function<void(int64_t shardID)> onNeeded = [](int64_t) {};
    /// Called for each city that awakes or has made up for an absence of the server, before it is returned.
    std::function<void(Shard&)> onWake = [](Shard&) {};

    /// Returns nullptr for a place without a city, or whose city can't be read. The caller may change the city;
    /// saveChanges() writes it.
    City* find(int64_t shardID);
    /// As find(), for callers that don't change the city.
    const City* read(int64_t shardID);
    /// Returns nullptr also for a resting city. For changes that can wait until the city awakes.
    City* findAwake(int64_t shardID) { return m_awake.contains(shardID) ? find(shardID) : nullptr; }
    /// Keeps the city awake whose file a client has fetched, as the client will ask for the next one.
    void keepAwake(std::string_view filePath);
    /// Returns whether the place has a city, also one that can't be read.
    bool isFounded(int64_t shardID);
    /// Returns what the empire map shows of each city that was saved since the last call. The first call returns all
    /// cities.
    std::map<int64_t, CityOutline> takeOutlines();

    using Maker = void (*)(Shard& land);
    /// Makes the land of a future city in another thread. Returns whether it is ready; until then it has to be called
    /// again.
    bool prepareLand(int64_t shardID, Maker make);
    /// Founds a city on its land, which is made now unless it is prepared. `settle` builds on it.
    City& found(int64_t shardID, Maker make, const std::function<void(City&)>& settle);

    /// Calls `runEvents` for the world's events of one cycle. Cities that these ask for are simulated up to the present
    /// and published afterwards.
    void tick(const std::function<void()>& runEvents);
    /// What is left to do after catchUpNext(). The higher the value, the more urgent.
    enum class Behind {
        None,
        Resting,    // threads simulate resting cities, and no player waits for them
        InThreads,  // threads simulate cities for which a player waits
        Ready,      // the next call can do more at once
    };
    /// Simulates one awake city that is behind. If there is none and `alsoResting` is set, starts a thread that
    /// simulates a resting city, or takes over a city from a thread that has finished. Resting cities may be behind by
    /// some minutes.
    Behind catchUpNext(bool alsoResting);
    /// Returns whether a resting city is behind by more than some minutes.
    bool isBehind(int64_t shardID);
    /// Cities that a player waits for. Resting ones among them are simulated first, in this order, as many at once as
    /// the machine has cores to spare.
    std::deque<int64_t> awaited;
    void addAwaited(int64_t shardID);
    /// The city to be simulated next when no player waits.
    int64_t nextToSimulate = 0;

    /// For code that visits many cities, which together would fill the memory: cities that awake during `visit` rest
    /// again afterwards.
    void restCitiesWokenBy(const std::function<void()>& visit);

    void saveChanges();
    /// Restores the cities as they were last saved, after a refused call.
    void undoChanges();
    /// Drops all cities after a failed write, so that they are read again from the database.
    void dropCache();

private:
    struct Entry {
        std::unique_ptr<City> city;
        int64_t lastRequest = 0;  // the update at which it was last asked for
    };
    /// Effects of a city's simulation on others. They are carried out in the main thread once the city is back.
    using Effects = std::vector<std::function<void(Cities&)>>;
    /// A resting city that is simulated in another thread.
    struct Simulation {
        std::unique_ptr<City> city;
        Effects effects;
        std::future<void> end;
        int64_t shardID() const { return city->shard.ShardID; }
    };
    /// The land of a future city, which prepareLand() makes in another thread.
    struct Land {
        std::future<std::unique_ptr<City>> city;
        int64_t lastRequest = 0;  // the update at which it was last asked for
    };

    bool isOfThisWorld(int64_t shardID) const;
    std::unique_ptr<City> createCity(int64_t shardID);
    static std::unique_ptr<City> makeLand(std::unique_ptr<City> city, Maker make);
    void dropUnusedLand();
    void writeOwner(Shard& shard) const;
    static void countAbsences(City& city, const Present& present, DateTime since);
    static void endCards(Shard& shard, const Present& present, Effects& effects);
    static void advance(City& city, const Present& present, LayerData& searchMemory, Effects& effects);  // by one cycle
    static void simulateMissed(City& city, const Present& present, LayerData& searchMemory, Effects& effects);
    void advance(City& city);
    void catchUp(City& city);  // simulates what it missed, and publishes it
    std::unique_ptr<City> load(int64_t shardID);
    void addAwake(std::unique_ptr<City> city);
    void wake(int64_t shardID);
    int64_t findNextBehind();
    void startSimulation(int64_t shardID);
    void endSimulation(std::list<Simulation>::iterator simulation);
    void restIdleCities();
    void rest(int64_t shardID);

    Database& m_database;
    const MapDefinition& m_map;
    const WorldPlan& m_plan;
    std::unique_ptr<LayerData> m_searchMemory;  // for searches on the map during the simulation
    std::map<int64_t, Entry> m_awake;
    std::set<int64_t> m_touched;  // may differ from their stored form
    std::set<int64_t> m_unreadable;
    std::list<Simulation> m_simulations;  // in the order of their start
    std::map<int64_t, Land> m_lands;
    bool m_mayHaveIdle = false;  // restIdleCities() has to look for cities that may rest
    bool m_isTicking = false;
    std::vector<int64_t> m_unpublished;  // simulated during the running tick, not published yet
    std::map<int64_t, CityOutline> m_outlines;
    bool m_hasOutlines = false;
};
