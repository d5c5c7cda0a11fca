#pragma once

#include "base/Record.h"
#include "model/records/Glory.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

class World;
struct Citizen;

// clang-format off

/// How far a world is in its history.
RECORD(Calendar, Record,
    (DateTime, startDate),
    (int32_t, epoch, 1),
    (int32_t, round, 1),                    // of this epoch
    (DateTime, roundEnds),                  // a Monday, 00:00
    (int32_t, lastRoundWinningHouse, -1),
    (std::optional<GloryRoundEndInfo>, lastRound),
    (std::vector<int32_t>, lastPlaces),     // the houses as they finished the epoch before, the first at the front
    (DateTime, runsSince),                  // when it last went on after nobody had run it
    (int64_t, rested))                      // seconds in which nobody ran it, all in all

// clang-format on

/// What comes round again. Where several fall on one moment they happen in this order.
enum class Recurring {
    TownGoods,   // every hour
    SenateBill,  // the same
    Sieges,      // every twelve hours
    CityGlory,   // every day at 00:00, from here …
    SenatePower,
    TributeHall,
    MarketStocks,
    CityVotes,
    SmallAlliances,
    AbsentNewcomers,
    OldReports,  // … to here
    GloryRound,  // on Monday at 00:00, after the day
};

/// What happens in a world by itself: what ends for somebody at a time, and what every hour, day and round brings. Each
/// family hangs in its own by one line. What nobody lived through, because no one ran the world, happens afterwards in
/// its order and at its own time; of hours only the last eight count then, of days the last one.
class WorldClock {
public:
    WorldClock(World& world, DateTime& now);

    /// `next` tells from a citizen's record when something of this kind ends for him, and `end` ends it. The record
    /// alone decides: whoever changes it needs to tell nobody. Never = DateTime::maximum().
    using Next = DateTime (*)(const Citizen& citizen);
    using End = void (*)(World& world, Citizen& citizen);
    void ends(const char* kind, Next next, End end) { m_kinds[kind] = {next, end}; }
    /// The same for what the world has only one of, or lists itself.
    using NextOfWorld = DateTime (*)(const World& world);
    using Happen = void (*)(World& world);
    void ends(const char* kind, NextOfWorld next, Happen end) { m_kindsOfWorld[kind] = {next, end}; }

    void every(Recurring event, Happen happen) { m_recurring.emplace(event, happen); }

    /// What somebody can be late for. Time when nobody ran the world counts for nobody: `putOff` gives him as much
    /// more.
    using PutOff = void (*)(World& world, int64_t seconds);
    void waits(PutOff putOff) { m_patient.push_back(putOff); }
    /// Nobody has run the world for so long.
    void rest(int64_t seconds);

    /// A citizen's record has changed, and with it what ends for him.
    void look(const Citizen& citizen);
    /// Everything that is due happens.
    void run(DateTime from, DateTime until);
    /// What ends for him by then has ended.
    void run(const Citizen& citizen, DateTime until);

    Calendar calendar;
    /// For a world without a history.
    void begin(DateTime startDate);

private:
    struct Due {
        int64_t number = 0;
        DateTime time;
        std::string kind;
        int64_t ownerID = 0;
    };
    void lookAtWorld();
    void note(const char* kind, int64_t ownerID, DateTime time);
    std::optional<Due> findNext(DateTime until, int64_t ownerID);
    void endUntil(DateTime from, DateTime until, int64_t ownerID = kEverybody);
    void end(const Due& due);
    void happen(Recurring event);
    void endRound(DateTime from, DateTime until);

    static constexpr int64_t kEverybody = -1, kTheWorld = 0;

    World& m_world;
    DateTime& m_now;  // the world's: each thing happens at its own time
    std::map<std::string, std::pair<Next, End>, std::less<>> m_kinds;
    std::map<std::string, std::pair<NextOfWorld, Happen>, std::less<>> m_kindsOfWorld;
    std::multimap<Recurring, Happen> m_recurring;
    std::vector<PutOff> m_patient;
};
