#pragma once

namespace battle {

// The standard library's sine may differ in its last digit from machine to machine, and one digit is another battle.
// These use only operations whose results IEEE 754 fixes.

double sine(double radians);
double cosine(double radians);
/// As std::atan2, signs of zero included.
double arcTangent(double y, double x);

/// To four decimal places, ties to even.
double roundToFourDecimals(double value);

}
