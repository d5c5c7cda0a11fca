/*
 * Supplies repeatable random numbers from a text resource that is parsed once, on first use.
 * CombatRand reads this table in a loop from a given start, and randomBuffer() uses it once to
 * fill the numbers that GameLib draws from. The buffer is shared, but each GameLib has its own
 * position in it, so the same order of calls gives the same results.
 */
#include "battle/simulation/CombatRand.h"

#include "base/Log.h"
#include "base/Resources.h"

#include <array>
#include <charconv>

namespace battle {
namespace {

constexpr size_t kTableSize = 2000;
constexpr int kRandomRange = 65'536;  // above all numbers of the table

std::vector<int32_t> readRandomValues()
{
    const std::string text = Resources::ofProgram().text("battle-rules/random-values").value_or("");
    std::vector<int32_t> values;
    for (const char *position = text.data(), *end = position + text.size(); position < end; ++position) {
        int32_t value = -1;
        const auto [next, error] = std::from_chars(position, end, value);
        // A bad number ends the reading, and the size check below then rejects the whole table.
        if (error != std::errc{} || value < 0 || value >= kRandomRange) break;
        values.push_back(value);
        position = next;  // the separator, which the loop skips
    }
    if (values.size() == kTableSize) return values;
    logError("battle-rules/random-values is damaged: " + std::to_string(values.size()) + " numbers");
    return {};
}

// All battles use the same 5000 numbers: the table, read two and a half times from a fixed position.
using Buffer = std::array<int32_t, 5000>;

const Buffer& randomBuffer()
{
    static const Buffer kBuffer = [] {
        constexpr int kSeed = 3'487'563;
        // Reading starts at index 1563, the remainder of the seed divided by 2000.
        CombatRand chance(kSeed);
        Buffer filled;
        for (int32_t& value : filled) value = chance.Next(kRandomRange);
        return filled;
    }();
    return kBuffer;
}

}

std::span<const int32_t> randomValues()
{
    static const std::vector<int32_t> kValues = readRandomValues();
    return kValues;
}

int CombatRand::draw() { return randomValues()[size_t(m_location++) % kTableSize]; }

int GameLib::getRandomNumber(int max)
{
    const int value = randomBuffer()[randomBufferPtr];
    if (++randomBufferPtr == int(randomBuffer().size())) randomBufferPtr = 0;
    return value % max;
}

float GameLib::randomiseAngleToSide(float thisAngle, int min, int max)
{
    // `max` must be greater than `min`, since the difference is used as a divisor.
    return float(min + getRandomNumber(max - min)) + thisAngle;
}

FPoint GameLib::getRandomXYInRadius(float radius)
{
    const int thousandths = int(radius * 1000);
    // Draws points in the square until one lies in the circle. Each attempt uses up two numbers,
    // so the number of draws varies.
    while (true) {
        const float x = float(getRandomNumber(2 * thousandths) - thousandths) / 1000;
        const float y = float(getRandomNumber(2 * thousandths) - thousandths) / 1000;
        if (x * x + y * y <= radius * radius) return {x, y};
    }
}

}
