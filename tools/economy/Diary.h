#pragma once

#include <array>
#include <cstdint>
#include <map>
#include <set>
#include <string>

/// What a player does in a visit.
enum class Deed { Fetch, Build, Improve, Study, RankUp, Trade, Clear, Fight };

/// Records what happens on a player's days, and prints it.
class Diary {
public:
    explicit Diary(bool printsEverything) : m_printsEverything(printsEverything) {}

    void beginVisit(int64_t seconds);
    void endVisit();
    void note(Deed deed) { ++m_visit[size_t(deed)]; }
    bool isIdle() const;

    /// Prints an event that happens for the first time.
    void first(int64_t seconds, const std::string& event, const std::string& state);
    /// Records what the next house lacks at the end of a visit.
    void waitsFor(const std::string& reason) { m_waitsFor = reason; }

    void printSum(int64_t seconds);

private:
    static constexpr size_t kNumDeeds = size_t(Deed::Fight) + 1;
    struct Period {
        int visits = 0;
        int idle = 0;
        std::array<int, kNumDeeds> deeds{};
        std::map<std::string, int64_t> waits;  // in seconds
    };
    void print(const Period& period) const;

    bool m_printsEverything;
    int64_t m_now = 0;
    std::array<int, kNumDeeds> m_visit{};
    std::string m_waitsFor;
    std::set<std::string> m_known;
    Period m_period;
    Period m_all;
};

/// Returns "0:04:30" on the first day, later "day 12.5".
std::string formatTime(int64_t seconds);
