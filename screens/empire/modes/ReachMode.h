#pragma once

#include "ui/modes/MapMode.h"

#include <cstdint>
#include <functional>
#include <utility>

class EmpireMap;

/// A mode in which the player looks for a place. Land out of reach is grey.
class ReachMode : public ui::MapMode {
public:
    using IsInReach = std::function<bool(int64_t shardID)>;
    explicit ReachMode(IsInReach isInReach) : isInReach(std::move(isInReach)) {}

    const IsInReach isInReach;
};
