#pragma once

#include "base/Clock.h"

#include <optional>

/// Between two times that the client does something by itself, such as asking a server what has changed.
class Pause {
public:
    /// Whether it has lasted so long; then the next one begins.
    bool isOver(const Clock& clock, int64_t milliseconds)
    {
        if (m_begin && clock.milliseconds() - *m_begin <= milliseconds) return false;
        begin(clock);
        return true;
    }
    void begin(const Clock& clock) { m_begin = clock.milliseconds(); }
    void end() { m_begin.reset(); }

private:
    std::optional<int64_t> m_begin;
};
