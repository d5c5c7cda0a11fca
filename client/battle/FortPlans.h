#pragma once

#include "base/Lifetime.h"
#include "battle/forts/FortDeeds.h"
#include "battle/forts/FortItems.h"
#include "client/ClientEnums.h"
#include "client/scenes/SceneUpdater.h"

#include <functional>
#include <string>
#include <vector>

class Client;

/// The troops that can stand in a fort, in the order of the menu.
inline constexpr eTroopType kFortTroops[] = {
    eTroopType::romanRabble, eTroopType::romanLightInf,   eTroopType::romanlegionary, eTroopType::romanArcher,
    eTroopType::romanVelite, eTroopType::romanPreatorian, eTroopType::romanLegate};

/// The plan of a fort while the player edits it. Each change is checked against the rules; before saving, the plan is
/// checked as a whole.
class FortPlans {
public:
    FortPlans(Client& client, const BattleOpening& opening);

    bool isLegion() const { return m_isLegion; }
    int id() const { return m_id; }  // of the legion or the building
    /// Returns nullptr if the fort isn't known or no longer exists.
    const CityDefenseSetups_Forts* fort() const;
    FortPlanningState state() const;
    /// Returns whether an enemy prevents changes to the plan.
    bool isLocked() const;

    /// Loads the plan that the server has, and the changes that were stored before a session ended.
    void GetFortPlan();
    /// Loads the plan again after a change on the server. Returns false and keeps the shown plan if that has unsaved
    /// changes. If the fort is damaged, loads the plan in any case; changes stored on this machine return after the
    /// repair.
    bool refresh();

    // ---- The plan
    const std::vector<CityDefenseItem>& latestPlansItems() const { return m_items; }
    bool PlanHasBeenAltered() const { return m_isAltered; }
    /// Returns whether changes would be lost now. Those on their way to the server aren't.
    bool hasUnsentChanges() const { return m_isAltered && m_sentEdition != m_edition; }
    /// Increases with every change.
    int edition() const { return m_edition; }
    const CityDefenseItem* FindPlanItemFromCoord(battle::Cell cell) const;
    int CountItemType(uint8_t type) const;
    /// Returns whether another item of this type is within its limit and the fort points.
    bool hasRoomFor(uint8_t type) const;
    bool CanPlaceNewPlanItem(uint8_t type, battle::Cell cell) const;
    /// Returns false if the rules refuse it.
    bool PlaceNewPlanItem(uint8_t type, battle::Cell cell);
    battle::DefenseMap CreateDefenceSetupMapWithoutItem(battle::Cell cell) const;
    bool MovePlanItem(battle::Cell from, battle::Cell to);
    bool DeletePlanItem(battle::Cell cell);  // the legate can't be deleted
    void DeleteAllPlanItems();               // resets the legate to the default position

    int totalFortPoints() const;
    int usedFortPoints() const { return m_usedFortPoints; }
    battle::FortCost fullCost() const;  // of building all items

    // ---- Available items
    std::vector<uint8_t> GetAvailableTroops() const;
    std::vector<uint8_t> GetAvailableBuildings() const;
    /// Returns -1 for a type without a research.
    int GetResearchLevelForTroopOrBuilding(uint8_t type) const;

    // ---- Saving
    ErrorCodes refusalToSave() const;
    /// `then` receives the result. Returns false if nothing was sent.
    bool ApplyPlan(const Lifetime& owner, std::function<void(ErrorCodes)> then);

    // ---- Unsaved changes. A lost connection, an attack on the fort or the end of the program doesn't destroy them.
    /// Stores them on this machine if there are new ones. Called once a second.
    void storeChanges();
    /// Removes them from this machine: they are saved on the server, or the player gives them up.
    void removeStoredChanges();
    /// Returns whether the plan has changes from an earlier time, and no new ones yet.
    bool hasRestoredChanges() const { return m_isAltered && m_restoredEdition == m_edition; }
    /// Returns whether another plan has been saved since these changes were made, for example on another machine.
    bool isNewerPlanSaved() const { return m_isNewerPlanSaved; }

private:
    bool restoreChanges();
    void markAltered();
    void itemsChanged();

    Client& m_client;
    const bool m_isLegion;
    const int m_id;
    const std::string m_setting;  // the key of the unsaved changes
    std::vector<CityDefenseItem> m_items;
    battle::DefenseMap m_map{};
    bool m_isAltered = false;
    bool m_isNewerPlanSaved = false;
    int m_usedFortPoints = 0;    // stored, as a wall that is drawn out asks for them at each cell
    int m_edition = 0;           // the number of changes so far
    int m_sentEdition = -1;      // the edition that is being saved; -1 = none
    int m_storedEdition = 0;     // the latest edition that is stored on this machine
    int m_restoredEdition = -1;  // the edition that restoring stored changes led to; -1 = nothing was restored
};
