/*
 * Edits the fort plan of a building or a legion in a working copy, which starts from the server's
 * plan or from changes kept in the settings. Edits that alter the copy end in itemsChanged(),
 * which derives the map and the points used and raises the edition. Comparing editions tells which
 * state of the plan has been stored or sent. ApplyPlan() sends the copy, and the stored changes
 * are removed only once the server has accepted it.
 */
#include "client/battle/FortPlans.h"

#include "base/Find.h"
#include "base/Record.h"
#include "base/SetIfDifferent.h"
#include "base/Settings.h"
#include "client/Act.h"
#include "client/Client.h"
#include "client/player/PlayerResearch.h"
#include "client/world/Game.h"
#include "client/world/ServerClock.h"
#include "model/city/BuildingPlacement.h"
#include "model/city/Threats.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

using battle::Cell;

namespace {

// clang-format off

/// A plan that hasn't been saved.
RECORD(UnsavedPlan, Record,
    (Bytes, former),  // the server's plan, which the player has changed
    (Bytes, changed))

// clang-format on

/// Troops and buildings share one range of numbers.
std::vector<uint8_t> availableOf(const auto& inOrderShown, const Player& player)
{
    std::vector<uint8_t> types;
    for (const auto item : inOrderShown)
        if (battle::isFortItemUsable(uint8_t(item), player.researches)) types.push_back(uint8_t(item));
    return types;
}

std::string settingOf(const Client& client, const BattleOpening& opening)
{
    const bool isLegion = opening.purpose == BattleOpening::Purpose::PlanLegion;
    const std::string place = isLegion ? "Legion" : std::to_string(client.game.PlayingShardID);
    // Building 12 in shard 3 ends in "-3-12", legion 12 in "-Legion-12". The shard's number keeps
    // buildings with the same ID in different shards apart.
    return kUnsavedFort + client.user.settingsKey() + "-" + place + "-" + std::to_string(opening.ID);
}

}

FortPlans::FortPlans(Client& client, const BattleOpening& opening)
    : m_client(client),
      m_isLegion(opening.purpose == BattleOpening::Purpose::PlanLegion),
      m_id(opening.ID),
      m_setting(settingOf(client, opening))
{
    GetFortPlan();  // loads it into this object
}

// Looked up anew on each call, so it follows the client's current data. Null if there is no such
// fort or, for a building, no playing shard.
const CityDefenseSetups_Forts* FortPlans::fort() const
{
    if (m_isLegion) return battle::fortOfLegion(m_client.user, m_id);
    const Shard* city = m_client.shards.playingShard();
    return city ? m_client.user.forts.getBuildingFortSetup(city->ShardID, m_id) : nullptr;
}

// A repair under way outranks damage. A fort that doesn't exist counts as editing, so callers that
// need its data must test fort() as well.
FortPlanningState FortPlans::state() const
{
    const auto* stored = fort();
    if (stored && stored->repairing) return FortPlanningState::repairing;
    return stored && battle::isDamaged(*stored) ? FortPlanningState::needsRepair : FortPlanningState::editing;
}

// A legion's lock depends on the server's time, so the answer can change without any new data. A
// legion, city or building that isn't found counts as unlocked.
bool FortPlans::isLocked() const
{
    if (m_isLegion) {
        const Legion* legion = findLegion(m_client.user, m_id);
        return legion && isLockedInBattle(*legion, m_client.serverClock.getCurrentSystemTime());
    }
    const Shard* city = m_client.shards.playingShard();
    const auto building = m_client.shards.building(m_id);
    if (!city || !building) return false;
    // While an enemy is in the suburb, forts can be repaired but not changed. A plan with unsaved changes stays open.
    return isLockedInBattle(*building) || (state() == FortPlanningState::editing && !m_isAltered &&
                                           battle::isUnderAttack(*city, m_client.user.userID));
}

// Discards the working copy. The server's items are loaded first, so that they remain if
// restoreChanges() finds nothing usable; the map and the points are derived last, from whichever
// plan won.
void FortPlans::GetFortPlan()
{
    m_items.clear();
    if (const auto* stored = fort()) m_items = *battle::unpacked(*stored).itemList;
    m_isAltered = restoreChanges();
    itemsChanged();
    // Restored changes needn't be stored again.
    if (m_isAltered) m_restoredEdition = m_storedEdition = m_edition;
}

// Keeps a plan that is being changed and returns false. If the fort is damaged or being repaired,
// the server's plan replaces even an altered one; the changes come back with a refresh after the
// repair, but only if storeChanges() had stored them.
bool FortPlans::refresh()
{
    if (m_isAltered && state() == FortPlanningState::editing) return false;
    GetFortPlan();
    return true;
}

void FortPlans::markAltered()
{
    m_isAltered = true;
    itemsChanged();
}

// Must follow every change of m_items, since the checks for placing read the map and the points
// derived here.
void FortPlans::itemsChanged()
{
    battle::buildDefenseSetupMap(m_items, m_map);
    m_usedFortPoints = fullCost().fortPoints;
    ++m_edition;
}

// ---- The plan

const CityDefenseItem* FortPlans::FindPlanItemFromCoord(Cell cell) const
{
    // Matches any cell that the item covers, not just its own x and y. The pointer leads into
    // m_items, so adding or erasing items invalidates it.
    return findWhere(m_items, [&](const CityDefenseItem& item) {
        return TileRect({item.x, item.y}, battle::getFortItemSize(item.type)).contains(cell);
    });
}

int FortPlans::CountItemType(uint8_t type) const
{
    return int(std::ranges::count(m_items, type, &CityDefenseItem::type));
}

bool FortPlans::hasRoomFor(uint8_t type) const
{
    // The limit itself is allowed: with 95 of 100 points used, an item for 5 still fits, one for 6
    // doesn't.
    return CountItemType(type) < battle::getFortMaxOfItemType(type) &&
           usedFortPoints() + battle::getFortPointCost(type) <= totalFortPoints();
}

bool FortPlans::CanPlaceNewPlanItem(uint8_t type, Cell cell) const
{
    battle::DefenseMap map = m_map;  // a copy, since the check below could also add the item
    return hasRoomFor(type) && battle::isFortItemUsable(type, m_client.user.researches) &&
           battle::validateDefenseSetupPlacement(type, cell, map).valid;
}

bool FortPlans::PlaceNewPlanItem(uint8_t type, Cell cell)
{
    if (!CanPlaceNewPlanItem(type, cell)) return false;
    m_items.push_back(battle::makeFortItem(type, cell));
    markAltered();
    return true;
}

// Lets an item be checked against the others only; otherwise one moved by a single cell would
// collide with its own old place. If the cell is empty, the map holds the whole plan.
battle::DefenseMap FortPlans::CreateDefenceSetupMapWithoutItem(Cell cell) const
{
    std::vector<CityDefenseItem> otherItems = m_items;
    if (const CityDefenseItem* item = FindPlanItemFromCoord(cell))
        otherItems.erase(otherItems.begin() + (item - &m_items[0]));
    battle::DefenseMap map;
    battle::buildDefenseSetupMap(otherItems, map);
    return map;
}

// The item can be picked up by any cell it covers, but "to" becomes its x and y, without regard to
// which cell was picked.
bool FortPlans::MovePlanItem(Cell from, Cell to)
{
    const CityDefenseItem* movedItem = FindPlanItemFromCoord(from);
    battle::DefenseMap map = CreateDefenceSetupMapWithoutItem(from);
    if (!movedItem || !battle::validateDefenseSetupPlacement(movedItem->type, to, map).valid) return false;
    // Dropping an item where it was succeeds, but doesn't mark the plan as altered.
    if (Cell(movedItem->x, movedItem->y) == to) return true;
    CityDefenseItem& item = m_items[movedItem - &m_items[0]];
    item.x = uint8_t(to.x);
    item.y = uint8_t(to.y);
    markAltered();
    return true;
}

bool FortPlans::DeletePlanItem(Cell cell)
{
    const CityDefenseItem* item = FindPlanItemFromCoord(cell);
    // The legate can be moved but not deleted, which is also why DeleteAllPlanItems() puts one
    // back.
    if (!item || item->type == battle::kLegateItem) return false;
    m_items.erase(m_items.begin() + (item - &m_items[0]));
    markAltered();
    return true;
}

void FortPlans::DeleteAllPlanItems()
{
    m_items = {battle::makeFortItem(battle::kLegateItem, battle::kFortLegateDefault)};
    markAltered();
}

int FortPlans::totalFortPoints() const { return battle::fortPointsOf(m_client.user, m_isLegion); }

battle::FortCost FortPlans::fullCost() const { return battle::CalcFortTotalStats(m_items, m_client.user.researches); }

// ---- Available items

std::vector<uint8_t> FortPlans::GetAvailableTroops() const { return availableOf(kFortTroops, m_client.user); }

std::vector<uint8_t> FortPlans::GetAvailableBuildings() const
{
    using enum eBuildings;
    constexpr eBuildings kInOrder[] = {wall1, firepot, caltrops, tower, firetower, scorpio, onager, ballista};
    return availableOf(kInOrder, m_client.user);
}

// Returns -1 for an item that needs no research.
int FortPlans::GetResearchLevelForTroopOrBuilding(uint8_t type) const
{
    const Researches research = battle::getFortItemResearch(type);
    return research == Researches::NONE ? -1 : getResearchLevel(m_client.user.researches, research);
}

// ---- Saving

ErrorCodes FortPlans::refusalToSave() const { return battle::checkFortPlan(m_items, m_client.user, m_isLegion); }

// Returns whether the request was sent; the server's verdict reaches "then" later. After a refusal
// the plan stays altered, so nothing is lost.
bool FortPlans::ApplyPlan(const Lifetime& owner, std::function<void(ErrorCodes)> then)
{
    const auto withItems = [&](auto request) {
        battle::putFortPlan(m_items, request);
        return request;
    };
    // The player may go on changing the plan during the call. These later changes aren't saved yet.
    const auto onReply = [this, savedEdition = m_edition, then = std::move(then)](const CommonReturnData& reply) {
        m_sentEdition = -1;
        // If edition 7 was sent and the player has since reached 8, the plan stays altered and
        // only 7 counts as stored.
        if (reply.Success && m_edition == savedEdition) {
            // Must come before the flag is cleared, because it removes the setting only while the
            // plan is altered.
            removeStoredChanges();
            m_isAltered = false;
        } else if (reply.Success) {
            m_storedEdition = savedEdition;  // so that storeChanges() stores the later changes
        }
        then(reply.Success ? kAccepted : ErrorCodes(reply.ErrorCode));
    };
    const ApplyMasterLegionSetupParams legion{.legionID = m_id};
    const ApplyMasterDefenseSetupParams building{.buildingID = m_id};
    const bool isSent = m_isLegion ? m_client.act<battle::PlanLegionFort>(withItems(legion), owner, onReply)
                                   : m_client.act<battle::PlanFort>(withItems(building), owner, onReply);
    if (isSent) m_sentEdition = m_edition;
    return isSent;
}

// ---- Unsaved changes

void FortPlans::storeChanges()
{
    const auto* stored = fort();
    // The edition is compared last because the comparison also records it: it may count as stored
    // only if the lines below write it. Repeated calls without a new change write nothing.
    if (!m_isAltered || !stored || !setIfDifferent(m_storedEdition, m_edition)) return;
    // The server's present plan is stored too, so that restoreChanges() can tell whether another
    // one has been saved since.
    const UnsavedPlan plan{.former = vectorOf(stored->setupData), .changed = battle::writeFortPlan(m_items)};
    m_client.settings.write(m_setting, toJson(plan));
}

void FortPlans::removeStoredChanges()
{
    // While a damaged fort shows its plan unaltered, the changes stored before stay.
    if (m_isAltered) m_client.settings.remove(m_setting);
    m_storedEdition = m_edition;  // storeChanges() only stores later changes
}

/// Returns false if no changes are stored or the fort is damaged.
bool FortPlans::restoreChanges()
{
    const auto* stored = fort();
    if (!stored || state() != FortPlanningState::editing) return false;
    const auto text = m_client.settings.read(m_setting);
    UnsavedPlan plan;
    const Bytes saved = vectorOf(stored->setupData);
    if (!text || !fromJson(*text, plan)) return false;
    if (plan.changed == saved) {  // the plan was saved, but the answer was lost
        m_client.settings.remove(m_setting);
        return false;
    }
    CityDefenseSetups_Forts restored = battle::unpacked({.setupData = plan.changed});
    battle::DefenseMap map;
    // Stored changes that are empty or don't form a valid map are ignored. m_items is untouched
    // until here, so the server's plan stays.
    if (restored.itemList->empty() || !battle::buildDefenseSetupMap(*restored.itemList, map)) return false;
    m_items = std::move(*restored.itemList);
    // The changes are restored even if the server's plan is no longer the one they were based on;
    // the flag records that saving them would replace a newer plan.
    m_isNewerPlanSaved = plan.former != saved;
    return true;
}
