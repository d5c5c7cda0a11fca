#pragma once

#include "battle/Battle.h"
#include "tools/economy/Diary.h"
#include "tools/economy/SimulatedPlayer.h"

/// Attacks the barbarians on the player's land with the legion, if a simulated battle shows that it wins.
class Commander {
public:
    Commander(SimulatedPlayer& player, Diary& diary) : m_player(player), m_diary(diary) {}

    /// Attacks all camps that the legion can defeat.
    void attackCamps();
    int victories() const { return m_victories; }
    int bestLevel() const { return m_bestLevel; }  // the highest level of a defeated camp

private:
    void fillLegion();
    bool march(const Building& camp);
    bool fight(const Building& camp);
    const Legion& legion() const { return m_player.citizen().legions.front(); }

    SimulatedPlayer& m_player;
    Diary& m_diary;
    // by the ID of the enemy's army
    std::map<int, size_t> m_strengthAtDefeat;      // the legion's strength when it was last too weak
    std::map<int, bool> m_winsWithCaptainInFront;  // false = with the captain behind the cohorts
    int m_victories = 0;
    int m_bestLevel = 0;
};
