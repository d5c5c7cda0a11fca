#pragma once

#include "base/Lifetime.h"
#include "battle/forts/FortDeeds.h"
#include "battle/forts/FortItems.h"
#include "client/ClientEnums.h"
#include "client/scenes/SceneUpdater.h"

class Client;

/// The plan of a fort on the player's table: what he places, moves and takes away, until he saves it. He may change
/// what he likes; only what the rules allow is done, and only what they allow as a whole can be saved.
class FortPlans {
public:
    FortPlans(Client& client, const BattleOpening& opening);

    bool isLegion() const { return m_isLegion; }
    int id() const { return m_id; }  // of the legion or the building
    /// None when it isn't known, or no more.
    const CityDefenseSetups_Forts* fort() const;
    FortPlanningState state() const;
    /// An enemy keeps him from it: nobody plans there.
    bool isLocked() const;

    /// Takes the plan as it is stored. What he has changed and not saved is gone.
    void GetFortPlan();
    /// The same after news, but a whole fort's unsaved changes stay. False when nothing was taken.
    bool refresh();

    // ---- The plan
    const std::vector<CityDefenseItem>& latestPlansItems() const { return m_items; }
    bool PlanHasBeenAltered() const { return m_isAltered; }
    /// Rises with every change.
    int edition() const { return m_edition; }
    const CityDefenseItem* FindPlanItemFromCoord(battle::Cell cell) const;
    int CountItemType(uint8_t type) const;
    bool CanPlaceNewPlanItem(uint8_t type, battle::Cell cell) const;
    /// False where the rules refuse it.
    bool PlaceNewPlanItem(uint8_t type, battle::Cell cell);
    battle::DefenseMap CreateDefenceSetupMapWithoutItem(battle::Cell cell) const;
    bool MovePlanItem(battle::Cell from, battle::Cell to);
    bool DeletePlanItem(battle::Cell cell);  // never the legate
    void DeleteAllPlanItems();               // but him, who goes back to his usual place

    int totalFortPoints() const;
    int usedFortPoints() const { return m_usedFortPoints; }
    battle::FortCost fullCost() const;

    // ---- What may stand in it
    std::vector<uint8_t> GetAvailableTroops() const;
    std::vector<uint8_t> GetAvailableBuildings() const;
    static Researches researchOf(uint8_t type);
    int GetResearchLevelForTroopOrBuilding(uint8_t type) const;

    // ---- Saving
    ErrorCodes whyNotSave() const;
    /// `then` hears what came of it. False when nothing was sent.
    bool ApplyPlan(const Lifetime& owner, std::function<void(ErrorCodes)> then);

private:
    void altered();
    void itemsChanged();

    Client& m_client;
    const bool m_isLegion;
    const int m_id;
    std::vector<CityDefenseItem> m_items;
    battle::DefenseMap m_map{};
    bool m_isAltered = false;
    int m_usedFortPoints = 0;
    int m_edition = 0;
};
