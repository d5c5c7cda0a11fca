#pragma once

#include "model/rules/SenateEnums.h"

#include <cstdint>
#include <vector>

class Client;

/// What the city that is being played holds in glory, and what is on its way to the houses.
struct DonateGloryInfo {
    int gloryHeld = 0;
    int gloryCapacity = 0;
    bool inDelivery = false;
    bool inCooldown = false;
    std::vector<SenateGods> houses;  // those that are to get it, or that could
    int percent = 0;
    int amountPerHouse = 0;
    int64_t secsTillEndTime = 0;  // of delivery or wait

    /// Until some is on its way, the city earns no more.
    bool isFull() const { return !inDelivery && gloryCapacity > 0 && gloryHeld >= gloryCapacity; }
};
DonateGloryInfo getDonateGloryInfo(const Client& client);
