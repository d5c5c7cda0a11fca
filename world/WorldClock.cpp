#include "world/WorldClock.h"

#include "base/Find.h"
#include "base/Log.h"
#include "model/empire/Reach.h"
#include "world/World.h"
#include "world/players/Progress.h"

#include <QScopeGuard>

#include <set>

namespace {

constexpr auto kShortestRound = 4 * 24h;
constexpr Recurring kLastRecurring = Recurring::GloryRound;

struct Interval {
    DateTime::Duration length;
    int64_t maxMissed;  // after an absence only this many events, the last ones, are carried out
};
Interval intervalOf(Recurring event)
{
    if (event == Recurring::TownGoods || event == Recurring::SenateBill) return {.length = 1h, .maxMissed = 8};
    if (event == Recurring::Sieges) return {.length = kTimeBetweenDecays, .maxMissed = 1};
    constexpr int64_t kAll = 1000;  // more weeks than any absence has
    if (event == Recurring::GloryRound) return {.length = kGloryRound, .maxMissed = kAll};
    return {.length = 24h, .maxMissed = 1};
}

using Occasion = std::pair<DateTime, Recurring>;

/// Returns the recurring events between two times, in their order.
std::set<Occasion> listRecurring(DateTime from, DateTime until)
{
    std::set<Occasion> occasions;
    for (const Recurring event : allBetween(Recurring::TownGoods, kLastRecurring)) {
        const auto [length, maxMissed] = intervalOf(event);
        DateTime time = until.startOf(length);
        for (int64_t count = 0; count < maxMissed && time > from; ++count) {
            occasions.emplace(time, event);
            time -= length;
        }
    }
    return occasions;
}

DateTime mondayAfter(DateTime time) { return time.endOf(kGloryRound); }

}

WorldClock::WorldClock(World& world, DateTime& now) : m_world(world), m_now(now)
{
    // A row only tells when to check an event's owner: the owner's record decides what happens then.
    m_world.database().run("CREATE TABLE IF NOT EXISTS due (number INTEGER PRIMARY KEY AUTOINCREMENT, worldID INTEGER,"
                           " time INTEGER, kind TEXT, whose INTEGER, UNIQUE (worldID, kind, whose))");
    m_world.database().run("CREATE INDEX IF NOT EXISTS dueByTime ON due (worldID, time, number)");
}

void WorldClock::setDue(const char* kind, int64_t ownerID, DateTime time)
{
    const int64_t worldID = m_world.plan.worldID;
    if (time == DateTime::maximum())
        return m_world.database().run("DELETE FROM due WHERE worldID = ? AND kind = ? AND whose = ?", worldID, kind,
                                      ownerID);
    m_world.database().run("INSERT INTO due (worldID, time, kind, whose) VALUES (?, ?, ?, ?)"
                           " ON CONFLICT (worldID, kind, whose) DO UPDATE SET time = excluded.time"
                           " WHERE time != excluded.time",
                           worldID, time.ticks, kind, ownerID);
}

void WorldClock::reschedule(const Citizen& citizen)
{
    for (const auto& [kind, event] : m_citizensEvents) setDue(kind.c_str(), citizen.userID, event.next(citizen));
}

void WorldClock::rescheduleWorldEvents()
{
    for (const auto& [kind, event] : m_worldsEvents) setDue(kind.c_str(), kTheWorld, event.next(m_world));
}

std::optional<WorldClock::Due> WorldClock::findNext(DateTime until, int64_t ownerID)
{
    const bool isOfAnyOwner = ownerID == kAnyOwner;
    Database::Rows rows = m_world.database().rows("SELECT number, time, kind, whose FROM due WHERE worldID = ?"
                                                  " AND time <= ? AND (? OR whose = ?) ORDER BY time, number",
                                                  m_world.plan.worldID, until.ticks, isOfAnyOwner, ownerID);
    if (!rows.next()) return {};
    return Due{rows.number(0), rows.time(1), rows.text(2), rows.number(3)};
}

void WorldClock::runUntil(DateTime from, DateTime until, int64_t ownerID)
{
    const DateTime now = m_now;
    const auto resetTime = qScopeGuard([&] { m_now = now; });  // an event may throw NotReady
    while (!m_world.database().isTransactionLost()) {
        const auto due = findNext(until, ownerID);
        if (!due) break;
        m_now = std::max(due->time, from);  // a record of an older version may name a time long past
        runEvent(*due);
    }
}

void WorldClock::runEvent(const Due& due)
{
    const DateTime nextAttempt = m_now + 1h;
    const auto* citizensEvent = findIn(m_citizensEvents, due.kind);
    const auto* worldsEvent = findIn(m_worldsEvents, due.kind);
    Citizen* citizen = due.ownerID != kTheWorld ? m_world.citizens.find(due.ownerID) : nullptr;
    if (citizensEvent && citizen) {
        updateEpoch(m_world, *citizen);
        m_world.growPoints(*citizen);
        const bool isPostponed = citizensEvent->next(*citizen) > m_now;  // since it was scheduled
        if (!isPostponed) citizensEvent->end(m_world, *citizen);
        const bool isRemoved = !m_world.citizens.read(due.ownerID);  // by the event
        if (!isRemoved) reschedule(*citizen);
        else
            m_world.database().run("DELETE FROM due WHERE worldID = ? AND whose = ?", m_world.plan.worldID,
                                   due.ownerID);
    } else if (worldsEvent) {
        worldsEvent->happen(m_world);
        rescheduleWorldEvents();
    } else if (!citizensEvent) {
        setDue(due.kind.c_str(), due.ownerID, DateTime::maximum());  // a kind that only another version knows
    } else {
        setDue(due.kind.c_str(), due.ownerID, nextAttempt);  // the owner's record can't be read
    }
    if (const auto next = findNext(due.time, due.ownerID); next && next->number == due.number) {
        logError("This event is still due after it was carried out: " + due.kind);
        setDue(due.kind.c_str(), due.ownerID, nextAttempt);
    }
}

void WorldClock::run(const Citizen& citizen, DateTime until)
{
    const DateTime earliest = isBehind() ? calendar.missedSince : m_now;  // overdue events happen at this time
    runUntil(earliest, until, citizen.userID);
}

void WorldClock::run(DateTime from, DateTime until)
{
    rescheduleWorldEvents();
    const DateTime now = m_now;
    for (const auto& [time, event] : listRecurring(from, until)) {
        m_now = time;
        runUntil(from, m_now);
        runRecurring(event, from, until);
    }
    m_now = now;  // without a guard: events only throw while a request is carried out
    runUntil(from, until);
}

void WorldClock::beginMissed(DateTime from)
{
    if (isBehind()) return;  // the server has stopped again before it had made up for the last absence
    calendar.missedSince = from;
    // All events at `from` have happened. runNextMissed() continues after the last of them.
    calendar.lastMissed = from;
    calendar.lastMissedKind = toInt(kLastRecurring);
}

void WorldClock::runNextMissed()
{
    const DateTime now = m_now;
    const DateTime from = calendar.missedSince;
    const auto resetTime = qScopeGuard([&] { m_now = now; });  // an event may throw NotReady
    rescheduleWorldEvents();
    const std::set<Occasion> recurring = listRecurring(from, now);
    const Occasion lastDone{calendar.lastMissed, Recurring(calendar.lastMissedKind)};
    const auto next = recurring.upper_bound(lastDone);
    const DateTime nextTime = next == recurring.end() ? now : next->first;
    if (const auto due = findNext(nextTime, kAnyOwner)) {  // comes before the next recurring event
        m_now = std::max(due->time, from);
        return runEvent(*due);
    }
    if (next == recurring.end()) {
        calendar.missedSince = calendar.lastMissed = {};
        calendar.lastMissedKind = 0;
        return;
    }
    m_now = next->first;
    runRecurring(next->second, from, now);
    calendar.lastMissed = next->first;
    calendar.lastMissedKind = toInt(next->second);
}

std::vector<int64_t> WorldClock::listNextOwners(int maxOwners) const
{
    return m_world.database().numbers(
        "SELECT whose FROM due WHERE worldID = ? AND time <= ? AND whose != ? ORDER BY time, number LIMIT ?",
        m_world.plan.worldID, m_now.ticks, kTheWorld, maxOwners);
}

void WorldClock::addAbsence(const Absence& absence)
{
    constexpr size_t kMaxAbsences = 20;  // a deadline is over after a few of them
    calendar.rested += absence.length() / 1s;
    calendar.runsSince = absence.until;
    calendar.absences.push_back(absence);
    if (calendar.absences.size() > kMaxAbsences) calendar.absences.erase(calendar.absences.begin());
    for (const Postpone postpone : m_postponements) postpone(m_world, absence);
}

void WorldClock::runRecurring(Recurring event, DateTime from, DateTime until)
{
    if (event == Recurring::GloryRound) endRound(from, until);
    else callHandlersOf(event);
}

void WorldClock::callHandlersOf(Recurring event)
{
    const auto [first, end] = m_recurring.equal_range(event);
    for (auto next = first; next != end; ++next) next->second(m_world);
    rescheduleWorldEvents();
}

/// Ends the running round if it is due.
void WorldClock::endRound(DateTime from, DateTime until)
{
    if (m_now < calendar.roundEnds) return;
    const bool isLastEpoch = calendar.epoch >= m_world.settings().numEpochs;
    const bool isLongAbsence = until - from > kGloryRound;
    if (isLastEpoch && isLongAbsence) {  // the world doesn't end before players can return
        calendar.roundEnds = mondayAfter(until);
        return;
    }
    const int runningEpoch = calendar.epoch;
    callHandlersOf(Recurring::GloryRound);
    const bool hasEpochEnded = calendar.epoch != runningEpoch;
    // An absence ends at most one epoch: the new epoch's first round ends after the absence.
    calendar.roundEnds = mondayAfter(hasEpochEnded ? until : m_now);
}

void WorldClock::begin(DateTime startDate)
{
    calendar.startDate = startDate;
    calendar.roundEnds = mondayAfter(m_now + kShortestRound);
}
