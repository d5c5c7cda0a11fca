#pragma once

#include "battle/Battle.h"
#include "tools/economy/Diary.h"
#include "tools/economy/Seat.h"

/// Leads the player's legion against the barbarians on his land, where a trial fight says that it will win.
class Captain {
public:
    Captain(Seat& seat, Diary& diary) : m_seat(seat), m_diary(diary) {}

    /// Fights as long as it is worth it.
    void lead();
    int victories() const { return m_victories; }
    int bestLevel() const { return m_bestLevel; }  // of a beaten camp

private:
    void fillLegion();
    bool march(const Building& camp);
    bool fight(const Building& camp);
    const Legion& legion() const { return m_seat.citizen().legions.front(); }

    Seat& m_seat;
    Diary& m_diary;
    std::map<int, size_t> m_lost;  // how strong the legion was when it would have lost against an army
    std::map<int, bool> m_plans;   // whether the captain stood in front when it won
    int m_victories = 0, m_bestLevel = 0;
};
