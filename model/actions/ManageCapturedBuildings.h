#pragma once

#include "model/actions/Deed.h"
#include "model/records/SessionCalls.h"

/// A house that a legion brought home waits in the vault until its owner takes it, swaps it for a lesser one, or sends
/// it away. Sent away it can still be looked at for some days. Whether the city has room for one more house, Vault.h
/// tells.
struct ManageCapturedBuildings : DeedOf<ManageCapturedBuildingsParams, Topic::Cities> {
    static Params CapturedBuilding_Take(int64_t transientID);
    static Params CapturedBuilding_Swap(int64_t capturedID, int64_t swappedID);
    static Params CapturedBuilding_Delete(int64_t transientID);

    static ErrorCodes check(const Player& player, const Moment& moment, const Params& request);
    static void grant(Player& player, const Moment& moment, const Params& request, ReturnData& reply);
};
