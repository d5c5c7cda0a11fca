#pragma once

#include <algorithm>

/// Returns how much of a whole there is, or how much of a span of time has passed, from 0 to 1; 0 if there is no whole.
template <class Part, class Whole> constexpr double shareOf(Part part, Whole whole)
{
    return whole > Whole{} ? std::clamp(1.0 * part / whole, 0.0, 1.0) : 0;
}
