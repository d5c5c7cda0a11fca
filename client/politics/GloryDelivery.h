#pragma once

#include "base/DateTime.h"
#include "model/rules/SenateEnums.h"

#include <vector>

class Client;

/// The glory of the displayed city, and its delivery to the houses.
struct DonateGloryInfo {
    int gloryHeld = 0;
    int gloryCapacity = 0;
    bool inDelivery = false;
    bool inCooldown = false;
    std::vector<SenateGods> houses;  // houses that receive the delivery, or could receive the next one
    int percent = 0;                 // the part of the city's glory that is being delivered
    int amountPerHouse = 0;          // of the current delivery
    DateTime endTime;                // of the delivery or of the waiting time after it

    /// Returns whether the city can't earn more glory before the next delivery.
    bool isFull() const { return !inDelivery && gloryCapacity > 0 && gloryHeld >= gloryCapacity; }
};
DonateGloryInfo getDonateGloryInfo(const Client& client);
