#pragma once

#include "base/Clock.h"

#include <algorithm>
#include <utility>

/// Another clock whose real time stands still while the program sleeps, because the machine is suspended or the process
/// stopped: no wait for a server ends then. It has to be read in every frame.
class AwakeClock : public Clock {
public:
    static constexpr int64_t kLongestFrame = 15'000;  // milliseconds; a sleep counts as a frame of this length

    explicit AwakeClock(const Clock& clock)
        : m_clock(clock),
          m_lastRead(clock.machineMilliseconds()),
          m_awake(m_lastRead)
    {
    }

    int64_t milliseconds() const override { return m_clock.milliseconds(); }
    int64_t machineMilliseconds() const override
    {
        const int64_t now = m_clock.machineMilliseconds();
        m_awake += std::min(now - std::exchange(m_lastRead, now), kLongestFrame);
        return m_awake;
    }

private:
    const Clock& m_clock;
    mutable int64_t m_lastRead, m_awake;
};
