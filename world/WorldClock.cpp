#include "world/WorldClock.h"

#include "base/Log.h"
#include "world/World.h"

#include <QScopeGuard>

#include <set>

namespace {

constexpr auto kWeek = 7 * 24h;
constexpr auto kShortestRound = 4 * 24h;

struct Interval {
    DateTime::Duration length;
    int64_t maxMissed;  // how many of those missed in an absence are made up for
};
Interval intervalOf(Recurring event)
{
    if (event == Recurring::TownGoods || event == Recurring::SenateBill) return {1h, 8};
    if (event == Recurring::Sieges) return {12h, 1};
    constexpr int64_t kAll = 1'000;
    if (event == Recurring::GloryRound) return {kWeek, kAll};
    return {24h, 1};
}

DateTime mondayAfter(DateTime time) { return time.startOf(kWeek) + kWeek; }

}

WorldClock::WorldClock(World& world, DateTime& now) : m_world(world), m_now(now)
{
    // A row only tells when to look: the record decides what happens then.
    m_world.database().run("CREATE TABLE IF NOT EXISTS due (number INTEGER PRIMARY KEY AUTOINCREMENT, worldID INTEGER,"
                           " time INTEGER, kind TEXT, whose INTEGER, UNIQUE (worldID, kind, whose))");
    m_world.database().run("CREATE INDEX IF NOT EXISTS dueByTime ON due (worldID, time, number)");
}

void WorldClock::setDue(const char* kind, int64_t ownerID, DateTime time)
{
    const int64_t worldID = m_world.plan.worldID;
    if (time == DateTime::maximum())
        return m_world.database().run("DELETE FROM due WHERE worldID = ? AND kind = ? AND whose = ?", worldID,
                                      std::string_view(kind), ownerID);
    m_world.database().run("INSERT INTO due (worldID, time, kind, whose) VALUES (?, ?, ?, ?)"
                           " ON CONFLICT (worldID, kind, whose) DO UPDATE SET time = excluded.time"
                           " WHERE time != excluded.time",
                           worldID, time.ticks, std::string_view(kind), ownerID);
}

void WorldClock::reschedule(const Citizen& citizen)
{
    for (const auto& [kind, functions] : m_kinds) setDue(kind.c_str(), citizen.userID, functions.first(citizen));
}

void WorldClock::rescheduleWorldEvents()
{
    for (const auto& [kind, functions] : m_kindsOfWorld) setDue(kind.c_str(), kTheWorld, functions.first(m_world));
}

std::optional<WorldClock::Due> WorldClock::findNext(DateTime until, int64_t ownerID)
{
    Database::Rows rows = m_world.database().rows("SELECT number, time, kind, whose FROM due WHERE worldID = ?"
                                                  " AND time <= ? AND (whose = ? OR ? = -1) ORDER BY time, number",
                                                  int64_t{m_world.plan.worldID}, until.ticks, ownerID, ownerID);
    if (!rows.next()) return {};
    return Due{rows.number(0), {rows.number(1), until.kind}, rows.text(2), rows.number(3)};
}

void WorldClock::runUntil(DateTime from, DateTime until, int64_t ownerID)
{
    const DateTime now = m_now;
    const auto resetTime = qScopeGuard([&] { m_now = now; });  // an event may throw NotReady
    while (const auto due = m_world.database().isLost() ? std::nullopt : findNext(until, ownerID)) {
        m_now = std::max(due->time, from);  // a record of an older version may name a time long past
        runEvent(*due);
    }
}

void WorldClock::runEvent(const Due& due)
{
    const DateTime nextAttempt = m_now + 1h;
    const auto kind = m_kinds.find(due.kind);
    const auto kindOfWorld = m_kindsOfWorld.find(due.kind);
    Citizen* citizen = due.ownerID != kTheWorld ? m_world.citizens.find(due.ownerID) : nullptr;
    if (kind != m_kinds.end() && citizen) {
        m_world.growPoints(*citizen);
        const auto& [next, end] = kind->second;
        if (next(*citizen) <= m_now) end(m_world, *citizen);  // it may have been postponed since it was scheduled
        const bool isRemoved = !m_world.citizens.read(due.ownerID);  // by the event
        if (!isRemoved) reschedule(*citizen);
        else
            m_world.database().run("DELETE FROM due WHERE worldID = ? AND whose = ?", int64_t{m_world.plan.worldID},
                                   due.ownerID);
    } else if (kindOfWorld != m_kindsOfWorld.end()) {
        kindOfWorld->second.second(m_world);
        rescheduleWorldEvents();
    } else if (kind == m_kinds.end()) {
        setDue(due.kind.c_str(), due.ownerID, DateTime::maximum());  // a kind that only another version knows
    } else {
        setDue(due.kind.c_str(), due.ownerID, nextAttempt);  // the owner's record can't be read
    }
    if (const auto next = findNext(due.time, due.ownerID); next && next->number == due.number) {
        logError("This event is still due after it was carried out: " + due.kind);
        setDue(due.kind.c_str(), due.ownerID, nextAttempt);
    }
}

void WorldClock::run(const Citizen& citizen, DateTime until) { runUntil(m_now, until, citizen.userID); }

void WorldClock::run(DateTime from, DateTime until)
{
    std::set<std::pair<DateTime, Recurring>> moments;
    for (int number = 0; number <= int(Recurring::GloryRound); ++number) {
        const auto event = Recurring(number);
        const auto [length, maxMissed] = intervalOf(event);
        DateTime time = until.startOf(length);
        for (int64_t count = 0; count < maxMissed && time > from; ++count) {
            moments.emplace(time, event);
            time -= length;
        }
    }
    rescheduleWorldEvents();
    const DateTime now = m_now;
    for (const auto& [time, event] : moments) {
        m_now = time;
        runUntil(from, m_now);
        if (event == Recurring::GloryRound) endRound(from, until);
        else runRecurring(event);
    }
    m_now = now;
    runUntil(from, until);
}

void WorldClock::addAbsence(int64_t seconds)
{
    calendar.rested += seconds;
    for (const Postpone postpone : m_postponements) postpone(m_world, seconds);
}

void WorldClock::runRecurring(Recurring event)
{
    const auto [first, end] = m_recurring.equal_range(event);
    for (auto next = first; next != end; ++next) next->second(m_world);
    rescheduleWorldEvents();
}

/// Ends the running round if it is due. An absence ends at most the running epoch. One of over a week never ends the
/// last epoch: its round continues until the following Monday.
void WorldClock::endRound(DateTime from, DateTime until)
{
    if (m_now < calendar.roundEnds) return;
    const bool isLast = calendar.epoch >= m_world.settings().numEpochs;
    const bool continues = isLast && until - from > kWeek;
    const int epoch = calendar.epoch;
    if (!continues) runRecurring(Recurring::GloryRound);
    calendar.roundEnds = mondayAfter(continues || calendar.epoch != epoch ? until : m_now);
}

void WorldClock::begin(DateTime startDate)
{
    calendar.startDate = startDate;
    calendar.roundEnds = mondayAfter(m_now + kShortestRound);
}
