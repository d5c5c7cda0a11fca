#pragma once

#include <algorithm>

/// The first in a list whose `part` is that value, or none.
template <class List, class Value, class Part> auto* findIn(List&& list, const Value& value, Part part)
{
    const auto found = std::ranges::find(list, value, part);
    return found != std::ranges::end(list) ? &*found : nullptr;
}

/// The same for whatever fits.
template <class List, class Fits> auto* findWhere(List&& list, Fits fits)
{
    const auto found = std::ranges::find_if(list, fits);
    return found != std::ranges::end(list) ? &*found : nullptr;
}
