#include "screens/battle/BattleTexts.h"

#include "loc/Loc.h"

std::string getTroopNameLocalized(eTroopType type)
{
    using namespace Loc::Battles;
    switch (type) {
    case eTroopType::romanRabble: return key_Rabble();
    case eTroopType::romanLightInf: return key_LightInfantry();
    case eTroopType::romanlegionary: return key_Legionary();
    case eTroopType::romanLightCav: return key_LightCavalry();
    case eTroopType::romanHeavyCav: return key_HeavyCavalry();
    case eTroopType::romanArcher: return key_Archer();
    case eTroopType::romanLegate: return key_Legate();
    case eTroopType::romanVelite: return key_Velite();
    case eTroopType::romanPreatorian: return key_Praetorian();
    case eTroopType::romanSapper: return key_Sapper();
    case eTroopType::germanicRabble: return key_BarbRabble();
    case eTroopType::germanicLightInf: return key_BarbLightInfantry();
    case eTroopType::germanicWarrior: return key_BarbWarrior();
    case eTroopType::germanicArcher: return key_BarbArcher();
    case eTroopType::germanicChief: return key_BarbChief();
    case eTroopType::italianPiratesChief: return key_ItalianPirateChief();
    case eTroopType::italianPiratesHeavy: return key_ItalianPirateHeavy();
    case eTroopType::italianPiratesSpearman: return key_ItalianPirateSpearmen();
    case eTroopType::italianPiratesKnifeman: return key_ItalianPirateKnifemen();
    default: return {};
    }
}

PowerTexts textsOf(eTacticalPowers power)
{
    using namespace Loc::Tooltips;
    switch (power) {
    case eTacticalPowers::deployInfantry: return {key_BattleUIInfantryDeployTitle(), key_BattleUIInfantryDeployBody()};
    case eTacticalPowers::deployMissile: return {key_BattleUIArcherDeployTitle(), key_BattleUIArcherDeployBody()};
    case eTacticalPowers::arrowVolley: return {key_BattleUIArrowVolleyTitle(), key_BattleUIArrowVolleyBody()};
    case eTacticalPowers::artillaryVolley: return {key_BattleUIOnagerVolleyTitle(), key_BattleUIOnagerVolleyBody()};
    case eTacticalPowers::sabotage: return {key_BattleUISabotageTitle(), key_BattleUISabotageBody()};
    case eTacticalPowers::deployCavalry: return {key_BattleUICavalryDeployTitle(), key_BattleUICavalryDeployBody()};
    case eTacticalPowers::deploySappers: return {key_BattleUISapperDeployTitle(), key_BattleUISapperDeployBody()};
    case eTacticalPowers::rally: return {key_BattleUIRallyTitle(), key_BattleUIRallyBody()};
    case eTacticalPowers::deployAll: return {key_BattleUIGroupDeployTitle(), key_BattleUIGroupDeployBody()};
    case eTacticalPowers::heal: return {key_BattleUIHealTitle(), key_BattleUIHealBody()};
    default: return {};
    }
}

PowerTexts textsOf(TacticalPowerCategories category)
{
    using namespace Loc::Tooltips;
    switch (category) {
    case TacticalPowerCategories::deploy: return {key_BattleUIGroupDeployTitle(), key_BattleUIGroupDeployBody()};
    case TacticalPowerCategories::booster: return {key_BattleUIBoostsTitle(), key_BattleUIBoostsBody()};
    case TacticalPowerCategories::artillery: return {key_BattleUIRangedPowersTitle(), key_BattleUIRangedPowersBody()};
    default: return {};
    }
}
