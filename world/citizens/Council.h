#pragma once

#include "base/DateTime.h"

class Shard;

/// When and how much of their glory other citizens send to the houses: half of it, on Tuesdays and Fridays.
constexpr int kPercentOfADelivery = 50;
constexpr bool isDayOfDeliveries(DateTime now)
{
    const int64_t day = now.sinceYearOne() / 24h % 7;  // 0 is Monday
    return day == 1 || day == 4;
}

/// Where people have lived for long they have chosen a leader, and he his deputies.
void formCouncil(Shard& city);
