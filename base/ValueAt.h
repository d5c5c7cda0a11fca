#pragma once

#include <iterator>
#include <ranges>
#include <type_traits>

/// Returns the value at a position, such as an enumerator, or `otherwise` if the list has none there.
template <class List, class Position, class Value = std::ranges::range_value_t<const List>>
constexpr Value valueAt(const List& list, Position position, std::type_identity_t<Value> otherwise = {})
{
    const auto index = size_t(position);  // a negative position becomes larger than any list
    return index < std::size(list) ? Value(list[index]) : otherwise;
}

/// Returns the place of any position, even a negative one, in a list or pattern that repeats after `size`.
constexpr int wrapped(int position, int size) { return (position % size + size) % size; }
