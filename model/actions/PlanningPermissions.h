#pragma once

#include "model/actions/Deed.h"
#include "model/records/SessionCalls.h"

/// The province level of the player's first city; before it is founded, the highest that its permission allows. Only
/// when this city has left the homeland can the player buy further permissions.
int getLevelOfFirstCity(const Player& player, const Moment& moment);

/// The province level of the city's next permission. The player's first city begins with one for the homeland. The
/// first permission of any other city is for the inner empire.
int nextPermission(const PlayerCityData& suburb);

/// The price in urban points of the next permission for a city; -1 = not available.
int getPermissionCost(const Player& player, const Moment& moment, int32_t cityID);

/// Buys the permission for one of the player's cities to stand in a more distant province.
struct SpendUrbanPoints : DeedOf<SpendUrbanPointsParams, Topic::Cities> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};

/// Moves coins from the purse to the fund for founding and moving. All cities share this fund, which is limited.
struct DonateDenariiToCityfund : DeedOf<DonateDenariiToCityfundParams, Topic::Cities> {
    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Params& request, ReturnData& reply);
};
