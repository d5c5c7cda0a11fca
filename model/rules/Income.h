#pragma once

#include <algorithm>

/// Returns what is stored after an income. The income only fills a store up to its cap; what is already above it stays.
template <class Number> Number addIncome(Number stored, double income, double cap)
{
    return std::max(stored, Number(std::min(stored + income, cap)));
}
