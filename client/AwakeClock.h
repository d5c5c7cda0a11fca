#pragma once

#include "base/Clock.h"

#include <algorithm>

/// Passes on the time of another clock, but machineMilliseconds() stands still while the machine is suspended or the
/// process is stopped: this time doesn't count as waiting for a server. The function has to be called in every frame.
class AwakeClock : public Clock {
public:
    /// The most time that counts between two calls. After a longer time the machine must have been suspended.
    static constexpr std::chrono::milliseconds kLongestFrame = 15s;

    explicit AwakeClock(const Clock& clock)
        : m_clock(clock),
          m_lastRead(clock.machineMilliseconds()),
          m_awakeTime(m_lastRead)
    {
    }

    int64_t milliseconds() const override { return m_clock.milliseconds(); }
    int64_t machineMilliseconds() const override
    {
        const int64_t now = m_clock.machineMilliseconds();
        m_awakeTime += std::min<int64_t>(now - m_lastRead, kLongestFrame / 1ms);
        m_lastRead = now;
        return m_awakeTime;
    }

private:
    const Clock& m_clock;
    mutable int64_t m_lastRead;
    mutable int64_t m_awakeTime;
};
