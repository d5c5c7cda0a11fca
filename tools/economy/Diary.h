#pragma once

#include "base/DateTime.h"

#include <array>
#include <map>
#include <set>
#include <string>

/// What a player does in a visit.
enum class Activity { Fetch, Build, Improve, Study, RankUp, Trade, Clear, Fight };

/// Records what happens on a player's days, and prints it.
class Diary {
public:
    explicit Diary(bool printsEverything) : m_printsEverything(printsEverything) {}

    void beginVisit(DateTime::Duration now);
    void endVisit();
    void note(Activity activity) { ++m_activitiesOfVisit[size_t(activity)]; }

    /// Prints an event when it happens for the first time. An asterisk before its name begins a new period, whose sums
    /// are printed at its end.
    void noteFirst(DateTime::Duration now, const std::string& event, const std::string& state);
    /// Records what the next house lacks at the end of a visit.
    void noteLack(const std::string& reason) { m_lack = reason; }

    void printSum(DateTime::Duration now);

private:
    static constexpr size_t kNumActivities = size_t(Activity::Fight) + 1;
    struct Period {
        int visits = 0;
        int idle = 0;  // visits with nothing to do
        std::array<int, kNumActivities> activities{};
        std::map<std::string, DateTime::Duration> waits;  // by what the next house lacked
    };
    bool isIdle() const;
    void print(const Period& period) const;

    bool m_printsEverything;            // otherwise only the events that begin a period
    DateTime::Duration m_visitStart{};  // since the start of the game, as in all functions
    std::array<int, kNumActivities> m_activitiesOfVisit{};
    std::string m_lack;              // what the next house lacked at the end of the visit
    std::set<std::string> m_events;  // that have happened
    Period m_period;                 // the present one
    Period m_all;                    // the whole game
};

/// Returns "0:04:30" on the first day, later "day 12.5".
std::string formatTime(DateTime::Duration time);
