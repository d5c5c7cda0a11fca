#pragma once

#include <utility>

/// Gives a variable a new value. Returns false if it had this value already.
template <class T, class Value> bool setIfDifferent(T& variable, Value&& value)
{
    if (variable == value) return false;
    variable = std::forward<Value>(value);
    return true;
}
