#pragma once

#include "base/Clock.h"
#include "base/DateTime.h"

/// The game's time as the server told it last, running on. Rules, expiries and countdowns go by it, never by the
/// player's own clock.
class ServerClock {
public:
    explicit ServerClock(const Clock& clock) : m_clock(clock) {}

    /// False until a server has told the time; monitors wait for it.
    bool isSystemTimeValid() const { return m_baseSystemTime > DateTime::minimum(); }

    DateTime getCurrentSystemTime() const
    {
        return m_baseSystemTime + (m_clock.milliseconds() - m_baseLocalTime) * 1ms;
    }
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
