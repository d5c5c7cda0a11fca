#pragma once

#include "base/Enum.h"

#include <string>

/// A value's name, by which texts are found, or its number when nothing is named so.
template <class Enum> std::string wordOf(Enum value)
{
    const std::string_view name = nameOf(value);
    return name.empty() ? std::to_string(toInt(value)) : std::string(name);
}
