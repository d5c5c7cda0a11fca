#pragma once

#include "base/Resources.h"
#include "world/tests/Visitor.h"

/// A whole empire in memory, as the program reads it from its own files.
inline MapDefinition loadEmpire()
{
    const auto file = Resources(Resources::defaultFolder()).bytes("empire/EmpireMap2");
    MapDefinition::Options options;
    options.loadPolyInfo = false;
    options.worldID = World::worldID;
    return file ? *MapDefinition::read(*file, "EmpireMap2", options) : MapDefinition();
}
