#include "tools/economy/Commander.h"

#include "base/Find.h"
#include "battle/Rows.h"
#include "model/actions/LegionOrders.h"
#include "model/actions/SetEntityUnitTarget.h"
#include "model/city/PlayerInSlot.h"
#include "model/city/Threats.h"
#include "model/layer/Combat.h"
#include "model/records/ArmyBytes.h"
#include "model/records/LegionCalls.h"
#include "model/rules/Buildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/shard/Tiles.h"
#include "world/war/Battles.h"

#include <algorithm>

/// Recruits the best troops that the player can have: archers for every third cohort, infantry for the others. If the
/// coins don't suffice for all, the first cohorts are filled.
void Commander::fillLegion()
{
    using enum TroopTypes;
    m_player.call(GetHomeShardLegionParams());  // creates the legion of new barracks
    if (m_player.citizen().legions.empty()) return;
    const auto researches = m_player.citizen().researches;
    const std::vector<Cohort_FormationSetup> cohorts = *legion().formations;
    for (size_t i = 0; i < cohorts.size(); ++i) {
        const bool hasArchers = i % 3 == 1;
        TroopTypes best = Rabble;
        for (const TroopTypes better : hasArchers ? std::vector{RangedArcher} : std::vector{LightInfantry, Legionary})
            if (canMakeTroop(researches, better)) best = better;
        m_player.call(
            SetFormationParams{.legionID = legion().legionID, .setupID = cohorts[i].setupID, .troopType = best});
    }
    // Cohorts whose better troops are too expensive get back what they have lost.
    m_player.call(ApplyFormationsParams{.legionID = legion().legionID});
}

/// Marches in up to four steps to a tile from which the legion can attack. Returns false if there is none, or if the
/// legion isn't in the city.
bool Commander::march(IPoint target)
{
    if (!findMarker(m_player.city(), legion())) return false;
    SetEntityUnitTargetParams walk{.thisEntityID = legion().currentShardEntityID, .legionID = legion().legionID};
    const auto isNear = [&] {
        return canPlayerAttackLocationWithRangeCheck(m_player.city(), *findMarker(m_player.city(), legion()), target) ==
               kAccepted;
    };
    constexpr int kReach = 9;          // tiles around the target that are tried
    constexpr int kLongestMarch = 20;  // tiles
    constexpr int kMaxSteps = 4;
    for (int step = 0; step < kMaxSteps && !isNear(); ++step) {
        const EPtr entity = *findMarker(m_player.city(), legion());
        std::vector<IPoint> tiles = squareAround(target, kReach);
        const IPoint position = tileOf(entity);
        if (IPoint::Distance(position, target) > kLongestMarch)  // march half of the way first
            for (IPoint& tile : tiles) tile = (tile + position) / 2;
        std::ranges::sort(tiles, {}, [&](IPoint tile) { return IPoint::Distance(tile, target); });
        const bool hasWalked = std::ranges::any_of(tiles, [&](IPoint tile) {
            walk.atX = tile.x;
            walk.atY = tile.y;
            return m_player.act<SetEntityUnitTarget>(walk);
        });
        if (!hasWalked) return false;
    }
    return isNear();
}

/// Attacks the enemy if a simulated battle is won. Returns whether the real one was won, too. A camp is attacked
/// anyway, as the legion can only leave it after a battle.
bool Commander::fight(const Enemy& enemy)
{
    const PreBattleParams inquiry{.legionID = legion().legionID,
                                  .targetX = enemy.position.x,
                                  .targetY = enemy.position.y,
                                  .targetType = enemy.targetType};
    const auto army = m_player.call(inquiry);
    if (!army.Success || !army.armySetupData) return false;

    battle::BattleSetup setup{.defenders = *FromArray(*army.armySetupData),
                              .formations = *legion().formations,
                              .attackersResearch =
                                  getAttackerResearchesFromResearchList(m_player.citizen().researches)};
    battle::applyWorldSettings(setup, m_player.world.settings());
    std::unique_ptr<battle::SBattles> battle;
    const auto placeTroops = [&](bool isCaptainInFront) {
        battle = battle::setUpBattle(setup).battle;
        if (!battle) return false;
        battle::placeAll(*battle, m_player.citizen().tacticalPoints(), isCaptainInFront);
        return true;
    };
    const auto winsWith = [&](bool isCaptainInFront) {
        if (!placeTroops(isCaptainInFront)) return false;
        while (!battle->gameOver()) battle->update();
        return battle->gameOver() == battle::kAttacker;
    };
    if (const bool* known = findIn(m_winsWithCaptainInFront, enemy.armyID)) {
        // The legion has defeated the army like this before, so the battle needn't be simulated.
        if (!placeTroops(*known)) return false;
    } else {
        const bool winsInFront = winsWith(/*isCaptainInFront=*/true);
        const bool wins = winsInFront || winsWith(/*isCaptainInFront=*/false);
        if (!battle || (!wins && enemy.targetType == kLegionOnTile)) return false;
        m_winsWithCaptainInFront[enemy.armyID] = winsInFront;
    }

    const auto locked = m_player.call(orderToLock(inquiry, army.checksum));
    return locked.Success && m_player.call(resultOf(locked, *battle)).attackerWins;
}

void Commander::attackCamps()
{
    const Shard& city = m_player.city();
    std::vector<Building> camps =
        getBarbHutsInZone(city, city.getZone(city.findForumXYForUserID(m_player.citizen().userID)));
    std::ranges::sort(camps, {}, &Building::Type);
    for (const Building& camp : camps) {
        const int armyID = camp.B4_ArmyID();
        const int level = getHutLevel(camp.Type());
        fillLegion();
        if (m_player.citizen().legions.empty() || !march(tileOf(camp))) continue;
        if (fight({tileOf(camp), kBuildingOnTile, armyID})) {
            ++m_victories;
            m_bestLevel = std::max(m_bestLevel, level);
            m_diary.note(Activity::Fight);
        } else {
            m_winsWithCaptainInFront.erase(armyID);
        }
        goHome();
    }
}

void Commander::goHome() { m_player.call(ReturnLegionToBarracks::orderTo(legion())); }

void Commander::repelRaiders()
{
    if (!m_player.store().isUnderAttack()) return;
    for (const Legion& raiders : std::vector(m_player.world.placesAndLegions().legions)) {
        if (!isAttackingResident(raiders, m_player.city(), m_player.number()) || raiders.UserID == m_player.userID)
            continue;
        fillLegion();
        if (m_player.citizen().legions.empty()) return;
        const EPtr entity = *findMarker(m_player.city(), raiders);
        const IPoint position = tileOf(entity);
        if (march(position) && fight({position, kLegionOnTile, -raiders.legionID})) m_diary.note(Activity::Fight);
        goHome();
    }
}
