#pragma once

#include <cstdint>
#include <string>

class ClientContext;

/// Counts the player's taps for the account server's statistics, also over a restart, and notices when he has gone.
class ClickTracker {
public:
    explicit ClickTracker(ClientContext& context);
    ~ClickTracker();

    void click();

    /// Once a frame. At the login screen a player may be away for as long as he likes.
    void update(bool isInGame);
    /// For half an hour of play nobody has tapped anything. While the machine sleeps nobody plays.
    bool isAlone() const;

    struct Report {
        int32_t clicks = 0;
        std::string time;  // 20300131235959: when they were counted last
    };
    /// What hasn't been told yet; counting begins anew.
    Report take();

private:
    std::string now() const;

    ClientContext& m_context;
    int32_t m_numClicks;
    std::string m_loadedTime;  // of clicks that an earlier start of the game counted
    int64_t m_sinceClick = 0;  // milliseconds at this machine's pace
    int64_t m_lastFrame = 0;
};
