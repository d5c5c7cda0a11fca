#include "world/RateLimiter.h"

#include "base/Find.h"

#include <algorithm>

bool RateLimiter::isAllowed(const std::string& key, Clock::time_point now) const
{
    const auto* recoveredAt = findIn(m_recoveredAt, key);
    if (!recoveredAt) return true;
    const auto recoveryAfterUse = *recoveredAt - now + m_interval;  // each use makes the recovery an interval longer
    return recoveryAfterUse <= m_interval * m_limit;
}

void RateLimiter::count(const std::string& key, Clock::time_point now)
{
    if (key.empty()) return;
    dropRecovered(now);
    Clock::time_point& recoveredAt = m_recoveredAt.try_emplace(key, now).first->second;
    recoveredAt = std::max(recoveredAt, now) + m_interval;
}

bool RateLimiter::tryUse(const std::string& key, Clock::time_point now)
{
    if (!isAllowed(key, now)) return false;
    count(key, now);
    return true;
}

/// Keys come from outside, so their number is limited.
void RateLimiter::dropRecovered(Clock::time_point now)
{
    constexpr size_t kMaxKeys = 200'000;
    if (m_recoveredAt.size() < m_nextCleaning) return;
    std::erase_if(m_recoveredAt, [now](const auto& entry) { return entry.second <= now; });
    if (m_recoveredAt.size() > kMaxKeys) m_recoveredAt.clear();
    m_nextCleaning = std::max(kFirstCleaning, 2 * m_recoveredAt.size());
}
