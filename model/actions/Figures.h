#pragma once

#include "base/DateTime.h"

#include <algorithm>
#include <cstdint>
#include <vector>

/// A number in the text of a refusal, such as a price or the time to wait.
struct Figure {
    enum class Form { Number, Time };  // Time: seconds
    Form form;
    int64_t value;

    static Figure number(double value) { return {Form::Number, int64_t(value)}; }
    static Figure until(DateTime moment, DateTime now)
    {
        return {Form::Time, std::max<int64_t>(1, (moment - now) / 1s)};
    }
};

/// The numbers in a refusal's text, in the order of its placeholders. A deed with numbers in these texts has the
/// following function. Its first parameter is the refusal; the others are what it needs. loc/ has the texts.
///
///     static Figures figures(ErrorCodes refusal, const Player& player, const Params& request);
using Figures = std::vector<Figure>;
