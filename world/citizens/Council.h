#pragma once

#include "base/DateTime.h"

class Shard;

/// How much glory simulated leaders send to the houses, and when: half of it, on Tuesdays and Fridays.
constexpr int kPercentOfADelivery = 50;
constexpr bool isDayOfDeliveries(DateTime now)
{
    constexpr int64_t kTuesday = 1;  // year 1 began on a Monday
    constexpr int64_t kFriday = 4;
    const int64_t day = now.sinceYearOne() / 24h % 7;
    return day == kTuesday || day == kFriday;
}

/// Appoints a leader and deputies in a city that has been inhabited since the world's start.
void formCouncil(Shard& city);
