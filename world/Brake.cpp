#include "world/Brake.h"

#include <algorithm>

bool Brake::isFree(const std::string& key, Clock::time_point now) const
{
    const auto found = m_restedAt.find(key);
    return found == m_restedAt.end() || found->second - now <= m_perTurn * (m_most - 1);
}

void Brake::count(const std::string& key, Clock::time_point now)
{
    dropRested(now);
    Clock::time_point& restedAt = m_restedAt.try_emplace(key, now).first->second;
    restedAt = std::max(restedAt, now) + m_perTurn;
}

bool Brake::allows(const std::string& key, Clock::time_point now)
{
    if (!isFree(key, now)) return false;
    count(key, now);
    return true;
}

/// Keys come from outside, so their number is limited.
void Brake::dropRested(Clock::time_point now)
{
    constexpr size_t kMostKeys = 200'000;
    if (m_restedAt.size() < m_nextCleaning) return;
    std::erase_if(m_restedAt, [now](const auto& entry) { return entry.second <= now; });
    if (m_restedAt.size() > kMostKeys) m_restedAt.clear();
    m_nextCleaning = std::max<size_t>(1'000, 2 * m_restedAt.size());
}
