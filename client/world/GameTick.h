#pragma once

#include "base/Clock.h"
#include "client/world/ServerClock.h"
#include "model/rules/GameSettings.h"

#include <cstdint>
#include <cstdlib>

inline int64_t secondsUntil(int64_t tick, int64_t gameTick) { return (tick - gameTick) * 1ms / 1s; }

/// The city's time in milliseconds, which runs smoothly between updates. It is set when a city is opened and at the
/// next update; afterwards it only jumps if it is more than three seconds off.
class GameTick {
public:
    GameTick(const Clock& clock, const ServerClock& serverClock) : m_clock(clock), m_serverClock(serverClock) {}

    int64_t getCurrentGameTick() const { return m_gameTick + m_clock.milliseconds() - m_setTime; }
    int64_t secondsUntil(int64_t tick) const { return ::secondsUntil(tick, getCurrentGameTick()); }
    /// The date of a game tick, in steps of two seconds: it varies a little from update to update, and panels draw rows
    /// anew when it changes.
    DateTime timeOf(int64_t tick) const
    {
        return (m_serverClock.getCurrentSystemTime() + (tick - getCurrentGameTick()) * 1ms).startOf(2s);
    }

    /// `setupCall`: the city has just been opened.
    void setClientSideGameTick(int64_t updateID, bool setupCall)
    {
        constexpr auto kLargestError = 3s;
        const int64_t serverTick = GameSettings::tickOfUpdate(updateID);
        if (setupCall) m_numUpdates = 0;
        if (m_numUpdates < 2 || std::abs(getCurrentGameTick() - serverTick) > kLargestError / 1ms) {
            m_gameTick = serverTick;
            m_setTime = m_clock.milliseconds();
        }
        ++m_numUpdates;
    }

private:
    const Clock& m_clock;
    const ServerClock& m_serverClock;
    int64_t m_gameTick = 0;  // at m_setTime
    int64_t m_setTime = 0;   // in milliseconds of the clock
    int m_numUpdates = 0;    // since the city was opened
};
