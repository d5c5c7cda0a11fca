#include "model/rules/ResearchPanel.h"

#include "base/Find.h"
#include "model/rules/BattleBuildings.h"
#include "model/rules/CityAttackRules.h"
#include "model/rules/Explorers.h"
#include "model/rules/Gods.h"
#include "model/rules/Production.h"
#include "model/rules/RankUp.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"
#include "model/rules/Services.h"
#include "model/rules/TacticalPowers.h"
#include "model/rules/Troops.h"

namespace {

/// The value that the panel shows for a research.
ENUM(Shown, nothing = 0, level, level_times_5, storage, service_places, service_amount, service_range, fort_places,
     legion_radius, pillaged_goods, raid_points, capture, troop_damage, power, legion_fort_points, city_fort_points,
     fortification, coin_cap, imperial_point_cap, explorer_speed, fanaticism_hours, bribery_hours)
/// The next value can't go above (cap) or below (floor) the value at the last level.
ENUM(Limit, none = 0, cap, floor)

RULE_ROW(PanelRow, (Researches, research), (Shown, shows), (Limit, nextLimit), (ResearchModes, modeAtLevel0),
         (ResearchModes, mode))
const RuleTable<PanelRow> kRows("research-panel");

std::vector<double> pillagedGoods(int level)
{
    return partOfEach(getCityAttackPillageCommodities(level),
                      [](Commodities commodity) { return double(toInt(commodity)); });
}

std::vector<double> valuesAt(Researches research, Shown shows, int researchLevel)
{
    using enum Shown;
    const int lastLevel = getNumResearchLevels(research);
    switch (shows) {
    case level: return {double(researchLevel)};
    case level_times_5: return {5.0 * researchLevel};
    case storage: return {double(getCentralStorageAt(getCommoditiesFromResearch(research), researchLevel))};
    case service_places: return {double(getServicesNumPlacedBuildings(researchLevel))};
    case service_amount:  // without the factor of larger gardens
        return {double(getServicesEffects(researchLevel, buildingTypes::Empty))};
    case service_range:
        return {double(getServiceRangeFromCommodity(researchLevel, getCommoditiesFromResearch(research)))};
    case fort_places: return {double(getFortNumPlacedBuildings(researchLevel))};
    case legion_radius: return {double(getLegionRadius(researchLevel))};
    case pillaged_goods: return pillagedGoods(researchLevel);
    case raid_points: {
        const double points = getCityAttackImperialPoints(researchLevel);
        return {points, points};  // the least and the most that a raid yields, which are the same
    }
    case capture:  // the bracket of houses that can be captured, counted from 1, and the places in the vault
        return {getCaptureBuildingCaptureLevel(researchLevel) + 1.0,
                double(GetNumCapturedBuildingsCanSaveInVault(researchLevel))};
    case troop_damage: return {double(getTroopLevelPercentUplift(researchLevel))};
    case power: {
        const auto [seconds, value] = getTacticalPowerLevel(research, std::min(researchLevel, lastLevel));
        return {seconds, value};
    }
    case legion_fort_points: return {double(getLegionFortificationPointsFromResearch(researchLevel))};
    case city_fort_points: return {double(getFortificationPointsFromResearch(researchLevel))};
    case fortification: return {double(getDisplayResearchValue(research, std::min(researchLevel, lastLevel)))};
    case coin_cap: return {double(getCoinCapBaseLevel(researchLevel))};
    case imperial_point_cap: return {double(getImperialPointsCapBaseLevel(researchLevel))};
    case explorer_speed: return {getExplorerResearchSpeed(researchLevel)};
    case fanaticism_hours: return {double(getGodsFanaticismLevel(researchLevel))};
    case bribery_hours: return {double(GetGodsBriberyCooldownHours(researchLevel))};
    case Shown::nothing: break;
    }
    return {};
}

}

ResearchValues researchNowNextMax(Researches research, int researchLevel)
{
    const PanelRow* row = kRows.find(research);
    if (!row) return {};
    const int lastLevel = getNumResearchLevels(research);
    ResearchValues values{valuesAt(research, row->shows, researchLevel),
                          valuesAt(research, row->shows, researchLevel + 1), valuesAt(research, row->shows, lastLevel),
                          researchLevel == 0 ? row->modeAtLevel0 : row->mode};
    if (row->shows == Shown::power)
        values.max = {double(lastLevel)};  // the number of levels: the effect of the last one isn't revealed
    if (!values.next.empty() && !values.max.empty()) {
        if (row->nextLimit == Limit::cap) values.next[0] = std::min(values.next[0], values.max[0]);
        if (row->nextLimit == Limit::floor) values.next[0] = std::max(values.next[0], values.max[0]);
    }
    return values;
}
