#pragma once

#include <cstdint>
#include <functional>
#include <string>

class ClientContext;
struct ZelcorGameStatsData;

/// Counts the player's taps for the account server's statistics, across restarts, and notices when the player is away.
class ClickTracker {
public:
    explicit ClickTracker(ClientContext& context);
    ~ClickTracker();

    void click();
    /// A pressed key isn't counted, but shows that the player is there, for example writing letters.
    void pressKey();

    /// Called once a frame. Time at the login screen doesn't count as absence.
    void update(bool isInGame);
    /// Returns whether there was no tap and no key in half an hour of play. Time while the machine sleeps doesn't
    /// count.
    bool isPlayerAway() const;

    /// Returns whether the player has made something that the logout would destroy. The player doesn't count as away
    /// then.
    std::function<bool()> hasUnsavedWork = [] { return false; };

    /// Returns the taps since the last report and starts to count anew.
    ZelcorGameStatsData takeReport();

private:
    std::string currentTimeText() const;

    ClientContext& m_context;
    int32_t m_numClicks;
    std::string m_earlierClicksTime;  // time of the taps that were counted before the last restart
    int64_t m_silence = 0;            // milliseconds of play since the last tap or key
    int64_t m_lastFrame = 0;          // in milliseconds of the machine's clock
};
