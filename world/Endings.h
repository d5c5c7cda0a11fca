#pragma once

#include "base/DateTime.h"

#include <algorithm>
#include <functional>

class WorldClock;

/// Hangs into a world's clock what ends and comes round there by itself, with a line for each.
void addEndings(WorldClock& clock);

/// When the first of many things ends; the maximum for those that go on.
template <class Things, class Time> DateTime firstOf(const Things& things, Time timeOf)
{
    DateTime first = DateTime::maximum();
    for (const auto& thing : things) first = std::min(first, std::invoke(timeOf, thing));
    return first;
}
