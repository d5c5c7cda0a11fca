#pragma once

#include "base/Resources.h"
#include "world/tests/Visitor.h"

/// Reads the complete map from the program's own files.
inline MapDefinition loadEmpire(const WorldPlan& plan = {})
{
    return plan.readMap(Resources(Resources::defaultFolder())).value_or(MapDefinition());
}
