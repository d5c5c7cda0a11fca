/*
 * Maps tactical powers and their categories to a localised title and body. Both functions are
 * plain lookups without state, and the texts are fetched anew at each call.
 */
#include "screens/battle/BattleTexts.h"

#include "loc/texts/Tooltips.h"

// Returns the title and body of a single power. The result is empty for a value without a case
// here, so a new power needs its own line to get a text.
ui::TitledText textsOf(eTacticalPowers power)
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

// Does the same for a whole category of powers, again with an empty result for other values.
ui::TitledText textsOf(TacticalPowerCategories category)
{
    using namespace Loc::Tooltips;
    switch (category) {
    // Shares its texts with the power `deployAll`, so a change to those texts shows in both
    // places.
    case TacticalPowerCategories::deploy: return {key_BattleUIGroupDeployTitle(), key_BattleUIGroupDeployBody()};
    case TacticalPowerCategories::booster: return {key_BattleUIBoostsTitle(), key_BattleUIBoostsBody()};
    case TacticalPowerCategories::artillery: return {key_BattleUIRangedPowersTitle(), key_BattleUIRangedPowersBody()};
    default: return {};
    }
}
