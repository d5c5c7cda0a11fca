#pragma once

#include "client/battle/FortPlans.h"

/// Which part of a damaged fort shall be mended: so many percent, outwards from a point. At first all of it, or as much
/// as its owner can pay for, around the legate.
class FortRepairs {
public:
    FortRepairs(Client& client, const FortPlans& plans) : m_client(client), m_plans(plans) {}

    void setupInitialRepairsPlan();
    /// The damage for which he has chosen is another by now: builders have left, or an enemy has come.
    bool isOutdated() const;
    void setPercent(int percent);
    void updateRepairCenter(battle::Cell centre);

    int currentRepairPercent() const { return m_percent; }
    battle::Cell centre() const { return m_centre; }
    /// The last ring that is mended, in cells around the centre; -1 when nothing is.
    int radius() const { return m_choice.marked > 0 ? m_choice.tileRadius : -1; }
    /// The plan's items with their marks.
    const std::vector<CityDefenseItem>& items() const { return m_items; }
    const battle::FortCost& cost() const { return m_cost; }
    /// The goods of the city that pays; none while the server is asked.
    std::optional<Store> store() const;

    /// Seconds until builders come again after a battle.
    int cooldownSecondsRemaining() const;
    bool canRepair() const { return m_choice.marked > 0 && m_percent <= m_canAfford && cooldownSecondsRemaining() < 1; }
    bool repairFort(const Lifetime& owner, std::function<void(ErrorCodes)> then);

    // The game doesn't use this yet.
    int canAffordRepairPercent() const { return m_canAfford; }

private:
    void mark();
    bool canPay(int percent) const;

    Client& m_client;
    const FortPlans& m_plans;
    std::vector<CityDefenseItem> m_items;
    Bytes m_damage;
    battle::Cell m_centre;
    battle::RepairChoice m_choice;
    battle::FortCost m_cost;
    int m_percent = 100, m_canAfford = 100;
};
