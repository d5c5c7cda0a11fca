#pragma once

namespace battle {

// The sine of the standard library can differ in its last digit between machines, which would lead to different
// battles. These functions only use operations whose results IEEE 754 defines.

double sine(double radians);
double cosine(double radians);
/// Like std::atan2, including signed zeros.
double arcTangent(double y, double x);

/// Rounds to four decimal places, ties to even.
double roundToFourDecimals(double value);

}
