#pragma once

#include "tools/economy/SimulatedPlayer.h"

/// Prints what a player can read in each evening, in English: letters, the city's chat, reports, and who is where.
class Journal {
public:
    explicit Journal(SimulatedPlayer& player);

    /// Called at the end of each evening. `goal`: what the next house lacks.
    void write(const std::string& goal);

private:
    struct Line {
        DateTime time;
        std::string text;
    };
    std::vector<Line> listNews();
    std::string describeNeighbours() const;
    std::string describePoints() const;

    SimulatedPlayer& m_player;
    World& m_world;
    const DateTime m_start;
    int64_t m_lastReport = 0;
    int64_t m_lastChatLine = 0;
    int64_t m_lastLetter = 0;
};
