#pragma once

#include "client/battle/FortPlans.h"

/// The choice of which part of a damaged fort to repair: a percentage, outwards from a point. Initially everything
/// around the legate, or as much as the player can pay for.
class FortRepairs {
public:
    FortRepairs(Client& client, const FortPlans& plans) : m_client(client), m_plans(plans) {}

    void setupInitialRepairsPlan();
    /// Returns whether the damage has changed since the choice was made, by a repair or an attack.
    bool isOutdated() const;
    void setPercent(int percent);
    void updateRepairCenter(battle::Cell centre);

    int currentRepairPercent() const { return m_percent; }
    battle::Cell centre() const { return m_centre; }
    /// The outermost ring that is repaired, in cells from the centre; -1 if nothing is.
    int radius() const { return m_choice.marked > 0 ? m_choice.tileRadius : -1; }
    /// The plan's items, with marks on those to be repaired.
    const std::vector<CityDefenseItem>& items() const { return m_items; }
    const battle::FortCost& cost() const { return m_cost; }
    /// The stock of the city that pays; none until the server has told it.
    std::optional<Store> store() const;

    /// Seconds until repairs are possible again after a battle.
    int cooldownSecondsRemaining() const;
    /// Tells why the chosen part can't be repaired now; empty if it can.
    std::string explainObstacle() const;
    bool repairFort(const Lifetime& owner, std::function<void(ErrorCodes)> then);

    // Unused part of the agreed interface:
    int canAffordRepairPercent() const { return m_affordablePercent; }

private:
    void updateMarksAndCost();
    bool canPay(int percent) const;
    /// Calls `use` with the type of the deed that repairs this fort, and its request.
    template <class Use> auto withOrder(const Use& use) const;

    Client& m_client;
    const FortPlans& m_plans;
    std::vector<CityDefenseItem> m_items;
    Bytes m_damage;
    battle::Cell m_centre;
    battle::RepairChoice m_choice;
    battle::FortCost m_cost;
    int m_percent = 100;            // chosen by the player
    int m_affordablePercent = 100;  // the most that the player can pay for
};
