/*
 * Collects what a player does between beginVisit() and endVisit(), and adds it to two sums at
 * once, the present period and the whole game. Waiting times are added later, when the next visit
 * begins and their length is known.
 */
#include "tools/economy/Diary.h"

#include <algorithm>
#include <cstdio>
#include <numeric>
#include <utility>
#include <vector>

namespace {

// In the order of Activity
constexpr const char* kActivityNames[] = {"fetched", "built",  "improved", "studied",
                                          "rose",    "traded", "cleared",  "fought"};

}

// Pads the numbers so that columns line up; 300 hours become day 12.5.
std::string formatTime(DateTime::Duration time)
{
    char text[40];
    if (time < 24h)
        std::snprintf(text, sizeof text, "%2d:%02d:%02d", int(time / 1h), int(time % 1h / 1min), int(time % 1min / 1s));
    else std::snprintf(text, sizeof text, "day %5.1f", double(time / 24.0h));
    return text;
}

/// Returns whether the player has done nothing but fetch goods in this visit.
bool Diary::isIdle() const
{
    // A visit without any activity counts as idle, too.
    const int numActivities = std::accumulate(m_activitiesOfVisit.begin(), m_activitiesOfVisit.end(), 0);
    return numActivities == m_activitiesOfVisit[size_t(Activity::Fetch)];
}

void Diary::beginVisit(DateTime::Duration now)
{
    // Must run before m_visitStart changes: with a lack noted in a visit at 10 h and the next
    // visit at 18 h, 8 h are added for that reason.
    if (!m_lack.empty())
        for (Period* period : {&m_period, &m_all}) period->waits[m_lack] += now - m_visitStart;
    m_visitStart = now;
    m_activitiesOfVisit = {};
    m_lack.clear();
}

void Diary::endVisit()
{
    for (Period* period : {&m_period, &m_all}) {
        ++period->visits;
        period->idle += isIdle();
        for (size_t i = 0; i < kNumActivities; ++i) period->activities[i] += m_activitiesOfVisit[i];
    }
}

void Diary::print(const Period& period) const
{
    std::printf("            %d visits, %d without anything to do;", period.visits, period.idle);
    for (size_t i = 0; i < kNumActivities; ++i)
        if (period.activities[i]) std::printf(" %s %d", kActivityNames[i], period.activities[i]);
    std::vector<std::pair<DateTime::Duration, std::string>> waits;
    for (const auto& [reason, time] : period.waits) waits.emplace_back(time, reason);
    // The time comes first in each pair, so the longest waits lead.
    std::ranges::sort(waits, std::greater());
    constexpr size_t kPrintedWaits = 5;
    waits.resize(std::min(waits.size(), kPrintedWaits));
    if (!waits.empty()) std::printf("\n            the next house waited for");
    for (const auto& [time, reason] : waits) std::printf(" %s %.1f d;", reason.c_str(), double(time / 24.0h));
    std::printf("\n");
}

void Diary::noteFirst(DateTime::Duration now, const std::string& event, const std::string& state)
{
    if (!m_events.insert(event).second) return;
    const bool beginsPeriod = event.starts_with("*");
    // The visit in progress isn't in these sums yet; endVisit() adds it to the new period.
    if (beginsPeriod && m_period.visits > 0) {
        print(m_period);
        m_period = {};
    }
    if (beginsPeriod || m_printsEverything)
        std::printf("%s  %-28s %s\n", formatTime(now).c_str(), event.substr(beginsPeriod ? 1 : 0).c_str(),
                    state.c_str());
    std::fflush(stdout);
}

void Diary::printSum(DateTime::Duration now)
{
    // No further event ends the last period, so it is printed here.
    print(m_period);
    std::printf("%s  the end\n", formatTime(now).c_str());
    print(m_all);
}
