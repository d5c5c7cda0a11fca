#pragma once

#include <cmath>

namespace battle {

/// A point or direction: map x, height, map y.
struct Vector3 {
    float X = 0;
    float Y = 0;
    float Z = 0;

    bool operator==(const Vector3&) const = default;
    Vector3 operator-(const Vector3& other) const { return {X - other.X, Y - other.Y, Z - other.Z}; }
};

/// Returns a vector of length 1 with the same direction. A zero vector is returned unchanged.
inline Vector3 Normalize(const Vector3& value)
{
    const float length = std::sqrt(value.X * value.X + value.Y * value.Y + value.Z * value.Z);
    if (length == 0) return value;
    const float factor = 1 / length;
    return {value.X * factor, value.Y * factor, value.Z * factor};
}

}
