#pragma once

#include "base/Enum.h"

#include <string>

/// Returns the name of a value, which is part of the keys of its texts, or its number if it has no name.
template <class Enum> std::string wordOf(Enum value)
{
    const std::string_view name = nameOf(value);
    return name.empty() ? std::to_string(toInt(value)) : std::string(name);
}
