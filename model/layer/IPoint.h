#pragma once

#include <algorithm>
#include <cmath>
#include <cstdint>
#include <string>
#include <vector>

struct FPoint;

/// A tile of a city map, a point of the empire map, or a step between two.
struct IPoint {
    int32_t x = 0;
    int32_t y = 0;

    constexpr IPoint() = default;
    constexpr IPoint(int32_t x, int32_t y) : x(x), y(y) {}
    explicit IPoint(const FPoint& point);  // rounds towards zero; values out of range become 0

    static constexpr IPoint zero() { return {}; }
    static constexpr IPoint minusOne() { return {-1, -1}; }      // stands for no tile
    constexpr bool isTile() const { return x > 0; }              // of a city, which begins at (1, 1)
    constexpr bool isEmpty() const { return x == 0 && y == 0; }  // no step

    friend constexpr bool operator==(IPoint, IPoint) = default;
    friend constexpr IPoint operator+(IPoint a, IPoint b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr IPoint operator-(IPoint a, IPoint b) { return {a.x - b.x, a.y - b.y}; }
    friend constexpr IPoint operator*(IPoint step, int factor) { return {step.x * factor, step.y * factor}; }
    friend constexpr IPoint operator/(IPoint step, int divisor) { return {step.x / divisor, step.y / divisor}; }

    static float Distance(IPoint a, IPoint b)
    {
        const auto dx = float(a.x - b.x);
        const auto dy = float(a.y - b.y);
        return std::sqrt(dx * dx + dy * dy);
    }

    // Unused part of the agreed interface:
    constexpr int32_t GetHashCode() const { return 8993 + 23 * x + y; }
    std::string ToString() const { return "Point, x:" + std::to_string(x) + ", y:" + std::to_string(y); }
    std::string ToShortString() const { return std::to_string(x) + ", " + std::to_string(y); }
};

constexpr int distanceSquared(IPoint a, IPoint b) { return (a.x - b.x) * (a.x - b.x) + (a.y - b.y) * (a.y - b.y); }

/// Returns the tiles of a square.
inline std::vector<IPoint> squareOf(IPoint corner, int size)
{
    std::vector<IPoint> tiles;
    for (int i = 0; i < size * size; ++i) tiles.push_back(corner + IPoint(i % size, i / size));
    return tiles;
}
/// Returns the tiles up to `range` columns and rows away from `centre`, with `centre` itself.
inline std::vector<IPoint> squareAround(IPoint centre, int range)
{
    return squareOf(centre - IPoint(range, range), 2 * range + 1);
}

struct FPoint {
    float x = 0;
    float y = 0;

    constexpr FPoint() = default;
    constexpr FPoint(float x, float y) : x(x), y(y) {}
    constexpr explicit FPoint(IPoint point) : x(float(point.x)), y(float(point.y)) {}

    friend constexpr bool operator==(FPoint, FPoint) = default;
    friend constexpr FPoint operator+(FPoint a, FPoint b) { return {a.x + b.x, a.y + b.y}; }
    friend constexpr FPoint operator-(FPoint a, FPoint b) { return {a.x - b.x, a.y - b.y}; }
};

inline IPoint::IPoint(const FPoint& point)
{
    const auto truncated = [](float number) {
        return number > -2147483648.0f && number < 2147483648.0f ? int32_t(number) : 0;
    };
    x = truncated(point.x);
    y = truncated(point.y);
}

// Unused part of the agreed interface:

/// The tiles around an object, as offsets from its corner.
struct RouteBounds {
    std::vector<IPoint> boundsOffsets;
    bool isEmpty() const { return boundsOffsets.empty(); }
};
