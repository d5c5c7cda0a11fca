#pragma once

#include "base/DateTime.h"

#include <algorithm>
#include <functional>

class WorldClock;

/// Registers all scheduled and recurring events of a world.
void addScheduledEvents(WorldClock& clock);

/// Returns the earliest time among `items`, DateTime::maximum() when there is none.
template <class Items, class Time> DateTime earliestTime(const Items& items, Time timeOf)
{
    DateTime first = DateTime::maximum();
    for (const auto& item : items) first = std::min(first, std::invoke(timeOf, item));
    return first;
}
