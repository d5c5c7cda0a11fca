#pragma once

#include "base/Clock.h"

#include <optional>

/// The time between two automatic actions of the client, such as asking a server for changes.
class Pause {
public:
    /// Restarts the pause if it has lasted that long, or if none has begun. Returns whether it did: then it is time for
    /// the next action.
    bool restartIfOver(const Clock& clock, std::chrono::milliseconds duration)
    {
        if (!isOver(clock, duration)) return false;
        begin(clock);
        return true;
    }
    bool isOver(const Clock& clock, std::chrono::milliseconds duration) const
    {
        return !m_begin || clock.milliseconds() - *m_begin >= duration / 1ms;
    }
    void begin(const Clock& clock) { m_begin = clock.milliseconds(); }
    void end() { m_begin.reset(); }

private:
    std::optional<int64_t> m_begin;  // in milliseconds of the clock
};
