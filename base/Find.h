#pragma once

#include <algorithm>
#include <functional>
#include <iterator>
#include <ranges>
#include <type_traits>
#include <utility>
#include <vector>

/// Returns whether a list has an element that equals the value, or whose `part` does.
template <std::ranges::range List, class Value, class Part = std::identity>
bool contains(List&& list, const Value& value, Part part = {})
{
    return std::ranges::find(list, value, part) != std::ranges::end(list);
}

/// Returns the position of the first such element, or -1.
template <std::ranges::range List, class Value, class Part = std::identity>
int indexIn(List&& list, const Value& value, Part part = {})
{
    const auto found = std::ranges::find(list, value, part);
    return found != std::ranges::end(list) ? int(found - std::ranges::begin(list)) : -1;
}

/// Returns how many of the limits in an ascending list a value has reached.
template <std::ranges::range List, class Value, class Part = std::identity>
int countReached(const List& limits, const Value& value, Part part = {})
{
    return int(std::ranges::upper_bound(limits, value, {}, part) - std::ranges::begin(limits));
}

/// Adds a value unless the list has it.
void addOnce(auto& list, const auto& value)
{
    if (!contains(list, value)) list.push_back(value);
}

/// Adds all elements of another list.
void append(auto& list, auto&& added) { list.insert(list.end(), std::begin(added), std::end(added)); }

/// Removes all elements whose `part` equals the value, and returns their number.
template <class List, class Value, class Part> auto eraseFrom(List& list, Value value, Part part)
{
    return std::erase_if(list, [&](const auto& element) { return std::invoke(part, element) == value; });
}

// A list that ends with the call, such as a returned std::vector, doesn't compile: the pointer would outlive it.

/// Returns a pointer to the first element of a list that equals the value, or whose `part` does, or nullptr.
template <std::ranges::borrowed_range List, class Value, class Part = std::identity>
auto* findIn(List&& list, const Value& value, Part part = {})
{
    const auto found = std::ranges::find(list, value, part);
    return found != std::ranges::end(list) ? &*found : nullptr;
}

/// Returns a pointer to the value that a map has for a key, or nullptr.
template <class Map, class Key>
requires requires { typename Map::mapped_type; }
auto* findIn(Map& map, const Key& key)
{
    const auto found = map.find(key);
    return found != map.end() ? &found->second : nullptr;
}

/// Returns the value that a map has for a key, or `otherwise`.
template <class Map, class Key, class Value = typename Map::mapped_type>
Value valueFor(const Map& map, const Key& key, const std::type_identity_t<Value>& otherwise = {})
{
    const Value* value = findIn(map, key);
    return value ? *value : otherwise;
}

/// Returns a pointer to the first element that fulfils a condition, or nullptr.
template <std::ranges::borrowed_range List, class Fits> auto* findWhere(List&& list, Fits fits)
{
    const auto found = std::ranges::find_if(list, fits);
    return found != std::ranges::end(list) ? &*found : nullptr;
}

/// Returns the elements that fulfil a condition.
template <std::ranges::range List, class Fits>
std::vector<std::ranges::range_value_t<List>> allWhere(List&& list, Fits fits)
{
    std::vector<std::ranges::range_value_t<List>> found;
    std::ranges::copy_if(list, std::back_inserter(found), fits);
    return found;
}

/// Returns the `part` of each element.
template <std::ranges::range List, class Part> auto partOfEach(List&& list, Part part)
{
    std::vector<std::decay_t<std::invoke_result_t<Part, std::ranges::range_reference_t<List>>>> parts;
    for (auto&& element : list) parts.push_back(std::invoke(part, element));
    return parts;
}

/// Returns a pointer to the nearest element whose distance is below `limit`, or nullptr. Of equally near ones the first
/// counts.
template <std::ranges::borrowed_range List, class Number, class DistanceOf>
auto* findNearest(List&& list, Number limit, DistanceOf distanceOf)
{
    decltype(&*std::ranges::begin(list)) nearest = nullptr;
    for (auto& element : list)
        if (const Number distance = distanceOf(element); distance < limit) {
            limit = distance;
            nearest = &element;
        }
    return nearest;
}

/// Replaces the element with the same ID, or adds a new one.
template <class T, class Id> void put(std::vector<T>& elements, T received, Id T::*id)
{
    if (auto* existing = findIn(elements, received.*id, id)) *existing = std::move(received);
    else elements.push_back(std::move(received));
}
