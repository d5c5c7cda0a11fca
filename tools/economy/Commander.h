#pragma once

#include "battle/Battle.h"
#include "tools/economy/Diary.h"
#include "tools/economy/SimulatedPlayer.h"

/// Leads the player's legion against the barbarians on the player's land, and against raiders.
class Commander {
public:
    Commander(SimulatedPlayer& player, Diary& diary) : m_player(player), m_diary(diary) {}

    /// Attacks all camps that the legion can reach.
    void attackCamps();
    /// Attacks the legions that have come to raid the player's suburb, if the legion can defeat them.
    void repelRaiders();
    int victories() const { return m_victories; }
    int bestLevel() const { return m_bestLevel; }  // the highest level of a defeated camp

private:
    struct Enemy {
        IPoint position;
        int32_t targetType;  // as PreBattleParams has it
        int armyID;          // of a raider's legion the negative ID
    };
    void fillLegion();
    bool march(IPoint target);
    bool fight(const Enemy& enemy);
    void goHome();
    const Legion& legion() const { return m_player.citizen().legions.front(); }

    SimulatedPlayer& m_player;
    Diary& m_diary;
    // By the ID of the enemy's army
    std::map<int, bool> m_winsWithCaptainInFront;  // false = with the captain behind the cohorts
    int m_victories = 0;
    int m_bestLevel = 0;
};
