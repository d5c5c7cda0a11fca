#include "battle/forts/FortArmy.h"

#include "base/Find.h"
#include "battle/forts/FortCosts.h"
#include "battle/forts/FortItems.h"
#include "model/records/ArmyBytes.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/Legions.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Troops.h"

#include <algorithm>
#include <ranges>

namespace battle {

ShardArmy_Army armyOfFort(const CityDefenseSetups_Forts& fort, ResearchList ownersResearches,
                          std::span<const Cohort_FormationSetup> legion)
{
    const auto levelOf = [&](uint8_t type) {
        return uint8_t(
            std::clamp(getResearchLevel(ownersResearches, getFortItemResearch(type)), 1, kHighestBattleLevel));
    };
    ShardArmy_Army army = emptyArmy();
    army.shardID = fort.shardID;
    const CityDefenseSetups_Forts plan = unpacked(fort);
    for (const CityDefenseItem& item : *plan.itemList) {
        const uint8_t level = levelOf(item.type);
        if (isFortBuilding(item.type)) addBuilding(army, {item.type, item.x, item.y, item.damage[0], level});
        else addCohort(army, item.type, item.x, item.y, level).damage = item.damage;
    }
    for (const Cohort_FormationSetup& formation : legion) {
        const auto type = uint8_t(formation.troopType);
        if (!hasTroops(formation)) continue;
        ShardArmy_Cohorts& cohort = addCohort(army, type, kNoPosition, kNoPosition, levelOf(type));
        // The dead are the last ones: importUnplacedDefenders() looks for room for the first ones.
        const int full = getFormationNumTroops(eTroopType(type));
        for (int i = formation.currentOccupancy; i < full; ++i) (*cohort.damage)[i] = kFullDamage;
    }
    return army;
}

void takeLosses(const ShardArmy_Army& defenders, CityDefenseSetups_Forts& fort,
                std::span<const Cohort_FormationSetup> before, std::span<Cohort_FormationSetup> legion)
{
    generateItemList(fort);
    // armyOfFort() has added the items to its lists of cohorts and buildings in this order.
    size_t cohort = 0;
    size_t building = 0;
    for (CityDefenseItem& item : *fort.itemList) {
        if (isFortBuilding(item.type)) {
            if (building < defenders.buildings_Damage->size())
                item.damage[0] = std::max(item.damage[0], (*defenders.buildings_Damage)[building++]);
        } else if (cohort < defenders.cohorts->size()) {
            // The battle doesn't keep the order of a cohort's troops, so both lists are sorted before they are
            // compared. The dead are the last ones, as in armyOfFort().
            const auto parts = getFortItemParts(item.type);
            Bytes damage = *(*defenders.cohorts)[cohort++].damage;
            std::ranges::sort(damage | std::views::take(parts));
            std::ranges::sort(item.damage | std::views::take(parts));
            for (size_t part = 0; part < size_t(parts); ++part)
                item.damage[part] = std::max(item.damage[part], damage[part]);
        }
    }
    packDamage(fort);
    std::vector after(before.begin(), before.end());
    for (Cohort_FormationSetup& formation : after) {
        // The legion's cohorts follow those of the fort. armyOfFort() has left out formations without troops.
        if (!hasTroops(formation) || cohort >= defenders.cohorts->size()) continue;
        formation.currentOccupancy = countLiving((*defenders.cohorts)[cohort++]);
    }
    takeLosses(before, after, legion);
}

void takeLosses(std::span<const Cohort_FormationSetup> before, std::span<const Cohort_FormationSetup> after,
                std::span<Cohort_FormationSetup> legion)
{
    for (size_t i = 0; i < before.size(); ++i) {
        const int alive = after[i].currentOccupancy;
        auto* formation = findIn(legion, before[i].setupID, &Cohort_FormationSetup::setupID);
        if (alive < before[i].currentOccupancy && formation && formation->troopType == before[i].troopType)
            formation->currentOccupancy = std::min(formation->currentOccupancy, alive);
    }
}

}
