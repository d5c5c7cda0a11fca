#pragma once

#include <chrono>
#include <string>
#include <unordered_map>

/// How often somebody may do something: `most` times at once, and as often again within a time, evenly. Each key is
/// counted for itself: a sender, an account, or both.
class Brake {
public:
    using Clock = std::chrono::steady_clock;

    Brake(int most, Clock::duration within) : m_most(most), m_perTurn(within / most) {}

    bool isFree(const std::string& key, Clock::time_point now = Clock::now()) const;
    void count(const std::string& key, Clock::time_point now = Clock::now());
    /// Counts it, too, unless it is too often.
    bool allows(const std::string& key, Clock::time_point now = Clock::now());
    void forget(const std::string& key) { m_restedAt.erase(key); }

private:
    void dropRested(Clock::time_point now);

    const int m_most;
    const Clock::duration m_perTurn;                                // until one more is free
    std::unordered_map<std::string, Clock::time_point> m_restedAt;  // when all are free again
    size_t m_nextCleaning = 1'000;
};
