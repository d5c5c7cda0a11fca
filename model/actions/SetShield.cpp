#include "model/actions/SetShield.h"

#include "model/records/ShieldBytes.h"

#include <utility>

using enum ErrorCodes;

ErrorCodes SetShield::check(const Player&, const Params& request)
{
    ShieldDefinition shield;
    return request.shieldDef && importFromBytes(*request.shieldDef, shield) ? kAccepted
                                                                            : ERROR_CODE_MESSAGE_DECODE_CRASH;
}

ErrorCodes SetShield::grant(Player& player, const Params& request, ReturnData&)
{
    player.shield = request.shieldDef;
    return kAccepted;
}

Undo SetShield::foretell(Player& player, const Params& request)
{
    return [before = std::exchange(player.shield, request.shieldDef)](Player& player) {
        player.shield = before;
    };
}
