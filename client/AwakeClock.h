#pragma once

#include "base/Clock.h"

#include <algorithm>

/// Passes on the time of another clock, but machineMilliseconds() stands still while the machine is suspended or the
/// process is stopped, so that no wait for a server ends then. It has to be called in every frame.
class AwakeClock : public Clock {
public:
    /// Milliseconds. If more have passed between two calls, the machine was suspended; they count as this many.
    static constexpr int64_t kLongestFrame = 15'000;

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
        m_awakeTime += std::min(now - m_lastRead, kLongestFrame);
        m_lastRead = now;
        return m_awakeTime;
    }

private:
    const Clock& m_clock;
    mutable int64_t m_lastRead;
    mutable int64_t m_awakeTime;
};
