#pragma once

#include "base/Resources.h"
#include "world/tests/Visitor.h"

/// The whole map, as the program reads it from its own files.
inline MapDefinition loadEmpire(const WorldPlan& plan = {})
{
    return plan.readMap(Resources(Resources::defaultFolder())).value_or(MapDefinition());
}
