#pragma once

#include "base/Clock.h"
#include "base/DateTime.h"

/// The time of a server. Rules and countdowns use the game server's, never the machine's clock.
class ServerClock {
public:
    explicit ServerClock(const Clock& clock) : m_clock(clock) {}

    /// False until a server has told the time.
    bool isSystemTimeValid() const { return m_baseSystemTime != DateTime(); }

    DateTime getCurrentSystemTime() const
    {
        return m_baseSystemTime + (m_clock.milliseconds() - m_baseLocalTime) * 1ms;
    }
    int64_t secondsUntil(DateTime time) const { return (time - getCurrentSystemTime()) / 1s; }
    void setCurrentSystemTime(DateTime time)
    {
        m_baseSystemTime = time;
        m_baseLocalTime = m_clock.milliseconds();
    }

private:
    const Clock& m_clock;
    DateTime m_baseSystemTime;
    int64_t m_baseLocalTime = 0;
};
