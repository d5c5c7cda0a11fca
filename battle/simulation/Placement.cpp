/*
 * Turns positions on the map into valid places for formations. For defenders, it searches outwards
 * from a fixed cell and writes the result into the army. For attackers, `InputCheck` first tests
 * what an input refers to and then its position, and records what is placed so that nothing is
 * placed twice. Both sides measure a cohort with `footprintOf()`, so a depleted cohort can need
 * less room than a full one.
 */
#include "battle/simulation/Placement.h"

#include "battle/simulation/Simulation.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/TacticalPowers.h"

#include <algorithm>

namespace battle {
namespace {

constexpr Cell kMiddleOfFort{32, 8};  // cohorts without a position gather around it

/// Troops that fit into one row of their formation only need a cell each, others the whole formation.
FormationSize footprintOf(eTroopType troopType, int numToPlace, bool asDefenders)
{
    // A formation 5 wide and 2 high shrinks to 4 × 1 for 4 troops, but keeps its 5 × 2 cells for
    // 6, because the second row is then in use. `numToPlace` must be positive, or the footprint
    // would have no width; callers rule out empty cohorts first.
    FormationSize size = getFormationSize(troopType, asDefenders);
    if (size.troops < 2) return size;
    if (size.height == 1) size.width = std::min(size.width, numToPlace);
    else if (size.width >= numToPlace) size = {numToPlace, 1, numToPlace};
    return size;
}

std::string positionText(const TacticalSetup& input) { return std::to_string(input.x) + "," + std::to_string(input.y); }

}

// Only the column is adjusted, never the row. Callers should use `adjustedX` only if this returns
// true, because it is also written when the place is refused.
bool canPlaceAttacker(const GameMap& map, eTroopType troopType, int x, int y, int numToPlace, int& adjustedX)
{
    // The right edge counts as part of the last column.
    adjustedX = x == kMapEdge ? kMapEdge - kInputUnits : x;
    if (!SBattles::BoundsCheck(adjustedX, y) || y < kFirstAttackerRow * kInputUnits) return false;
    const FormationSize size = footprintOf(troopType, numToPlace, /*asDefenders=*/false);
    int column = adjustedX / kInputUnits;
    // A formation 5 wide whose corner is in the third-last column moves two columns to the left.
    // Its position then loses the fraction of a cell, as it is calculated from the column.
    if (column + size.width > kMapSize) {
        column = kMapSize - size.width;
        adjustedX = column * kInputUnits;
    }
    return map.isFreeForAttackers(column, y / kInputUnits, size.width, size.height);
}

void importUnplacedDefenders(ShardArmy_Army& defenders, const GameMap& map)
{
    // Past this point there is at least one cohort, so the list can be dereferenced.
    if (std::ranges::none_of(elementsOf(defenders.cohorts), isUnplaced)) return;
    std::array<bool, kMapCells> isOccupied{};
    // Only occupies a cell for each living troop, so that the next cohort can use the gaps.
    const auto occupy = [&](const ShardArmy_Cohorts& cohort) {
        // Uses the full formation, not the footprint, because its width decides where a row ends.
        // With a width of 5, the seventh troop stands in the second column of the second row, and
        // the last three cells of that row stay free.
        const FormationSize size = getFormationSize(eTroopType(cohort.type), /*asDefenders=*/true);
        const int living = countLiving(cohort);
        for (int troop = 0; troop < living; ++troop) {
            const Cell cell = cellInFormation({cohort.x, cohort.y}, size, troop);
            if (onMap(cell)) isOccupied[indexOf(cell)] = true;
        }
    };
    // Tests the whole rectangle, even cells that no living troop will use. The map's bounds come
    // first, because the lookups below need valid cells.
    const auto isFree = [&](Cell spot, FormationSize size) {
        if (!onMap(spot) || spot.y >= BattleMapCutoffPoint()) return false;
        // Cohorts leave the last column and row of the map free.
        if (size.troops >= 2 && (spot.x + size.width >= kMapSize || spot.y + size.height >= kMapSize)) return false;
        if (!map.isFreeLogic(spot.x, spot.y, size.width, size.height)) return false;
        for (int y = spot.y; y < spot.y + size.height; ++y)
            for (int x = spot.x; x < spot.x + size.width; ++x)
                if (isOccupied[indexOf(x, y)]) return false;
        return true;
    };

    // Cohorts with a position go first. Otherwise an unplaced one earlier in the list could take
    // their cells.
    for (const ShardArmy_Cohorts& cohort : *defenders.cohorts)
        if (!isUnplaced(cohort)) occupy(cohort);
    for (ShardArmy_Cohorts& cohort : *defenders.cohorts) {
        if (!isUnplaced(cohort)) continue;
        const auto type = eTroopType(cohort.type);
        const int living = countLiving(cohort);
        // A cohort without living troops stays unplaced and takes no room.
        if (living == 0) continue;
        const FormationSize size = footprintOf(type, living, /*asDefenders=*/true);
        // The order of the offsets decides which place is taken. If none is free, the cohort keeps
        // its unplaced position.
        for (const Cell offset : placementOffsets()) {
            const Cell spot = kMiddleOfFort + offset;
            if (!isFree(spot, size)) continue;
            cohort.x = uint8_t(spot.x);
            cohort.y = uint8_t(spot.y);
            occupy(cohort);
            break;
        }
    }
}

/// In the texts of refusals, `importAttackerLegion` stands for this check.
std::string InputCheck::admit(TacticalSetup& input)
{
    // The comparisons below depend on the order of the enum: retreats have the highest values, and
    // the formations come before them. What remains at the end only needs a position on the map.
    const int power = toInt(input.powerType);
    if (power < 1 || power >= toInt(eTacticalPowers::NUM_POWERS))
        return "importAttackerLegion - unknown input " + std::to_string(power);
    // The defender's retreat is only accepted if barbarians attack or a report is replayed. Otherwise the attacker
    // could win every battle with it.
    const bool canDefenderRetreat = m_battle.setup.barbsAttacking || m_battle.setup.fromClientBattleReport;
    // Has to come before the general test for retreats, which accepts them without further checks.
    if (input.powerType == eTacticalPowers::retreatFromBattleDefender && !canDefenderRetreat)
        return "importAttackerLegion - the attacker orders the defender's retreat";
    if (input.powerType >= eTacticalPowers::retreatFromBattle) return {};  // retreats have no position
    if (input.powerType == eTacticalPowers::place_centurion) return admitLegate(input);
    if (input.powerType >= eTacticalPowers::place_cohort_1) return admitFormation(input);
    return SBattles::BoundsCheck(input.x, input.y)
               ? ""
               : "importAttackerLegion - Illegal power placement " + positionText(input);
}

std::string InputCheck::admitLegate(TacticalSetup& input)
{
    if (!m_battle.setup.hasLegate) return "importAttackerLegion - a legion without a legate places one";
    if (m_isLegatePlaced) return "importAttackerLegion - the legate is placed twice";
    int adjustedX = 0;
    if (!canPlaceAttacker(m_battle.gameMap, eTroopType::romanLegate, input.x, input.y, /*numToPlace=*/1, adjustedX))
        return "importAttackerLegion - Illegal Legate placement " + positionText(input);
    // The position and the flag only change once all checks have passed, so a refused legate can
    // be placed by a later input.
    input.x = adjustedX;
    m_isLegatePlaced = true;
    return {};
}

std::string InputCheck::admitFormation(TacticalSetup& input)
{
    const auto& formations = m_battle.setup.formations;  // `inplay_formations` in the texts of refusals
    // The index starts at 0, while the refusal below counts formations from 1. A negative index
    // would become a huge `size_t` and fail the bounds check.
    const auto i = size_t(*getPlacedCohort(input.powerType));
    if (i >= formations.size()) return "importAttackerLegion i >= inplay_formations.Count";
    const auto type = eTroopType(formations[i].troopType);
    const int occupancy = formations[i].currentOccupancy;
    if (occupancy == 0) return "importAttackerLegion inplay_formations[i].currentOccupancy == 0";
    if (occupancy < 0 || !isValidPlayerAttackTroopType(type, m_battle.setup.barbsAttacking))
        return "importAttackerLegion isValidPlayerAttackTroopType==false : " + wordOf(type);
    // Gives each formation a flag before the first one is read. Later calls with the same size
    // leave the flags as they are.
    m_placedFormations.resize(formations.size());
    if (m_placedFormations[i]) return "importAttackerLegion - formation " + std::to_string(i + 1) + " is placed twice";
    int adjustedX = 0;
    if (!canPlaceAttacker(m_battle.gameMap, type, input.x, input.y, occupancy, adjustedX))
        return "importAttackerLegion - Illegal troop placement " + wordOf(type) + " " + positionText(input);
    input.x = adjustedX;
    m_placedFormations[i] = true;
    return {};
}

}
