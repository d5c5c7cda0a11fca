#pragma once

#include <algorithm>
#include <cstdint>

/// Points that grow by themselves. The server sends a value with its time, growth and cap; `at()` calculates later
/// values.
struct GrowingPoints {
    double base = 0;
    double rate = 0;      // per millisecond
    double cap = 0;       // limit of growth
    double overflow = 0;  // held in addition to the cap
    double bonus = 0;     // command points only
    int64_t since = 0;    // time of `base`, in milliseconds of the owner's clock

    double at(int64_t now) const { return std::min(base + rate * double(now - since), cap) + overflow + bonus; }
};
