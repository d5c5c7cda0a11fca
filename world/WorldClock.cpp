#include "world/WorldClock.h"

#include "base/Log.h"
#include "world/World.h"

#include <set>

namespace {

constexpr auto kWeek = 7 * 24h;
constexpr auto kShortestRound = 4 * 24h;

struct Rhythm {
    DateTime::Duration length;
    int64_t most;  // so many of an absence count
};
Rhythm rhythmOf(Recurring what)
{
    if (what == Recurring::TownGoods || what == Recurring::SenateBill) return {1h, 8};
    if (what == Recurring::Sieges) return {12h, 1};
    if (what == Recurring::GloryRound) return {kWeek, 1'000};
    return {24h, 1};
}

DateTime mondayAfter(DateTime time) { return time.startOf(kWeek) + kWeek; }

}

WorldClock::WorldClock(World& world, DateTime& now) : m_world(world), m_now(now)
{
    // An event only says when to look: what happens then, the record decides.
    m_world.database().run("CREATE TABLE IF NOT EXISTS due (number INTEGER PRIMARY KEY AUTOINCREMENT, worldID INTEGER,"
                           " time INTEGER, kind TEXT, whose INTEGER, UNIQUE (worldID, kind, whose))");
    m_world.database().run("CREATE INDEX IF NOT EXISTS dueByTime ON due (worldID, time, number)");
}

void WorldClock::note(const char* kind, int64_t whose, DateTime time)
{
    const int64_t worldID = m_world.plan.worldID;
    if (time == DateTime::maximum())
        return m_world.database().run("DELETE FROM due WHERE worldID = ? AND kind = ? AND whose = ?", worldID,
                                      std::string_view(kind), whose);
    m_world.database().run("INSERT INTO due (worldID, time, kind, whose) VALUES (?, ?, ?, ?)"
                           " ON CONFLICT (worldID, kind, whose) DO UPDATE SET time = excluded.time"
                           " WHERE time != excluded.time",
                           worldID, time.ticks, std::string_view(kind), whose);
}

void WorldClock::look(const Citizen& citizen)
{
    for (const auto& [kind, its] : m_kinds) note(kind.c_str(), citizen.userID, its.first(citizen));
}

void WorldClock::lookAtWorld()
{
    for (const auto& [kind, its] : m_kindsOfWorld) note(kind.c_str(), kTheWorld, its.first(m_world));
}

std::optional<WorldClock::Due> WorldClock::findNext(DateTime until, int64_t whose)
{
    Database::Rows rows = m_world.database().rows("SELECT number, time, kind, whose FROM due WHERE worldID = ?"
                                                  " AND time <= ? AND (whose = ? OR ? = -1) ORDER BY time, number",
                                                  int64_t{m_world.plan.worldID}, until.ticks, whose, whose);
    if (!rows.next()) return {};
    return Due{rows.number(0), {rows.number(1), until.kind}, rows.text(2), rows.number(3)};
}

void WorldClock::endUntil(DateTime from, DateTime until, int64_t whose)
{
    const DateTime now = m_now;
    while (const auto due = m_world.database().isLost() ? std::nullopt : findNext(until, whose)) {
        m_now = std::max(due->time, from);  // an older version's record may name a time long gone
        end(*due);
    }
    m_now = now;
}

void WorldClock::end(const Due& due)
{
    const DateTime later = m_now + 1h;
    const auto kind = m_kinds.find(due.kind);
    const auto kindOfWorld = m_kindsOfWorld.find(due.kind);
    Citizen* citizen = due.whose != kTheWorld ? m_world.citizens.find(due.whose) : nullptr;
    if (kind != m_kinds.end() && citizen) {
        m_world.growPoints(*citizen);
        const auto& [next, end] = kind->second;
        if (next(*citizen) <= m_now) end(m_world, *citizen);  // it may have been put off since it was noted
        look(*citizen);
    } else if (kindOfWorld != m_kindsOfWorld.end()) {
        kindOfWorld->second.second(m_world);
        lookAtWorld();
    } else if (kind == m_kinds.end()) {
        note(due.kind.c_str(), due.whose, DateTime::maximum());  // this version knows nothing of the kind
    } else {
        note(due.kind.c_str(), due.whose, later);  // his record can't be read
    }
    if (const auto next = findNext(due.time, due.whose); next && next->number == due.number) {
        logError("What is due doesn't end: " + due.kind);
        note(due.kind.c_str(), due.whose, later);
    }
}

void WorldClock::run(const Citizen& citizen, DateTime until) { endUntil(m_now, until, citizen.userID); }

void WorldClock::run(DateTime from, DateTime until)
{
    std::set<std::pair<DateTime, Recurring>> moments;
    for (int number = 0; number <= int(Recurring::GloryRound); ++number) {
        const auto what = Recurring(number);
        const auto [length, most] = rhythmOf(what);
        DateTime time = until.startOf(length);
        for (int64_t count = 0; count < most && time > from; ++count, time -= length) moments.emplace(time, what);
    }
    lookAtWorld();
    const DateTime now = m_now;
    for (const auto& [time, what] : moments) {
        m_now = time;
        endUntil(from, m_now);
        if (what == Recurring::GloryRound) endRound(from, until);
        else happen(what);
    }
    m_now = now;
    endUntil(from, until);
}

void WorldClock::rest(int64_t seconds)
{
    calendar.rested += seconds;
    for (const PutOff putOff : m_patient) putOff(m_world, seconds);
}

void WorldClock::happen(Recurring what)
{
    for (auto [its, end] = m_recurring.equal_range(what); its != end; ++its) its->second(m_world);
    lookAtWorld();
}

/// An absence ends at most the running epoch, and one of over a week never the last: its round goes on until the Monday
/// after.
void WorldClock::endRound(DateTime from, DateTime until)
{
    if (m_now < calendar.roundEnds) return;
    const bool isLast = calendar.epoch >= m_world.settings().numEpochs;
    const bool goesOn = isLast && until - from > kWeek;
    const int epoch = calendar.epoch;
    if (!goesOn) happen(Recurring::GloryRound);
    calendar.roundEnds = mondayAfter(goesOn || calendar.epoch != epoch ? until : m_now);
}

void WorldClock::begin(DateTime startDate)
{
    calendar.startDate = startDate;
    calendar.roundEnds = mondayAfter(m_now + kShortestRound);
}
