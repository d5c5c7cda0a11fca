#pragma once

#include "base/DateTime.h"

#include <algorithm>
#include <cstdint>

/// Points that grow by themselves. The server tells what they were, how fast they grow and where they stop; whoever
/// reads them works out what they are by now.
struct GrowingPoints {
    double base = 0;
    double rate = 0;      // a millisecond
    double cap = 0;       // growth stops here
    double overflow = 0;  // held beyond the cap
    double bonus = 0;     // command points only
    int64_t since = 0;    // when `base` was true, in milliseconds of the owner's clock

    double at(int64_t now) const
    {
        return std::min(base + rate * static_cast<double>(now - since), cap) + overflow + bonus;
    }
    double perHour() const { return rate * 3'600'000; }
    double perDay() const { return rate * double(24h / 1ms); }
};
