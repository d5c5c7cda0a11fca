#pragma once

#include "base/DateTime.h"

#include <algorithm>
#include <functional>

class WorldClock;

/// Registers all scheduled and recurring events of a world.
void addEndings(WorldClock& clock);

/// Returns when the first of `things` ends, DateTime::maximum() when none does.
template <class Things, class Time> DateTime firstOf(const Things& things, Time timeOf)
{
    DateTime first = DateTime::maximum();
    for (const auto& thing : things) first = std::min(first, std::invoke(timeOf, thing));
    return first;
}
