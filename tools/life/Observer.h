#pragma once

#include "tools/economy/SimulatedPlayer.h"
#include "tools/life/Table.h"

/// Returns "" for -1 and for unknown players.
std::string nameOfPlayer(World& world, int64_t userID);

/// Notes what changes in a world around a player, and prints it by week. All of it comes from the world's records.
class Observer {
public:
    explicit Observer(SimulatedPlayer& player);

    /// Called at the end of each evening. `hasDecidedTribute`: the player's vote decides what the tribute hall offers.
    void observe(bool hasDecidedTribute);
    void print() const;

private:
    void noteNeighbours();
    void noteRankings();
    void notePrices();
    void noteReports();
    void noteClaims();
    void noteHouses();
    void noteCouncil();
    void noteChat();
    void noteSenate();
    void noteTributeHall();

    SimulatedPlayer& m_player;
    World& m_world;
    const DateTime m_start;
    std::vector<int64_t> m_capitals;
    std::string m_week;

    // What the last evening showed
    int64_t m_lastReport = 0;
    int64_t m_lastChatLine = 0;
    int64_t m_lastLetter = 0;
    std::map<int64_t, int64_t> m_owners;  // by place
    std::map<int, int64_t> m_senators;    // by seat
    std::map<int64_t, int> m_places;      // in the ranking, by player
    std::vector<int64_t> m_residents;

    Table m_neighbours{"Neighbours (fort and legion: cohorts × level)"};
    Table m_rankings{"Ranking, and the beaten barbarians"};
    Table m_prices{"Prices, in percent of the standard price"};
    Table m_attacks{"Attacks on the player's suburb"};
    Table m_claims{"Places on the empire map"};
    Table m_houses{"Glory of the houses; * = winner of the last round, with rounds and epochs won"};
    Table m_council{"The player's city"};
    Table m_chat{"What neighbours say in the chat, and write"};
    Table m_senate{"The senate around the player"};
    Table m_tribute{"Shelves of the tribute hall"};
    Table m_news{"Reports that the player gets"};
};
