#pragma once

#include <chrono>
#include <string>
#include <unordered_map>

/// Limits how often something may be done: `limit` times at once, and as often again within `period`, spread evenly.
/// Each key (a sender, an account, or both) is counted for itself. Requests from this machine have no sender and no
/// limit: a web server on it may forward those of all players without their addresses.
class RateLimiter {
public:
    using Clock = std::chrono::steady_clock;

    RateLimiter(int limit, Clock::duration period) : m_limit(limit), m_interval(period / limit) {}

    bool isAllowed(const std::string& key, Clock::time_point now = Clock::now()) const;
    void count(const std::string& key, Clock::time_point now = Clock::now());
    /// Returns whether it may be done now, and counts it if so.
    bool tryUse(const std::string& key, Clock::time_point now = Clock::now());
    void reset(const std::string& key) { m_recoveredAt.erase(key); }

private:
    void dropRecovered(Clock::time_point now);

    const int m_limit;
    const Clock::duration m_interval;                                  // until one more is allowed
    std::unordered_map<std::string, Clock::time_point> m_recoveredAt;  // when the whole allowance is available again
    static constexpr size_t kFirstCleaning = 1000;
    size_t m_nextCleaning = kFirstCleaning;  // the number of keys at which recovered ones are dropped
};
