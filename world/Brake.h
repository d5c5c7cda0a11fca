#pragma once

#include <chrono>
#include <string>
#include <unordered_map>

/// Limits how often something may be done: `most` times at once, and as often again within `within`, spread evenly.
/// Each key (a sender, an account, or both) is counted for itself.
class Brake {
public:
    using Clock = std::chrono::steady_clock;

    Brake(int most, Clock::duration within) : m_most(most), m_perTurn(within / most) {}

    bool isFree(const std::string& key, Clock::time_point now = Clock::now()) const;
    void count(const std::string& key, Clock::time_point now = Clock::now());
    /// Returns whether it may be done now, and counts it if so.
    bool allows(const std::string& key, Clock::time_point now = Clock::now());
    void forget(const std::string& key) { m_restedAt.erase(key); }

private:
    void dropRested(Clock::time_point now);

    const int m_most;
    const Clock::duration m_perTurn;                                // until one more is allowed
    std::unordered_map<std::string, Clock::time_point> m_restedAt;  // when the whole allowance is available again
    size_t m_nextCleaning = 1'000;
};
