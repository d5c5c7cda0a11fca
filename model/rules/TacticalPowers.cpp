#include "model/rules/TacticalPowers.h"

#include "model/rules/LevelTables.h"

namespace {

struct PowerRules {
    TacticalPowerCategories category = TacticalPowerCategories::none;
    int tacticalPoints = 0;
    double extraSeconds = 0;
    eFlyType effect = eFlyType::Undefined;
    eFlyType shownEffect = eFlyType::Undefined;
};

struct PowerTable {
    PowerTable()
    {
        const LooseTable& table = looseTable("power/tactical-powers");
        for (size_t row = 0; row < table.size(); ++row) {
            const auto power = static_cast<size_t>(table.whole(row, "id"));
            if (power >= powers.size()) continue;
            powers[power] = {table.member<TacticalPowerCategories>(row, "category"), table.whole(row, "tactical_points"),
                             table.number(row, "extra_seconds"), table.member<eFlyType>(row, "effect"),
                             table.member<eFlyType>(row, "shown_effect")};
        }
        const LooseTable& effects = looseTable("power/effects");
        for (size_t row = 0; row < effects.size(); ++row)
            radii.emplace(effects.whole(row, "id"), static_cast<float>(effects.number(row, "radius_cells")));
    }

    const LooseTable& levels = looseTable("power/tactical-power-levels");
    std::array<PowerRules, 11> powers;
    std::map<int, float> radii;
    LevelTable<double> deploySeconds{levels, "deploy_seconds"}, deployHeal{levels, "deploy_heal"};
    LevelTable<double> arrowSeconds{levels, "arrow_seconds"}, arrowDamage{levels, "arrow_damage"};
    LevelTable<double> catapultSeconds{levels, "catapult_seconds"}, catapultDamage{levels, "catapult_damage"};
    LevelTable<double> rallySeconds{levels, "rally_seconds"}, rallyFactor{levels, "rally_factor"};
    LevelTable<double> healSeconds{levels, "heal_seconds"}, healPoints{levels, "heal_points"};
    LevelTable<double> sabotageSeconds{levels, "sabotage_seconds"};
};

const PowerTable& powerTable()
{
    static const PowerTable table;
    return table;
}

const PowerRules& rulesOf(eTacticalPowers power)
{
    const auto index = static_cast<size_t>(toInt(power));
    return powerTable().powers[index < powerTable().powers.size() ? index : 0];
}

}

int getTacticalPowerCost(eTacticalPowers power) { return rulesOf(power).tacticalPoints; }

TacticalPowerCategories GetTacticalPowerCategoryFromTacticalPower(eTacticalPowers power) { return rulesOf(power).category; }

bool isDeployPower(eTacticalPowers power) { return rulesOf(power).category == TacticalPowerCategories::deploy; }

TacticalPowerEffect getTacticalPowerEffect(eTacticalPowers power, int level)
{
    const PowerTable& table = powerTable();
    // In double and cut off: a rally of 8.2 seconds lasts 491 ticks, not 492.
    const auto effect = [&](double seconds, double value) {
        return TacticalPowerEffect{static_cast<int>((seconds + rulesOf(power).extraSeconds) * 60.0),
                                   static_cast<float>(value)};
    };
    switch (power) {
    case eTacticalPowers::arrowVolley: return effect(table.arrowSeconds[level], table.arrowDamage[level]);
    case eTacticalPowers::artillaryVolley: return effect(table.catapultSeconds[level], table.catapultDamage[level]);
    case eTacticalPowers::sabotage: return effect(table.sabotageSeconds[level], 0);
    case eTacticalPowers::rally: return effect(table.rallySeconds[level], table.rallyFactor[level]);
    case eTacticalPowers::heal: return effect(table.healSeconds[level], table.healPoints[level]);
    default: return isDeployPower(power) ? effect(table.deploySeconds[level], table.deployHeal[level]) : TacticalPowerEffect{};
    }
}

size_t getTacticalPowerResearchIndex(eTacticalPowers power)
{
    switch (power) {
    case eTacticalPowers::arrowVolley: return 15;
    case eTacticalPowers::artillaryVolley: return 16;
    case eTacticalPowers::rally: return 17;
    case eTacticalPowers::heal: return 18;
    case eTacticalPowers::sabotage: return 19;
    default: return isDeployPower(power) ? 14 : 0;
    }
}

bool isTacticalPowerResearchAvailable(std::span<const int32_t> attackerTroopResearches, eTacticalPowers power)
{
    const size_t index = getTacticalPowerResearchIndex(power);
    return index > 0 && index < attackerTroopResearches.size() && attackerTroopResearches[index] > 0;
}

float GetFlyTypeRadius(eFlyType flyType)
{
    const auto found = powerTable().radii.find(toInt(flyType));
    return found != powerTable().radii.end() ? found->second : 1;
}

eTacticalPowers ConvertFlyTypeToTacticalPower(eFlyType flyType)
{
    const auto& powers = powerTable().powers;
    if (flyType != eFlyType::Undefined)
        for (size_t power = 1; power < powers.size(); ++power)
            if (powers[power].effect == flyType || powers[power].shownEffect == flyType)
                return static_cast<eTacticalPowers>(power);
    return eTacticalPowers::none;
}

eFlyType ConvertTacticalPowerToFlyType(eTacticalPowers power) { return rulesOf(power).effect; }
