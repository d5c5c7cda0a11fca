#include "battle/forts/CityAttackPrizes.h"

#include "model/rules/EconomyEnums.h"
#include "model/rules/ResearchRules.h"
#include "model/rules/RuleTables.h"

namespace battle {

namespace {

using Reason = ReasonWhyCityAttackTypeIsInvalid;

RULE_ROW(PillageRules, (Commodities, commodity), (int, researchLevel))
const RuleTable<PillageRules> pillage("pillage");

constexpr int kLowestProvinceLevel = 3;  // below it cities are safe from capture

bool isBuilding(CityAttackPrizeTypes prize)
{
    return prize >= CityAttackPrizeTypes::CaptureBuilding && prize <= CityAttackPrizeTypes::CaptureBuilding_7;
}

bool canPillage(CityAttackPrizeTypes prize, int researchLevel)
{
    const PillageRules* rules = pillage.find(toInt(prize) - toInt(CityAttackPrizeTypes::Pillage));
    return rules && rules->researchLevel <= researchLevel;
}

}

bool isCityAttackPrizeValid(CityAttackPrizeTypes prize, const CityAttack& attack, bool skipPillageCommodityCheck,
                            Reason& reasonWhyInvalid)
{
    const auto refuse = [&](Reason reason) {
        reasonWhyInvalid = reason;
        return false;
    };
    const auto needs = [&](Researches research) {
        return isResearchTypeResearched(attack.researches, research) || refuse(Reason::research);
    };

    if (prize == CityAttackPrizeTypes::Glory) return needs(Researches::CityAttack_GloryRaid);
    if (prize == CityAttackPrizeTypes::ImperialPoints) return needs(Researches::CityAttack_ImperialPointRaid);
    if (prize == CityAttackPrizeTypes::Raze) return refuse(Reason::none);
    if (prize == CityAttackPrizeTypes::Occupy) {
        if (attack.provinceLevel < kLowestProvinceLevel) return refuse(Reason::provincelevel);
        if (!attack.legionsCityCanMoveHere) return refuse(Reason::LegionsCityCantMoveHere);
        return needs(Researches::CityAttack_Capture);
    }
    if (isBuilding(prize)) {
        if (prize == CityAttackPrizeTypes::CaptureBuilding && !skipPillageCommodityCheck) return false;
        if (attack.provinceLevel < kLowestProvinceLevel) return refuse(Reason::provincelevel);
        if (!needs(Researches::CityAttack_CaptureBuilding)) return false;
        const int level = getResearchLevel(attack.researches, Researches::CityAttack_CaptureBuilding);
        return attack.numVaultedBuildings < GetNumCapturedBuildingsCanSaveInVault(level) ||
               refuse(Reason::noVaultSpace);
    }
    if (prize >= CityAttackPrizeTypes::Pillage) {
        if (!needs(Researches::CityAttack_Pillaging)) return false;
        const int level = getResearchLevel(attack.researches, Researches::CityAttack_Pillaging);
        return skipPillageCommodityCheck || canPillage(prize, level);
    }
    return false;
}

}
