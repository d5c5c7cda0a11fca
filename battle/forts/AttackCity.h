#pragma once

#include "battle/forts/CityAttackPrizes.h"
#include "model/actions/Deed.h"
#include "model/records/BattleCalls.h"

namespace battle {

/// Lets a legion enter a city to attack another player's suburb. The server moves the legion there, and checks
/// what the client can't know: whether the target can be attacked at present, has the requested prize, and what the
/// attack costs.
struct AttackCity : DeedOf<AttackCityParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Places& places, const Moment& moment, const Params& request);
    static void updateStatistics(Player& player, const Params& request, const ReturnData& reply);
};

/// Returns the conditions for prizes if the legion attacks the city outside of which it stands.
CityAttack conditionsFor(const Player& player, const Legion& legion, const Moment& moment);

}
