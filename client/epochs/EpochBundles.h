#pragma once

#include "base/Lifetime.h"

#include <cstdint>
#include <functional>

class Client;

// The rewards of an epoch, which the account server gives on request.

/// Requests how the last epoch has ended in this world, and its rewards for the player. The client has stored them when
/// `then` runs.
void askEpochDetails(Client& client, std::function<void(bool hasArrived)> then);

/// Claims one of the bundles that the player's house has earned.
void claimEpochBundle(Client& client, int32_t bundleID, const Lifetime& owner,
                      std::function<void(bool isGranted)> then);
