/*
 * Takes the legion through the barbarian camps on the player's land, lowest type first. For each
 * camp, lead() refills the cohorts, walks the legion into range, tries the battle in a local
 * simulation and sends the real attack only with a plan that wins. Two maps, keyed by the ID of
 * the camp's army, outlast a call of lead(): one repeats winning plans, the other skips camps
 * until research has grown.
 */
#include "tools/economy/Captain.h"

#include "battle/Rows.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/BattleCalls.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/ResearchRules.h"

#include <algorithm>

void Captain::fillLegion()
{
    using enum TroopTypes;
    m_player.call(GetHomeShardLegionParams());
    // legion() takes the front of this list, so nothing below may run while it is empty.
    if (m_player.citizen().legions.empty()) return;
    const auto researches = m_player.citizen().researches;
    const std::vector<Cohort_FormationSetup> cohorts = *legion().formations;
    for (size_t i = 0; i < cohorts.size(); ++i) {
        TroopTypes wanted = Rabble;
        // The cohorts with index 1, 4, 7 and so on get archers. The last type that the researches
        // allow wins, so Legionary goes before LightInfantry.
        for (const TroopTypes better : i % 3 == 1 ? std::vector{RangedArcher} : std::vector{LightInfantry, Legionary})
            if (canMakeTroop(researches, better)) wanted = better;
        SetFormationParams recruit{.legionID = legion().legionID, .setupID = cohorts[i].setupID, .troopType = wanted};
        // Rabble is only for cohorts whose type is below 1. Otherwise a cohort with better troops
        // would be turned back into rabble.
        const bool isBetter = toInt(cohorts[i].troopType) < 1 || wanted != Rabble;
        if (cohorts[i].troopType != wanted && isBetter) m_player.call(recruit);
    }
    m_player.call(ApplyFormationsParams{.legionID = legion().legionID});
}

// Walks in at most four hops, checking the range before each one and again after the last. Gives
// up as soon as no tile is accepted.
bool Captain::march(const Building& camp)
{
    SetEntityUnitTargetParams walk{.thisEntityID = legion().currentShardEntityID, .legionID = legion().legionID};
    const auto isNear = [&] {
        return canPlayerAttackLocationWithRangeCheck(m_player.city(), *m_player.city().getEPtr(walk.thisEntityID),
                                                     camp.X(), camp.Y()) == kAccepted;
    };
    constexpr int kReach = 9;  // tiles around the camp that are tried
    constexpr int kLongestMarch = 20;
    for (int hop = 0; hop < 4 && !isNear(); ++hop) {
        const EPtr marker = *const_cast<Shard&>(m_player.city()).getEPtr(walk.thisEntityID);
        std::vector<IPoint> tiles;
        for (int y = camp.Y() - kReach; y <= camp.Y() + kReach; ++y)
            for (int x = camp.X() - kReach; x <= camp.X() + kReach; ++x) tiles.emplace_back(x, y);
        const IPoint position(marker.E2_X(), marker.E2_Y());
        const IPoint target(camp.X(), camp.Y());
        // The whole square moves toward the legion: from x = 10 to a camp at x = 50, the columns
        // 41 to 59 become 25 to 34.
        if (IPoint::Distance(position, target) > kLongestMarch)  // march half of the way first
            for (IPoint& tile : tiles) tile = {(tile.x + position.x) / 2, (tile.y + position.y) / 2};
        std::ranges::sort(tiles, {}, [&](IPoint tile) { return IPoint::Distance(tile, target); });
        // Stops at the first order that is accepted, which after the sorting is the one closest to
        // the camp.
        const bool hasWalked = std::ranges::any_of(tiles, [&](IPoint tile) {
            walk.atX = tile.x;
            walk.atY = tile.y;
            return m_player.act<SetEntityUnitTarget>(walk);
        });
        if (!hasWalked) return false;
    }
    return isNear();
}

bool Captain::fight(const Building& camp)
{
    PreBattleParams inquiry{.legionID = legion().legionID, .targetX = camp.X(), .targetY = camp.Y(), .targetType = 3};
    const auto enemy = m_player.call(inquiry);
    if (!enemy.Success || !enemy.armySetupData) return false;

    battle::BattleSetup setup;
    setup.defenders = *FromArray(*enemy.armySetupData);
    setup.formations = *legion().formations;
    setup.attackersResearch = getAttackerResearchesFromResearchList(m_player.citizen().researches);
    battle::applyWorldSettings(setup, m_player.world.settings());
    // Repeat the plan that has defeated this army before; otherwise try both plans first.
    std::unique_ptr<battle::SBattles> battle;
    const auto knownPlan = m_plans.find(camp.B4_ArmyID());
    bool isGood = knownPlan != m_plans.end();
    // With a known plan, isGood is true from the start, so the troops are only placed and the
    // first round is the last. Otherwise the captain stands in front first, then behind, each time
    // in a new battle, as the previous one has been played to its end.
    for (bool isCaptainInFront : {isGood ? knownPlan->second : true, false}) {
        battle = battle::setUpBattle(setup).battle;
        if (!battle) return false;
        battle::placeAll(*battle, int(setup.formations.size()), m_player.citizen().tacticalPoints(), isCaptainInFront);
        while (!isGood && !battle->gameOver()) battle->update();
        isGood |= battle->gameOver() == battle::kAttacker;
        if (isGood) m_plans[camp.B4_ArmyID()] = isCaptainInFront;
        if (isGood) break;
    }
    if (!isGood) return false;

    // The lock needs the checksum from the inquiry, and the attack needs the two IDs from the
    // lock, so the order of the calls matters.
    LockBattleParams lock{.legionID = inquiry.legionID,
                          .targetX = inquiry.targetX,
                          .targetY = inquiry.targetY,
                          .targetType = inquiry.targetType,
                          .checksum = enemy.checksum};
    const auto locked = m_player.call(lock);
    if (!locked.Success) return false;
    DoBattleParams attack{.legionID = inquiry.legionID,
                          .targetX = inquiry.targetX,
                          .targetY = inquiry.targetY,
                          .tacticals = battle->tacticals(),
                          .attackerID = locked.attackerUID,
                          .defendedID = locked.defenderUID};
    return m_player.call(attack).attackerWins;
}

void Captain::lead()
{
    std::vector<Building> camps;
    for (int id = ShardLayout::kNumPlayerSlots + 1; id < m_player.city().buildingScanEnd(); ++id) {
        const Building building = *const_cast<Shard&>(m_player.city()).getBuildingPtr(id);
        if (isBarbBuilding(building.Type()) &&
            m_player.city().getOwnerDataXY(building.X(), building.Y()) == m_player.number())
            camps.push_back(building);
    }
    std::ranges::sort(camps, {}, [](const Building& building) { return building.Type(); });
    for (const Building& camp : camps) {
        // One plus the sum of the research levels: levels 2 and 3 give 6.
        size_t strength = 1;
        for (const int level : getAttackerResearchesFromResearchList(m_player.citizen().researches))
            strength += size_t(level);
        const int army = camp.B4_ArmyID();
        const int level = toInt(camp.Type()) - toInt(buildingTypes::BarbHall1) + 1;
        // A camp where the fight failed at strength 6 is tried again from 7 on. Failed marches
        // aren't recorded, so they don't block a camp.
        if (m_lost.contains(army) && m_lost[army] >= strength) continue;
        fillLegion();
        if (m_player.citizen().legions.empty() || !march(camp)) continue;
        if (fight(camp)) {
            ++m_victories;
            m_bestLevel = std::max(m_bestLevel, level);
            m_diary.note(Deed::Fight);
        } else {
            m_lost[army] = strength;
            // Without this, the plan would be repeated next time without a simulation, although it
            // has just failed.
            m_plans.erase(army);
        }
        SetEntityUnitTargetParams home{
            .atX = -1, .thisEntityID = legion().currentShardEntityID, .legionID = legion().legionID};
        m_player.call(home);
    }
}
