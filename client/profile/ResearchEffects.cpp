/*
 * Turns the numeric values of a research into short texts with icons and units, for the next level
 * or for the completed ones. effectsOf() fetches the values, and their mode decides whether
 * addNumbers(), addPowers() or a single line formats them. These fill a Writer, whose add() drops
 * values that don't change. At the end, effectsOf() removes rows that say no more than the level
 * itself.
 */
#include "client/profile/ResearchEffects.h"

#include "loc/Markup.h"
#include "loc/Numbers.h"
#include "loc/ResearchTexts.h"
#include "loc/texts/General.h"
#include "model/rules/BattleEnums.h"
#include "model/rules/ResearchPanel.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/TradeRules.h"

#include <algorithm>

using namespace Loc::General;
using enum Researches;

namespace {

// Sprite names for ResearchEffect::sprite. An effect without one may be dropped by effectsOf() if
// it merely repeats the level.
constexpr const char* kTime = "timer";
constexpr const char* kHealth = "IcnHealth";
constexpr const char* kDamage = "IcnDamage";
constexpr const char* kImperialPoints = "IcnImperialPointsSmall";
constexpr const char* kReach = "IcnCoverage";
constexpr const char* kFortPoints = "IcnFort";
constexpr const char* kSpeed = "IcnLegs";
constexpr const char* kPower = "IcnGods";

// These helpers match Writer::Format, so that add() can take them by name, as it does
// withoutZeros.
std::string tenths(double value) { return FormatDecimal(value, "%.1f"); }
std::string percent(double value) { return withPercentSign(withoutZeros(value)); }
std::string wholePercent(double value) { return withPercentSign(FormatDecimal(value, "%.0f")); }
/// For example "12.34K".
std::string abbreviated(double value) { return ShortenValString(value); }

/// Collects the effects of a research as texts.
struct Writer {
    const ResearchValues values;  // of the present level and of the next one
    const bool isDone;            // describes the completed levels instead of the next one
    std::vector<ResearchEffect> effects;

    using Format = std::string (*)(double);

    /// Adds the value at `index` unless a level lacks it.
    void add(size_t index, Format format, const char* sprite = "", const std::string& unit = {}, double factor = 1)
    {
        // The next level's values only matter when they are shown, so a completed research may
        // have fewer of them.
        if (index >= values.now.size() || (!isDone && index >= values.next.size())) return;
        const double now = values.now[index];
        // A completed level is compared with 0, an upcoming one with the present value. The raw
        // numbers are compared, so two different values may still read the same after rounding.
        const bool hasNoEffect = isDone ? now == 0 : now == values.next[index];
        if (hasNoEffect) return;
        const bool isUnitShownOnce = !isDone && unit.starts_with(' ');  // "4 > 5 levels", but "4x > 5x"
        // The factor is applied to both values before formatting, for example to turn an amount
        // per tick into one per second.
        ResearchEffect& effect = effects.emplace_back(
            ResearchEffect{.sprite = sprite, .now = format(now * factor) + (isUnitShownOnce ? "" : unit)});
        if (!isDone) effect.next = format(values.next[index] * factor) + unit;
    }
};

// Writes researches of the mode normal. Values without an icon or unit reach the default case and
// survive in effectsOf() only if they differ from the level.
void addNumbers(Writer& writer, Researches research, int level)
{
    switch (research) {
    case CityAttack_CaptureBuilding:
        writer.add(0, withoutZeros, "", " " + key_CaptureLevel());
        writer.add(1, withoutZeros, "", " " + key_CaptureCap());
        return;
    case Senate_Politics: {  // each level unlocks a god
        // Written without add(), since the effect is a god's name and not a number. Gods are
        // counted from 0 and levels from 1: at level 2 the next effect names SenateGods(2), and
        // once level 3 is completed, SenateGods(3 - 1) is the same god.
        ResearchEffect& effect = writer.effects.emplace_back();
        if (writer.isDone) effect.now = GetUnlockSenateGodResearchString(SenateGods(level - 1));
        else effect.next = GetUnlockSenateGodResearchString(SenateGods(level));
        return;
    }
    case Imperial_Points_Cap: return writer.add(0, abbreviated, kImperialPoints);
    case Legion_Blocking_Radius: return writer.add(0, abbreviated, kReach);
    case Legion_Fortifications:
    case City_Fortifications: return writer.add(0, abbreviated, kFortPoints);
    case Senate_God_Ceres_Devotion:
    case Senate_God_Mercury_Devotion:
    case Senate_God_Vulcan_Devotion:
    case Senate_God_Venus_Devotion:
    case Senate_God_Mars_Devotion:
    case Senate_God_Neptune_Devotion:
    case Senate_God_Jupiter_Devotion: return writer.add(0, abbreviated, kPower);
    case Fortification_Walls: return writer.add(0, abbreviated, kHealth);
    // Reading now[0] below relies on effectsOf(), which has already returned if there are no
    // values.
    case Fortification_Firepots:
    case Fortification_Stake_Traps:
    case Fortification_Towers:
    case Fortification_FireTowers:
    case Fortification_Scorpio:
    case Fortification_Onager:
    case Fortification_Ballista:
        // The first level has no earlier damage to compare with.
        if (writer.values.now[0] > 0) writer.add(0, abbreviated, kDamage);
        return;
    default: writer.add(0, abbreviated);
    }
}

/// Writes researches of the mode floatDividedBy10: tactical powers, attacks on cities, and the collectors' speed.
void addPowers(Writer& writer, Researches research, int level)
{
    constexpr size_t kDuration = 0;  // positions of a tactical power's values
    constexpr size_t kStrength = 1;
    switch (research) {
    // Only the upcoming commodity group is told, so a completed level gets no effect: with level 1
    // reached, the text is filled with 2.
    case CityAttack_Pillaging:
        if (!writer.isDone)
            writer.effects.emplace_back().next = fill(key_CommodityGroup(), {std::to_string(level + 1)});
        return;
    // These add nothing, so the caller gets an empty list and has to rely on the description.
    case CityAttack_Raze:
    case CityAttack_Capture:
    case CityAttack_GloryRaid: return;
    case CityAttack_ImperialPointRaid: return writer.add(0, wholePercent);
    case TacticalPower_Deploy:
        writer.add(kDuration, tenths, kTime);
        // The strength is stored per tick, so it is multiplied by the ticks per second to fit its
        // unit.
        writer.add(kStrength, tenths, kHealth, " " + key_PerSec(), battle::kTicksPerSecond);
        return;
    case TacticalPower_ArrowVolley:
    case TacticalPower_CatapultVolley: return writer.add(kStrength, tenths, kDamage);
    case TacticalPower_Rally:
        writer.add(kDuration, tenths, kTime);
        writer.add(kStrength, tenths, kDamage, "x");
        return;
    case TacticalPower_Heal: return writer.add(kStrength, tenths, kHealth, " " + key_PerSec(), battle::kTicksPerSecond);
    case TacticalPower_Sabotage: return writer.add(kDuration, tenths, kTime);
    // The unit has no leading space, so it stands behind both numbers, as in "1.2x > 1.4x".
    case Explorers_Speed: return writer.add(0, tenths, kSpeed, "x");
    default:
        // Powers without a case of their own show each value that changes, without icons.
        for (size_t i = 0; i < writer.values.now.size(); ++i) writer.add(i, tenths);
    }
}

ResearchValues valuesOf(Researches research, int level)
{
    ResearchValues values = researchNowNextMax(research, level);
    // Both lists are converted, so that add() compares percentages with percentages and drops the
    // effect if the commission stays the same.
    if (research == Commercial_Commission)  // the values are its levels, not the percentages
        for (std::vector<double>* levels : {&values.now, &values.next})
            for (double& value : *levels) value = getImportExportCommissionFromResearch(int(value));
    return values;
}

// The order of the last two steps matters. At level 0 a plain "0 > 1" is recognised as a
// repetition of the level; if the 0 were cleared first, the row would no longer match and would
// stay. A value counts as 0 if its text has no digit from 1 to 9, so "0.0x" is cleared too.
std::vector<ResearchEffect> effectsOf(Researches research, int level, bool isDone)
{
    Writer writer{valuesOf(research, level), isDone};
    // Both lists are required even for completed levels, which show only the present values.
    if (writer.values.now.empty() || writer.values.next.empty()) return {};
    switch (writer.values.mode) {
    case ResearchModes::normal: addNumbers(writer, research, level); break;
    case ResearchModes::percentage:
        // Troop researches with percentages get no effects here.
        if (getResearchGroup(research) != ResearchGroups::Troop) writer.add(0, percent);
        break;
    case ResearchModes::floatDividedBy10: addPowers(writer, research, level); break;
    case ResearchModes::hours: writer.add(0, withoutZeros, "", " " + key_Hrs()); break;
    case ResearchModes::unresearched: break;
    }
    // Leaves out values that only repeat the level, which is shown beside them.
    std::erase_if(writer.effects, [&](const ResearchEffect& effect) {
        // At level 3, "3 > 4" without an icon is removed. "3 > 4 levels" stays because its second
        // text has a unit, and so does any value with an icon.
        return effect.sprite.empty() && effect.now == std::to_string(level) &&
               (isDone || effect.next == std::to_string(level + 1));
    });
    // A present value of 0 is left out, so that only the next one is shown.
    for (ResearchEffect& effect : writer.effects)
        if (!isDone && effect.now.find_first_of("123456789") == effect.now.npos) effect.now.clear();
    // A member isn't moved implicitly on return, so without std::move the whole vector would be
    // copied.
    return std::move(writer.effects);
}

}

std::vector<ResearchEffect> nextEffects(Researches research, int level)
{
    return effectsOf(research, level, /*isDone=*/false);
}

std::vector<ResearchEffect> presentEffects(Researches research, int level)
{
    return effectsOf(research, level, /*isDone=*/true);
}
