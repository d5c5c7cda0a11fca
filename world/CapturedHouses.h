#pragma once

#include "model/records/SessionCalls.h"
#include "model/rules/ErrorCodes.h"
#include "world/World.h"

/// A house that a legion brought home waits in the vault until its owner takes it, swaps it for a lesser one, or sends
/// it away. Sent away it can still be looked at for some days.
ErrorCodes manageCapturedBuildings(World& world, Citizen& citizen, const ManageCapturedBuildingsParams& request,
                                   ManageCapturedBuildings_ReturnData& reply);

/// Captured houses that take up room in the vault of that city.
int countCapturedHouses(const Citizen& citizen, int32_t cityID, DateTime now);
