#include "model/actions/SetShield.h"

#include "base/Find.h"
#include "model/records/ShieldBytes.h"
#include "model/rules/ShieldUnlocks.h"

#include <algorithm>

using enum ErrorCodes;

ErrorCodes SetShield::check(const Player&, const Params& request)
{
    ShieldDefinition shield;
    if (!importFromBytes(elementsOf(request.shieldDef), shield)) return ERROR_CODE__GET_SHIELD__INVALID_DATA;
    const auto colours = GetAvailableShieldColours();
    const auto charges = GetAvailableShieldCharges();
    const bool areAllOffered = contains(GetAvailableShieldSurrounds(), ShieldElements(shield.surround)) &&
                               contains(colours, ShieldColours(shield.surroundColour)) &&
                               contains(colours, ShieldColours(shield.backgroundColour)) &&
                               std::ranges::all_of(shield.charges, [&](const ShieldCharge& charge) {
                                   return contains(charges, ShieldElements(charge.chargeID)) &&
                                          contains(colours, ShieldColours(charge.colour));
                               });
    return areAllOffered ? kAccepted : ERROR_CODE__GET_SHIELD__ITEM_NOT_UNLOCKED;
}

void SetShield::grant(Player& player, const Params& request)
{
    ShieldDefinition shield;
    (void)importFromBytes(*request.shieldDef, shield);
    player.shield = exportToBytes(shield);  // all players load it, so it can't contain anything else
}

Undo SetShield::predict(Player& player, const Params& request)
{
    const auto previousSeal = player.shield;
    grant(player, request);
    return [previousSeal](Player& player) { player.shield = previousSeal; };
}
