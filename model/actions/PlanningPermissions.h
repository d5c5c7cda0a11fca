#pragma once

#include "model/actions/Deed.h"
#include "model/records/SessionCalls.h"
#include "model/rules/GameSettings.h"

/// Where his first city stands, or may stand: the others wait until it has left the homeland.
int getLevelOfFirstCity(const Player& player, const Moment& moment);

/// Urban points for the permission that a city of his takes next; -1 = none is to be had.
int getPermissionCost(const Player& player, const Moment& moment, int32_t cityID);

/// The player buys leave for one of his cities to stand a province further out.
struct SpendUrbanPoints : DeedOf<SpendUrbanPointsParams, Topic::Cities> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};

/// He lays coins aside for founding and moving. All cities are paid from one fund, which has an upper end.
struct DonateDenariiToCityfund : DeedOf<DonateDenariiToCityfundParams, Topic::Cities> {
    static constexpr int32_t kMostInFund = GameSettings::RELOCATION_FUND_CAP;

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};
