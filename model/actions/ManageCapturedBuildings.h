#pragma once

#include "model/actions/Deed.h"
#include "model/records/SessionCalls.h"

/// Decides about a house that a legion has captured, which waits in the vault: the player keeps it, gives up a lower
/// house of the vault for it, or discards it. A discarded house remains visible for some days. isLimitReached() in
/// Vault.h tells whether the city has room for another house.
struct ManageCapturedBuildings : DeedOf<ManageCapturedBuildingsParams, Topic::Cities> {
    static Params CapturedBuilding_Take(int64_t transientID);
    static Params CapturedBuilding_Swap(int64_t capturedID, int64_t swappedID);
    static Params CapturedBuilding_Delete(int64_t transientID);

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};
