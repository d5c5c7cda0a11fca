#pragma once

#include "base/Lifetime.h"

#include <cstdint>
#include <functional>

class Client;

// What an epoch brings him: the account server gives it when he asks.

/// How the epoch before has ended in this world, and what it has brought him. The client has it when `then` runs.
void askEpochDetails(Client& client, const Lifetime& owner, std::function<void(bool isThere)> then);

/// One of the bundles for the place that his house has taken.
void claimEpochBundle(Client& client, int32_t bundleID, const Lifetime& owner,
                      std::function<void(bool isGranted)> then);
