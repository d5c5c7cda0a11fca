#pragma once

#include "client/battle/CohortPlacementGroups.h"
#include "ui/Controls.h"

#include <functional>
#include <optional>

class ClientBattles;

/// The attacker's cards. One at most is chosen; a tap on the field places its cohort.
class BattleTroopBar {
public:
    BattleTroopBar(const ui::Item& row, const ClientBattles& battles) : m_row(row), m_battles(battles) {}

    void AddCohortCards();
    /// Once a frame; only what has changed is written.
    void update();

    const CohortPlacementGroup* TroopCardSelected() const;
    void select(std::optional<int> cohortID);
    /// The next one that can still be placed, from the chosen one on and round.
    void SelectNextAvailableTroopCard();
    /// Told after each change of the choice by the player's hand.
    std::function<void()> chosen = [] {};

private:
    struct Shown {
        int troopsAlive = -1;
        int health = -2;  // hundredths
        bool isEnabled = true, isChosen = true;
        bool operator==(const Shown&) const = default;
    };
    struct Card {
        ui::Button button;
        int cohortID;
        Shown shown;
    };
    bool canPlace(const CohortPlacementGroup& group) const;
    std::string explain(const CohortPlacementGroup& group) const;

    ui::Group m_row;
    const ClientBattles& m_battles;
    std::vector<Card> m_cards;
    std::optional<int> m_selected;  // by its cohort
};
