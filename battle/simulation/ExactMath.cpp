#include "battle/simulation/ExactMath.h"

#include <cmath>
#include <cstdint>

namespace battle {
namespace {

// A quarter turn as the sum of two numbers. The first has so few digits that small multiples of it are exact.
constexpr double kQuarterTurn = 0x1.921fb544p+0;
constexpr double kQuarterTurnRest = 0x1.0b4611a626331p-34;

/// Taylor series, accurate to the last digit up to an eighth of a turn. The divisors are factorials.
double sineNearZero(double x)
{
    const double x2 = x * x;
    double sum = 1.0 / 355687428096000.0;
    sum = sum * x2 - 1.0 / 1307674368000.0;
    sum = sum * x2 + 1.0 / 6227020800.0;
    sum = sum * x2 - 1.0 / 39916800.0;
    sum = sum * x2 + 1.0 / 362880.0;
    sum = sum * x2 - 1.0 / 5040.0;
    sum = sum * x2 + 1.0 / 120.0;
    sum = sum * x2 - 1.0 / 6.0;
    return x + x * (x2 * sum);
}

double cosineNearZero(double x)
{
    const double x2 = x * x;
    double sum = 1.0 / 20922789888000.0;
    sum = sum * x2 - 1.0 / 87178291200.0;
    sum = sum * x2 + 1.0 / 479001600.0;
    sum = sum * x2 - 1.0 / 3628800.0;
    sum = sum * x2 + 1.0 / 40320.0;
    sum = sum * x2 - 1.0 / 720.0;
    sum = sum * x2 + 1.0 / 24.0;
    return 1.0 - (0.5 * x2 - x2 * x2 * sum);
}

/// Returns the sine of an angle plus `quarters` quarter turns.
double sineAfter(double radians, int quarters)
{
    const auto turned = int64_t(std::floor(radians / kQuarterTurn + 0.5));
    const auto count = double(turned);
    const double remainder = (radians - count * kQuarterTurn) - count * kQuarterTurnRest;
    switch ((turned + quarters) & 3) {
    case 0: return sineNearZero(remainder);
    case 1: return cosineNearZero(remainder);
    case 2: return -sineNearZero(remainder);
    default: return -cosineNearZero(remainder);
    }
}

/// For 0 to 1. Halving the angle three times reduces 1 to less than 0.1, which keeps the series short.
double arcTangentUpToOne(double tangent)
{
    for (int halving = 0; halving < 3; ++halving) tangent = tangent / (1.0 + std::sqrt(1.0 + tangent * tangent));
    const double t2 = tangent * tangent;
    double sum = 0;
    for (int power = 17; power >= 3; power -= 2) sum = (1.0 / power - sum) * t2;
    return 8.0 * (tangent - tangent * sum);
}

}

double sine(double radians) { return sineAfter(radians, 0); }

double cosine(double radians) { return sineAfter(radians, 1); }

double arcTangent(double y, double x)
{
    const double absoluteY = std::abs(y);
    const double absoluteX = std::abs(x);
    double angle = 0;
    if (absoluteY > absoluteX) angle = M_PI / 2 - arcTangentUpToOne(absoluteX / absoluteY);
    else if (absoluteY > 0) angle = arcTangentUpToOne(absoluteY / absoluteX);
    if (std::signbit(x)) angle = M_PI - angle;
    return std::copysign(angle, y);
}

double roundToFourDecimals(double value)
{
    if (!(std::abs(value) < 1e14)) return value;  // too large to have decimal places
    const double scaled = value * 10000.0;
    const auto truncated = int64_t(scaled);
    const double fraction = scaled - double(truncated);
    int64_t rounded = truncated;
    if (fraction != 0.5 && fraction != -0.5) rounded = int64_t(scaled >= 0 ? scaled + 0.5 : scaled - 0.5);
    else if (truncated % 2 != 0) rounded += fraction > 0 ? 1 : -1;  // a tie goes to the even neighbour
    return double(rounded) / 10000.0;
}

}
