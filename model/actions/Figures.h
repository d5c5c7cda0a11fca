#pragma once

#include "base/DateTime.h"

#include <algorithm>
#include <cstdint>
#include <vector>

/// A number in a refusal's words, such as a price or how long to wait.
struct Figure {
    enum class Form { Number, Time };  // Time: seconds
    Form form;
    int64_t value;

    static Figure number(double value) { return {Form::Number, static_cast<int64_t>(value)}; }
    static Figure until(DateTime moment, DateTime now)
    {
        return {Form::Time, std::max<int64_t>(1, (moment - now) / 1s)};
    }
};

/// What a refusal can tell in numbers, in the order of its text's places. A deed that has some says so beside its
/// `check`, with the code before the same arguments; loc/ finds the words.
///     static Figures figures(ErrorCodes refusal, const Player& player, const Params& request);
using Figures = std::vector<Figure>;
