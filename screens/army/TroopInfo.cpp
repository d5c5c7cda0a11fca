/*
 * Turns a troop type and a level into the labelled texts of its info page. troopInfo fetches the
 * parameters for that level, leaves out the one stat that doesn't suit the troop and pairs labelOf
 * with valueOf for the others. valueOf formats speeds, damage, hit points and range itself and
 * leaves the remaining texts to GetTroopStatValueLocalized.
 */
#include "screens/army/TroopInfo.h"

#include "battle/Battle.h"
#include "loc/Numbers.h"
#include "loc/texts/Battles.h"
#include "loc/texts/General.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/Shooters.h"
#include "model/rules/Troops.h"

#include <algorithm>

using namespace Loc::Battles;
using enum eTroopType;
using enum TroopStatTypes;

namespace {

// Damage is stored per tick, so it is multiplied by the number of ticks in a second.
std::string perSecond(float damage) { return FormatDecimal(double(damage) * battle::kTicksPerSecond); }

/// Describes a speed in cells per tick.
std::string speedText(float speed)
{
    // A limit belongs to the faster group: just under 0.03 is slow, 0.03 itself is fast, and from
    // 0.06 on the last text applies.
    if (speed < 0.02f) return key_VerySlowSpeed();
    if (speed < 0.03f) return key_SlowSpeed();
    if (speed < 0.05f) return key_FastSpeed();
    return speed < 0.06f ? key_VeryFastSpeed() : key_VeryVeryFastSpeed();
}

std::string labelOf(TroopStatTypes type)
{
    switch (type) {
    case unitDPS: return key_UnitDPSLabel();
    case structureDPS: return key_StructureDPSLabel();
    case hitPoints: return key_HitPointsLabel();
    case siegeEquiptmentDPS: return key_SiegeEquipmentDPSLabel();
    case range: return key_RangeLabel();
    case lessEffectiveAgainst: return Loc::General::key_LessEffectiveAgainst();
    case strengths: return key_StrengthsLabel();
    case movementSpeed: return key_MovementSpeedLabel();
    case weaknesses: return key_WeaknessesLabel();
    case specialAbilities: break;
    }
    return key_SpecialAbilitiesLabel();
}

std::string valueOf(TroopStatTypes type, eTroopType troop, int level, const SEntityParameters& parameters)
{
    switch (type) {
    case unitDPS: {
        const eShooterType weapon = GetShooterTypeFromTroopType(troop, battle::kAttacker);
        // Troops without a shooting weapon get a single number. Shooters get two lines, melee
        // above ranged, and only the ranged one uses the raised level.
        if (weapon == eShooterType::Undefined) return perSecond(parameters.damage);
        const int shownLevel = std::max(1, level);  // troops that aren't researched yet have level 0
        return perSecond(parameters.damage) + " – " + key_Melee() + "\n" +
               FormatDecimal(double(calculateTroopShooterDPS(weapon, shownLevel))) + " – " + key_Ranged();
    }
    case structureDPS: return perSecond(parameters.buildingDamage);
    case hitPoints: return withoutZeros(double(parameters.maxHPs));
    case siegeEquiptmentDPS: return perSecond(parameters.OBSDamage);
    case range: {
        const float reach = CalcRangeForClient(troop, battle::kAttacker);
        // A reach of 0 means that the troop has no range to show.
        return reach > 0 ? withoutZeros(double(reach)) : Loc::General::key_NA();
    }
    case lessEffectiveAgainst: return key_WhomRidersHarmLess();
    case movementSpeed: return speedText(parameters.maxSpeed);
    // These leave the switch for the general lookup below, which picks the text by troop and type.
    case strengths:
    case weaknesses:
    case specialAbilities: break;
    }
    return GetTroopStatValueLocalized(troop, type, parameters);
}

}

TroopInfo troopInfo(eTroopType troop, int level)
{
    TroopInfo info;
    const auto parameters = getEntityParameters(troop, level);
    // Without parameters the result stays empty: no stats and a maxLevel of 0. Callers can't tell
    // this from the returned type alone.
    if (!parameters) return info;
    info.category = troop == romanLegate ? eEntType::Infantry : GetEntyTypeFromTroopType(troop);
    // A negative number of levels becomes 0, so maxLevel is never below 0.
    info.maxLevel = std::max(0, getNumResearchLevels(GetResearchFromTroopType(TroopTypes(troop))));
    // Riders don't shoot. Only they are less effective against some troops.
    const TroopStatTypes omitted = isMounted(troop) ? range : lessEffectiveAgainst;
    for (const TroopStatTypes type : allBetween(unitDPS, specialAbilities))
        if (type != omitted) info.stats.push_back({type, labelOf(type), valueOf(type, troop, level, *parameters)});
    return info;
}
