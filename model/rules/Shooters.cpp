#include "model/rules/Shooters.h"

#include "model/rules/LevelTables.h"
#include "model/rules/Troops.h"

#include <vector>

namespace {

struct ShooterTable {
    ShooterTable()
    {
        const LooseTable& table = looseTable("power/shooters");
        for (size_t row = 0; row < table.size(); ++row) {
            const auto type = static_cast<size_t>(table.whole(row, "id"));
            if (type >= shooters.size()) continue;
            shooters[type] = {table.whole(row, "reload_ticks"), table.whole(row, "range_cells"),
                              table.whole(row, "building_min_range_cells"), table.whole(row, "troop_min_range_cells"),
                              static_cast<float>(table.number(row, "launch_height")),
                              static_cast<float>(table.number(row, "aim_height")),
                              static_cast<float>(table.number(row, "splash_radius_cells")),
                              table.whole(row, "ammunition"), table.member<eFlyType>(row, "missile")};
            damage[type].emplace(levels, table.text(row, "shooter"));
        }
    }

    const LooseTable& levels = looseTable("power/shooter-levels");
    std::array<ShooterRules, 12> shooters;
    std::array<std::optional<LevelTable<int>>, 12> damage;
    LevelTable<int> arrowBeforeFixup{levels, "arrow_before_fixup"};
    LevelTable<int> javelinToBuildings{levels, "javalin_to_buildings"};
    LevelTable<int> archerAmmunition{levels, "archer_ammunition"};
};

const ShooterTable& shooterTable()
{
    static const ShooterTable table;
    return table;
}

size_t indexOf(eShooterType type)
{
    const auto index = static_cast<size_t>(toInt(type));
    return index < shooterTable().shooters.size() ? index : 0;
}

}

const ShooterRules& getShooterRules(eShooterType type) { return shooterTable().shooters[indexOf(type)]; }

// Archers on the defender's walls see one cell further.
int calculateBuildingShooterRange(eShooterType type, int team)
{
    return getShooterRules(type).range + (team == 2 && type == eShooterType::arrow);
}

int calculateTroopShooterRange(eShooterType type) { return getShooterRules(type).range; }

float CalcRangeForClient(eTroopType type, int team)
{
    return static_cast<float>(calculateTroopShooterRange(GetShooterTypeFromTroopType(type, team)));
}

int CalculateShooterMissileDamage(eShooterType type, int level, bool FIXUP_ArcherDamage)
{
    const ShooterTable& table = shooterTable();
    if (type == eShooterType::arrow && !FIXUP_ArcherDamage) return table.arrowBeforeFixup[level];
    const auto& damage = table.damage[indexOf(type)];
    return damage ? (*damage)[level] : 0;
}

int getJavelinBuildingDamage(int level) { return shooterTable().javelinToBuildings[level]; }

int getArcherAmmunition(int level) { return shooterTable().archerAmmunition[level]; }

int getMissileDamageResearchValue(eShooterType type, int researchLevel)
{
    return CalculateShooterMissileDamage(type, researchLevel);
}

// The division comes first: 60 / 50 × 28 is 33.600002.
float CalculateShooterDPS(eShooterType type, int level)
{
    const int reloadTicks = getShooterRules(type).reloadTicks;
    if (reloadTicks == 0) return 0;
    return 60.0f / static_cast<float>(reloadTicks) * static_cast<float>(CalculateShooterMissileDamage(type, level));
}
