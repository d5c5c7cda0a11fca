#pragma once

#include "battle/forts/CityAttackPrizes.h"
#include "model/actions/Deed.h"
#include "model/records/BattleCalls.h"

namespace battle {

/// A legion goes into a city to fight its way to somebody's forum. The server leads it in; only it knows whether the
/// target rests, has what is asked for, and what his rank makes the attack cost.
struct AttackCity : DeedOf<AttackCityParams, Topic::Legions> {
    static ErrorCodes check(const Player& player, const Places& places, const Moment& moment, const Params& request);
    static void counts(Player& player, const Params& request, const ReturnData& reply);
};

/// What prizes depend on, for this legion where it stands.
CityAttack conditionsFor(const Player& player, const Legion& legion, const Moment& moment);

}
