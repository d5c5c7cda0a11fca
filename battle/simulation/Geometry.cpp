#include "battle/simulation/Geometry.h"

#include "battle/simulation/ExactMath.h"

#include <cmath>

namespace battle {

/// Recorded battles depend on the sign of zeros: (-1, 0) results in 270 degrees, (-1, -0.0) in -90.
float getAngleToPoint(float dx, float dy)
{
    const double radians = arcTangent(double(-dy), double(dx));
    const auto degrees = float(radians * -180.0 / M_PI);
    const float angle = degrees + 90.0f;
    return dx < 0 && dy < 0 ? angle + 360.0f : angle;  // towards the upper left `angle` is negative
}

FPoint getPointfromAngle(float angle)
{
    const double radians = double(angle) * M_PI / 180.0;
    return {float(sine(radians)), -float(cosine(radians))};
}

/// Turns the shorter way round, but not beyond `desiredFacing`. If this way crosses 0 degrees, the turn can only reach
/// `desiredFacing` after it has crossed 0.
float rotateToNewfacing(float facing, float desiredFacing, int rotationAngle)
{
    const auto step = float(rotationAngle);
    if (facing < desiredFacing) {
        const float gap = desiredFacing - facing;
        if (gap < 360.0f - gap) return std::min(step + facing, desiredFacing);
        const float turned = facing - step;
        const bool hasPassedZero = turned < 0;
        return hasPassedZero ? std::max(turned + 360.0f, desiredFacing) : turned;
    }
    if (facing > desiredFacing) {
        const float gap = facing - desiredFacing;
        if (gap <= 360.0f - gap) return std::max(facing - step, desiredFacing);
        const float turned = step + facing;
        const bool hasPassedZero = turned >= 360.0f;
        return hasPassedZero ? std::min(turned - 360.0f, desiredFacing) : turned;
    }
    return facing;
}

}
