#pragma once

#include "ui/modes/MapMode.h"

#include <cstdint>
#include <functional>
#include <utility>

class EmpireMap;

/// Something for which a place of the empire is looked for. What is out of reach is grey meanwhile.
class ReachMode : public ui::MapMode {
public:
    using IsInReach = std::function<bool(int64_t shardID)>;
    explicit ReachMode(IsInReach isInReach) : isInReach(std::move(isInReach)) {}

    const IsInReach isInReach;
};
