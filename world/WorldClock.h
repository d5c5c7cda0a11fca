#pragma once

#include "base/Record.h"
#include "model/records/Glory.h"
#include "world/Absence.h"

#include <functional>
#include <map>
#include <optional>
#include <string>

class World;
struct Citizen;

// clang-format off

/// The state of a world's history.
RECORD(Calendar, Record,
    (DateTime, startDate),
    (int32_t, epoch, 1),
    (int32_t, round, 1),    // within the epoch
    (DateTime, roundEnds),  // a Monday, 00:00
    (int32_t, lastRoundWinningHouse, -1),
    (std::optional<GloryRoundEndInfo>, lastRound),
    (std::vector<int32_t>, lastPlaces),  // the houses in the order of the previous epoch's result, the winner first
    (DateTime, runsSince),               // the end of the last absence
    (int64_t, rested),                   // the server's total downtime, in seconds
    (std::vector<Absence>, absences),    // the last ones

    // Only set while the server makes up for the events of an absence:
    (DateTime, missedSince),    // the start of the absence
    (DateTime, lastMissed),     // the time of the recurring event that was carried out last
    (int32_t, lastMissedKind))  // the number of this event in `Recurring`

// clang-format on

/// The usual length of a glory round, from Monday to Monday. A world's first round takes four to eleven days.
constexpr auto kGloryRound = 7 * 24h;

/// Recurring events. Those that fall on one moment happen in this order.
enum class Recurring {
    TownGoods,   // every hour
    SenateBill,  // every hour
    Sieges,      // every twelve hours
    CityGlory,   // every day at 00:00, down to OldReports
    SenatePower,
    TributeHall,
    MarketStocks,
    CityVotes,  // not used by the game; keeps its place, as Calendar::lastMissedKind stores these numbers
    SmallAlliances,
    AbsentNewcomers,
    OldReports,
    GloryRound,  // on Monday at 00:00, after the daily ones
};

/// Schedules what happens in a world without a player's call: events that end something at a given time, and recurring
/// ones. ScheduledEvents.cpp registers them all. Events that fell into an absence of the server are carried out later
/// in their order and at their own times. Of the hourly ones only the last eight count, of the daily ones only the
/// last.
class WorldClock {
public:
    WorldClock(World& world, DateTime& now);

    /// Registers an event of a citizen. `next` reads the citizen's record and returns the event's due time,
    /// DateTime::maximum() for never; `end` carries it out. The schedule follows each change of the record, so callers
    /// needn't announce one.
    using Next = DateTime (*)(const Citizen& citizen);
    using End = void (*)(World& world, Citizen& citizen);
    void schedule(const char* kind, Next next, End end) { m_citizensEvents[kind] = {next, end}; }
    /// Registers an event of the world as a whole.
    using NextOfWorld = DateTime (*)(const World& world);
    using Happen = void (*)(World& world);
    void schedule(const char* kind, NextOfWorld next, Happen happen) { m_worldsEvents[kind] = {next, happen}; }

    void every(Recurring event, Happen happen) { m_recurring.emplace(event, happen); }

    /// Registers deadlines that an absence of the server postpones. `postpone` is called when the server runs again,
    /// before the time is set to the end of the absence. Deadlines of persons follow Absence::postpone(). What only
    /// concerns simulated citizens isn't postponed.
    using Postpone = void (*)(World& world, const Absence& absence);
    void afterAbsence(Postpone postpone) { m_postponements.push_back(postpone); }
    /// Postpones all deadlines by an absence.
    void addAbsence(const Absence& absence);
    /// Returns when a span ends that a person has been given at `start`, with all absences since then.
    DateTime endOf(DateTime start, DateTime::Duration span) const
    {
        return postpone(start + span, calendar.absences, start);
    }
    /// Returns for how long the server didn't run since the world began.
    std::chrono::seconds totalAbsence() const { return calendar.rested * 1s; }

    /// Schedules a citizen's events anew after a change of the record.
    void reschedule(const Citizen& citizen);
    /// Carries out all events between two times. Must not be called while isBehind().
    void run(DateTime from, DateTime until);
    /// Begins to carry out the events of an absence that began at `from`. runNextMissed() carries out one at a time;
    /// isBehind() returns whether any are left.
    void beginMissed(DateTime from);
    bool isBehind() const { return calendar.missedSince != DateTime(); }
    void runNextMissed();
    /// Returns the citizens whose events come next.
    std::vector<int64_t> listNextOwners(int maxOwners) const;
    /// Carries out one citizen's events that are due.
    void run(const Citizen& citizen, DateTime until);

    Calendar calendar;
    /// Starts the history of a new world.
    void begin(DateTime startDate);

private:
    struct CitizensEvent {
        Next next;
        End end;
    };
    struct WorldsEvent {
        NextOfWorld next;
        Happen happen;
    };
    struct Due {
        int64_t number = 0;  // the row's key in the table of due events
        DateTime time;
        std::string kind;
        int64_t ownerID = 0;
    };
    void rescheduleWorldEvents();
    void setDue(const char* kind, int64_t ownerID, DateTime time);
    std::optional<Due> findNext(DateTime until, int64_t ownerID);
    void runUntil(DateTime from, DateTime until, int64_t ownerID = kAnyOwner);
    void runEvent(const Due& due);
    void runRecurring(Recurring event, DateTime from, DateTime until);
    void callHandlersOf(Recurring event);
    void endRound(DateTime from, DateTime until);

    // Owners of events.
    static constexpr int64_t kAnyOwner = -1;
    static constexpr int64_t kTheWorld = 0;

    World& m_world;
    DateTime& m_now;  // the world's time, set to each event's own time while it is carried out
    std::map<std::string, CitizensEvent, std::less<>> m_citizensEvents;  // by kind
    std::map<std::string, WorldsEvent, std::less<>> m_worldsEvents;      // by kind
    std::multimap<Recurring, Happen> m_recurring;
    std::vector<Postpone> m_postponements;
};
