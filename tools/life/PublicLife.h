#pragma once

#include "tools/economy/SimulatedPlayer.h"

/// What a player does among others: belongs to an alliance, talks to neighbours, helps a friend, wins places, and uses
/// an office.
class PublicLife {
public:
    explicit PublicLife(SimulatedPlayer& player) : m_player(player) {}

    /// Called several times in an evening. A peaceful player leaves the empire map alone.
    void work(bool isPeaceful);

private:
    void joinAlliance();
    void talk();
    void helpFriend();
    void winPlaces();
    void claimPrizes();
    void govern();

    SimulatedPlayer& m_player;
    DateTime m_lastTalk;
};
