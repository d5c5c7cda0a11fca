#pragma once

#include "client/battle/CohortPlacementGroups.h"
#include "ui/Controls.h"

#include <functional>
#include <optional>

class ClientBattles;

/// The attacker's cards. At most one is selected; a tap on the field places its cohort.
class BattleTroopBar {
public:
    BattleTroopBar(const ui::Item& row, const ClientBattles& battles) : m_row(row), m_battles(battles) {}

    void AddCohortCards();
    /// Called once a frame; only changed values are written.
    void update();

    const CohortPlacementGroup* TroopCardSelected() const;
    void select(std::optional<int> cohortID);
    /// Selects the next cohort that can be placed, starting from the selected one.
    void SelectNextAvailableTroopCard();
    /// Called when the player has selected a card.
    ui::Action onSelect = [] {};

private:
    struct Shown {
        int troopsAlive = -1;
        int health = -2;  // percent; -1 = not placed yet, -2 = nothing shown yet
        bool hasGoneHome = false;
        bool isEnabled = true;
        bool isChosen = true;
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
    std::optional<int> m_selected;  // ID of the cohort
};
